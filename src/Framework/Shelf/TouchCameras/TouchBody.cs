using System.Numerics;
using Engine;

namespace TQ;

/// <summary>A ball in space that rays can hit. What its node draws, one unit wide, is seen there.</summary>
public sealed class TouchBody : Component
{
    public Vector3 position;
    public float radius = 0.5f;

    SpaceCamera? _camera;

    /// <summary>The first body that the ray hits, or null.</summary>
    /// <param name="layers">Only bodies on these; null for all.</param>
    public static TouchBody? Find(Ray ray, string[]? layers = null) => Scene.Roots
        .SelectMany(static root => root.GetAll<TouchBody>(withInactive: false))
        .Where(body => layers?.Contains(body.Node.Layer) != false && ray.Reach(body.position, body.radius) is not null)
        .MinBy(body => ray.Reach(body.position, body.radius));

    protected override void OnStart() => _camera = Scene.FindComponent<SpaceCamera>();

    protected override void OnLateUpdate() => _camera?.Place(Node, position, 2 * radius);
}
