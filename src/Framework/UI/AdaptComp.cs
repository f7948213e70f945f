using System.Numerics;
using Engine;

namespace TQ;

/// <summary>Keeps the edges of its rectangle clear of notches and bars, as the nearest <see cref="SafeAreaSizer"/> above has measured them.</summary>
public sealed class AdaptComp : Component
{
    /// <summary>Which edges move.</summary>
    public enum AdaptType
    {
        Up,
        Down,
        All,
        None,
    }

    /// <summary>Also leaves free space at both sides, where the device wants it.</summary>
    public bool adaptPad;
    public AdaptType type;

    /// <summary>All in canvas units.</summary>
    public void Adapt(float top, float bottom, float left, float right)
    {
        var rect = Node.Rect!;
        if (type is AdaptType.Up or AdaptType.All)
            rect.OffsetMax = new Vector2(0, -top);
        if (type is AdaptType.Down or AdaptType.All)
            rect.OffsetMin = new Vector2(0, bottom);
        if (!adaptPad)
            return;
        rect.OffsetMin = rect.OffsetMin with { X = left };
        rect.OffsetMax = rect.OffsetMax with { X = -right };
    }
}
