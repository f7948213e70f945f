using System.Drawing;
using SkiaSharp;

namespace Engine;

/// <summary>What a drawn thing needs to know of the picture it is painted into.</summary>
/// <param name="PixelsPerUnit">How many pixels of the window one unit of the thing's own space covers.</param>
/// <param name="Sight">The part of the thing's own space that is painted; what lies outside may be left out.</param>
public readonly record struct DrawState(SKCanvas Canvas, float PixelsPerUnit, RectangleF Sight);

/// <summary>
/// Anything that a camera can show. Things are painted by camera, sorting layer, sorting order, depth (renderers only) and
/// place in the scene, and hit in reverse (see <see cref="Painter.TopFirst"/>). What hangs below a canvas takes layer, order
/// and camera from it without asking: <see cref="DrawOrder"/> works that out.
/// </summary>
public abstract class Drawn : Component
{
    /// <summary>What the thing may cover, in its node's own space. Things out of sight are not painted.</summary>
    public abstract RectangleF Bounds { get; }

    /// <summary>Paints in the node's own space, y up.</summary>
    protected internal abstract void Draw(in DrawState state);

    /// <summary>Tells that the look has changed; the next frame gets a new picture.</summary>
    protected void Changed() => Node?.stage.Painter.Changed(this);
}
