using System.Numerics;
using Engine;

namespace QXGame;

/// <summary>The pinned rows. Whoever needs to see what lies below drags them up or down.</summary>
public sealed class PinStrip : Component, IDrag
{
    void IDrag.OnDrag(PointerEvent e)
    {
        var rect = Node.Rect!;
        float place = rect.AnchoredPosition.Y + e.Delta.Y / rect.Canvas!.ScaleFactor;
        rect.AnchoredPosition = new Vector2(0, Math.Clamp(place, Math.Min(rect.Height - Node.Parent!.Rect!.Height, 0), 0));
    }
}
