using System.Numerics;

namespace Engine;

public sealed partial class Node
{
    Vector3 localPosition;
    float localAngle;
    Vector2 localScale = Vector2.One;
    Matrix3x2 world;
    float worldZ;
    bool worldKnown;
    (Matrix3x2 World, float Z) seen;

    /// <summary>The rectangle that places this node on a canvas, or null outside of one.</summary>
    public Rect? Rect { get; internal set; }

    /// <summary>Place relative to the parent. On a canvas it is the pivot's place relative to the parent's pivot.</summary>
    public Vector3 LocalPosition
    {
        get => Rect is null ? localPosition : Rect.GetLocalPosition(localPosition.Z);
        set
        {
            if (LocalPosition == value)
                return;
            Rect?.SetLocalPosition(value);
            localPosition = value;
            MarkMoved();
        }
    }

    /// <summary>Turn in degrees, counter-clockwise.</summary>
    public float LocalAngle
    {
        get => localAngle;
        set
        {
            if (localAngle == value)
                return;
            localAngle = value;
            MarkMoved();
        }
    }

    /// <summary>Size factors; a negative one mirrors.</summary>
    public Vector2 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale == value)
                return;
            localScale = value;
            MarkMoved();
        }
    }

    /// <summary>Place in the world; z only orders in depth.</summary>
    public Vector3 Position
    {
        get
        {
            var matrix = ToWorld;
            return new Vector3(matrix.M31, matrix.M32, worldZ);
        }
        set
        {
            if (Parent is null)
            {
                LocalPosition = value;
                return;
            }
            var local = Parent.PointFromWorld(new Vector2(value.X, value.Y));
            LocalPosition = new Vector3(local, value.Z - Parent.Position.Z);
        }
    }

    /// <summary>Turn in the world in degrees; mirrored parents are not undone.</summary>
    public float Angle
    {
        get => Parent is null ? localAngle : Parent.Angle + localAngle;
        set => LocalAngle = Parent is null ? value : value - Parent.Angle;
    }

    /// <summary>Product of all scales from the root down.</summary>
    public Vector2 WorldScale => Parent is null ? localScale : Parent.WorldScale * localScale;

    /// <summary>Maps points of this node's space into the world.</summary>
    public Matrix3x2 ToWorld
    {
        get
        {
            if (worldKnown)
                return world;
            var place = LocalPosition;
            world = Matrix3x2.CreateScale(localScale) * Matrix3x2.CreateRotation(localAngle * MathF.PI / 180);
            world.Translation = new Vector2(place.X, place.Y);
            worldZ = place.Z;
            if (Parent is not null)
            {
                world *= Parent.ToWorld;
                worldZ += Parent.worldZ;
            }
            worldKnown = true;
            return world;
        }
    }

    /// <summary>True while the node lies elsewhere in the world than when this was set back, turned and scaled included.</summary>
    public bool HasMoved
    {
        get => seen != (ToWorld, worldZ);
        set => seen = value ? default : (ToWorld, worldZ);
    }

    /// <summary>A point of this node's space, in the world.</summary>
    public Vector2 PointToWorld(Vector2 local) => Vector2.Transform(local, ToWorld);

    /// <summary>A point of the world, in this node's space; the origin when a scale is 0.</summary>
    public Vector2 PointFromWorld(Vector2 point) =>
        Matrix3x2.Invert(ToWorld, out var back) ? Vector2.Transform(point, back) : Vector2.Zero;

    /// <summary>Sets the own values of a node that has no rectangle yet.</summary>
    internal void Place(Vector3 position, float angle, Vector2 scale) => (localPosition, localAngle, localScale) = (position, angle, scale);

    internal void PlaceLike(Node other) => Place(other.localPosition, other.localAngle, other.localScale);

    /// <summary>Notes that the place of this node, and so of all below, must be worked out anew.</summary>
    internal void MarkMoved()
    {
        stage.Invalidate();
        Forget();
    }

    /// <summary>A known place rests on known places above, so below an unknown one there is nothing to forget.</summary>
    void Forget()
    {
        if (!worldKnown)
            return;
        worldKnown = false;
        foreach (var child in children)
            child.Forget();
    }

    void PlaceInWorld(Vector3 place, float angle, Vector2 scale)
    {
        Position = place;
        Angle = angle;
        var above = Parent?.WorldScale ?? Vector2.One;
        LocalScale = new Vector2(above.X == 0 ? 0 : scale.X / above.X, above.Y == 0 ? 0 : scale.Y / above.Y);
    }
}
