using System.Numerics;
using Engine;

namespace TQ;

/// <summary>
/// Looks into a space of three dimensions: x to the right, y up, z away from the viewer. It draws nothing itself, but says where
/// things of that space stand on the screen. Places on the screen are virtual pixels from the bottom left.
/// </summary>
public sealed class SpaceCamera : Component
{
    /// <summary>What the picture's height covers, in degrees, with a view that narrows with the distance.</summary>
    public float fieldOfView = 60;

    /// <summary>Half the height that it sees otherwise, in units.</summary>
    public float orthographicSize = 5;
    public bool orthographic;

    public Vector3 Position { get; set; }

    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    static Vector2 Middle => new Vector2(Screen.Width, Screen.Height) / 2;

    /// <summary>The point so far in front of the camera that is seen at this place of the screen.</summary>
    public Vector3 ToSpace(Vector2 screen, float depth) =>
        Position + Vector3.Transform(new Vector3((screen - Middle) / PixelsPerUnit(depth), depth), Rotation);

    public Ray ScreenToRay(Vector2 screen)
    {
        var near = ToSpace(screen, 1);
        var origin = orthographic ? ToSpace(screen, 0) : Position;
        return new Ray(origin, Vector3.Normalize(near - origin));
    }

    /// <summary>Where a point is seen, maybe beside the screen; null for what lies behind the camera.</summary>
    /// <param name="pixelsPerUnit">How large things are seen there.</param>
    public Vector2? ToScreen(Vector3 point, out float pixelsPerUnit)
    {
        var seen = Vector3.Transform(point - Position, Quaternion.Conjugate(Rotation));
        pixelsPerUnit = PixelsPerUnit(seen.Z);
        return seen.Z > 0 ? Middle + new Vector2(seen.X, seen.Y) * pixelsPerUnit : null;
    }

    /// <summary>Lets a flat drawing of one unit stand in space, facing the camera. The node's own flat camera is to show it.</summary>
    public void Place(Node drawing, Vector3 point, float size)
    {
        if (Get<Camera>() is not { } view)
            return;
        var seen = ToScreen(point, out float pixelsPerUnit);
        drawing.LocalScale = new Vector2(seen is null ? 0 : size * pixelsPerUnit * 2 * view.Size / Screen.Height);
        drawing.Position = new Vector3(view.ScreenToWorld(seen ?? default), drawing.Position.Z);
    }

    float PixelsPerUnit(float depth) =>
        Screen.Height / 2f / (orthographic ? orthographicSize : depth * MathF.Tan(float.DegreesToRadians(fieldOfView / 2)));
}
