using System.Drawing;
using System.Numerics;

namespace Engine;

/// <summary>
/// Places a node on a canvas: two anchors as parts of the parent's rectangle, a pivot, and offsets from the anchors.
/// All values are canvas units, y up. Sizes are valid at any time, also in a wake callback: layout is computed when asked for.
/// </summary>
public sealed class Rect : Component
{
    /// <summary>Left, bottom, right, top, each as a part of the parent's size.</summary>
    public Vector4 anchors = new(0.5f, 0.5f, 0.5f, 0.5f);
    public Vector2 pivot = new(0.5f, 0.5f);

    /// <summary>The pivot's place, measured from its place between the anchors.</summary>
    public Vector2 position;

    /// <summary>Own size where both anchors of an axis are equal; else what is added to the distance between them.</summary>
    public Vector2 size = new(100, 100);

    public Vector2 AnchorMin { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Vector2 AnchorMax { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Vector2 Pivot { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Vector2 AnchoredPosition { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Vector2 SizeDelta { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>Lower left corner, measured from the lower left anchor.</summary>
    public Vector2 OffsetMin { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>Upper right corner, measured from the upper right anchor.</summary>
    public Vector2 OffsetMax { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public float Width => Area.Width;

    public float Height => Area.Height;

    /// <summary>The rectangle in the node's own space: X and Y are its lower left corner seen from the pivot.</summary>
    public RectangleF Area => throw new NotImplementedException();

    /// <summary>Sets the resulting size, whatever the anchors.</summary>
    public void SetSize(float width, float height) => throw new NotImplementedException();

    /// <summary>Works out the layout below this rectangle now.</summary>
    public void Rebuild() => throw new NotImplementedException();

    /// <summary>Whether a point of the virtual screen lies inside, as the canvas' camera sees it.</summary>
    public bool Contains(Vector2 screenPoint) => throw new NotImplementedException();

    /// <summary>A point of the virtual screen in this rectangle's own space.</summary>
    public Vector2 FromScreen(Vector2 screenPoint) => throw new NotImplementedException();

    internal Vector3 GetLocalPosition(float z) => throw new NotImplementedException();

    internal void SetLocalPosition(Vector3 place) => throw new NotImplementedException();
}
