using System.Numerics;

namespace Engine;

public sealed partial class Node
{
    Vector3 _localPosition;
    float _localAngle;
    Vector2 _localScale = Vector2.One;
    Matrix3x2 _world;
    float _worldZ;
    bool _worldKnown;

    /// <summary>The rectangle that places this node on a canvas, or null outside of one.</summary>
    public Rect? Rect { get; internal set; }

    /// <summary>Place relative to the parent. On a canvas it is the pivot's place relative to the parent's pivot.</summary>
    public Vector3 LocalPosition
    {
        get => Rect is null ? _localPosition : Rect.GetLocalPosition(_localPosition.Z);
        set
        {
            if (LocalPosition == value)
                return;
            Rect?.SetLocalPosition(value);
            _localPosition = value;
            MarkMoved();
        }
    }

    /// <summary>Turn in degrees, counter-clockwise.</summary>
    public float LocalAngle
    {
        get => _localAngle;
        set
        {
            if (_localAngle == value)
                return;
            _localAngle = value;
            MarkMoved();
        }
    }

    /// <summary>Size factors; a negative one mirrors.</summary>
    public Vector2 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value)
                return;
            _localScale = value;
            MarkMoved();
        }
    }

    /// <summary>Place in the world; z only orders in depth.</summary>
    public Vector3 Position
    {
        get
        {
            var matrix = ToWorld;
            return new Vector3(matrix.M31, matrix.M32, _worldZ);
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
        get => Parent is null ? _localAngle : Parent.Angle + _localAngle;
        set => LocalAngle = Parent is null ? value : value - Parent.Angle;
    }

    /// <summary>Product of all scales from the root down.</summary>
    public Vector2 WorldScale => Parent is null ? _localScale : Parent.WorldScale * _localScale;

    /// <summary>Maps points of this node's space into the world.</summary>
    public Matrix3x2 ToWorld
    {
        get
        {
            if (_worldKnown)
                return _world;
            var place = LocalPosition;
            _world = Matrix3x2.CreateScale(_localScale) * Matrix3x2.CreateRotation(_localAngle * MathF.PI / 180);
            _world.Translation = new Vector2(place.X, place.Y);
            _worldZ = place.Z;
            if (Parent is not null)
            {
                _world *= Parent.ToWorld;
                _worldZ += Parent._worldZ;
            }
            _worldKnown = true;
            return _world;
        }
    }

    /// <summary>A point of this node's space, in the world.</summary>
    public Vector2 PointToWorld(Vector2 local) => Vector2.Transform(local, ToWorld);

    /// <summary>A point of the world, in this node's space; the origin when a scale is 0.</summary>
    public Vector2 PointFromWorld(Vector2 point) =>
        Matrix3x2.Invert(ToWorld, out var back) ? Vector2.Transform(point, back) : Vector2.Zero;

    /// <summary>Sets the own values of a node that has no rectangle yet.</summary>
    internal void Place(Vector3 position, float angle, Vector2 scale) => (_localPosition, _localAngle, _localScale) = (position, angle, scale);

    internal void PlaceLike(Node other) => Place(other._localPosition, other._localAngle, other._localScale);

    /// <summary>Notes that the place of this node, and so of all below, must be worked out anew.</summary>
    internal void MarkMoved()
    {
        stage.Invalidate();
        Forget();
    }

    /// <summary>A known place rests on known places above, so below an unknown one there is nothing to forget.</summary>
    void Forget()
    {
        if (!_worldKnown)
            return;
        _worldKnown = false;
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
