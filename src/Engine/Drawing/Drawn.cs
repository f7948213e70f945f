using System.Drawing;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>What a drawn thing needs to know of the picture it is painted into.</summary>
/// <param name="PixelsPerUnit">How many pixels of the window one unit of the thing's own space covers.</param>
public readonly record struct DrawState(SKCanvas Canvas, float PixelsPerUnit);

/// <summary>What a painter holds while it paints.</summary>
/// <param name="FromWorld">From the world to the canvas.</param>
/// <param name="Picture">The painted part of the canvas, in pixels.</param>
readonly record struct Brush(SKCanvas Canvas, SoftMesh Mesh, DotAtlas Dots, Matrix3x2 FromWorld, RectangleF Picture)
{
    /// <summary>Draws what the mesh has collected, which must come before anything else that is drawn.</summary>
    public void Flush() => Mesh.Flush(Canvas);
}

/// <summary>
/// Anything that a camera can show. Things are painted by camera, sorting layer, sorting order, depth (renderers only) and
/// place in the scene, and hit in reverse (see <see cref="Painter.TopFirst"/>). What hangs below a canvas takes layer, order
/// and camera from it without asking: <see cref="DrawOrder"/> works that out.
/// </summary>
public abstract class Drawn : Component
{
    /// <summary>What the thing may cover, in its node's own space. Things out of sight are not painted.</summary>
    public abstract RectangleF Bounds { get; }

    /// <summary>The nearest group and the nearest mask at or above the node. Set by the drawing order.</summary>
    internal CanvasGroup? Group { get; set; }

    /// <inheritdoc cref="Group"/>
    internal Mask? Mask { get; set; }

    /// <summary>Grows with every change of the look.</summary>
    internal int Version { get; private set; }

    /// <summary>How much of the colour's alpha the groups above leave.</summary>
    private protected float Fade => Group?.Fade ?? 1;

    /// <summary>Paints in the node's own space, y up.</summary>
    protected internal virtual void Draw(in DrawState state) { }

    /// <summary>Tells that the look has changed; the next frame gets a new picture.</summary>
    protected void Changed()
    {
        Version++;
        Node?.stage.Invalidate();
    }

    /// <summary>Sets a field of the look; another value than before counts as a change.</summary>
    /// <returns>Whether the value is another.</returns>
    private protected bool SetLook<T>(ref T field, T value)
    {
        if (!Set(ref field, value))
            return false;
        Version++;
        return true;
    }

    /// <summary>Paints, or adds itself to the triangles that are drawn together with its neighbours'.</summary>
    /// <param name="toPixels">From the node's own space to the canvas.</param>
    /// <param name="sight">The painted part of the node's own space.</param>
    private protected virtual void Paint(in Brush brush, in Matrix3x2 toPixels, float pixelsPerUnit, RectangleF sight)
    {
        brush.Flush();
        brush.Canvas.Save();
        brush.Canvas.Concat(toPixels.ToSkia());
        Draw(new DrawState(brush.Canvas, pixelsPerUnit));
        brush.Canvas.Restore();
    }

    /// <summary>Paints itself if it can be seen.</summary>
    internal void Paint(in Brush brush)
    {
        int saved = brush.Canvas.SaveCount;
        try
        {
            if (Mask is null)
            {
                PaintInSight(brush);
                return;
            }
            brush.Flush();
            brush.Canvas.Save();
            Mask.Clip(brush.Canvas, brush.FromWorld);
            PaintInSight(brush);
            brush.Flush();
            brush.Canvas.Restore();
        }
        catch (Exception failure)
        {
            brush.Canvas.RestoreToCount(saved);
            SwitchOff(failure);
        }
    }

    /// <summary>The part of the picture that it may cover.</summary>
    internal RectangleF GetCover(in Brush brush)
    {
        try
        {
            return RectangleF.Intersect(Bounds.Transform(Node.ToWorld * brush.FromWorld), brush.Picture);
        }
        catch (Exception failure)
        {
            SwitchOff(failure);
            return RectangleF.Empty;
        }
    }

    void PaintInSight(in Brush brush)
    {
        var toPixels = Node.ToWorld * brush.FromWorld;
        if (!Matrix3x2.Invert(toPixels, out var back))
            return;
        var sight = brush.Picture.Transform(back);
        if (Bounds.IntersectsWith(sight))
            Paint(brush, toPixels, MathF.Sqrt(MathF.Abs(toPixels.GetDeterminant())), sight);
    }

    /// <summary>One that fails would fail in every picture.</summary>
    void SwitchOff(Exception failure)
    {
        EngineLog.Exception(failure, $"{GetType().Name} on {Node}, now switched off");
        Enabled = false;
    }
}
