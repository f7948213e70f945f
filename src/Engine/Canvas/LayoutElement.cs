using System.Numerics;

namespace Engine;

/// <summary>What a layout should give its node at least.</summary>
public sealed class LayoutElement : LayoutPart
{
    public Vector2 least;

    /// <summary>Left where it is by the layout above.</summary>
    public bool ignored;
}
