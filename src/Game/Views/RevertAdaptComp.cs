using System.Numerics;
using Engine;
using TQ;

namespace QXGame;

/// <summary>Reaches back over the space that the sizer above keeps free: for backgrounds that go to the edge of the screen.</summary>
public sealed class RevertAdaptComp : Component
{
    public enum AdaptType
    {
        Up,
        Down,
    }

    public AdaptType type;

    protected override void OnStart()
    {
        if (Node.GetAbove<SafeAreaSizer>() is { } sizer)
            Adapt(sizer.GetTopVal(), sizer.GetBottomVal());
    }

    void Adapt(float top, float bottom)
    {
        if (type == AdaptType.Up)
            Node.Rect!.OffsetMax = new Vector2(0, top);
        else
            Node.Rect!.OffsetMin = new Vector2(0, -bottom);
    }
}
