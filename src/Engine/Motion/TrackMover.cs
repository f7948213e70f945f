using System.Numerics;
using System.Reflection;

namespace Engine;

/// <summary>Turns an authored track into an action that sets its field for a point of time.</summary>
static class TrackMover
{
    /// <exception cref="FormatException">Names the place and what is wrong with the track.</exception>
    public static Action<float> Of(Track track, Node own, string place)
    {
        try
        {
            var target = track.target ?? own;
            var keys = track.keys.With(track.field == "active" ? Ease.Step : track.ease);
            return target is Node node ? OfNode(node, track.field, keys) : OfField(target, track.field, keys);
        }
        catch (FormatException fault)
        {
            throw new FormatException($"{place}, track '{track.field}': {fault.Message}", fault);
        }
    }

    static Action<float> OfNode(Node node, string field, KeyLine keys) => field switch
    {
        "active" => time => node.Active = keys.At(time).X >= 0.5f,
        "angle" => time => node.LocalAngle = keys.At(time).X,
        "scale" when keys.Width == 1 => time => node.LocalScale = new Vector2(keys.At(time).X),
        "scale" => time => node.LocalScale = Pair(keys.At(time)),
        "scale.x" => time => node.LocalScale = node.LocalScale with { X = keys.At(time).X },
        "scale.y" => time => node.LocalScale = node.LocalScale with { Y = keys.At(time).X },
        "position" or "position.x" or "position.y" => OfPosition(node, field, keys),
        "size" when node.Rect is { } rect => time => rect.SizeDelta = Pair(keys.At(time)),
        "alpha" when node.Get<CanvasGroup>() is { } group => time => group.Alpha = keys.At(time).X,
        "alpha" when node.Get<Graphic>() is { } graphic => time => graphic.Color = graphic.Color.WithAlpha(keys.At(time).X),
        "alpha" when node.Get<Renderer>() is { } renderer => time => renderer.Color = renderer.Color.WithAlpha(keys.At(time).X),
        "alpha" => throw new FormatException($"{node} has neither a CanvasGroup nor anything drawn"),
        _ => OfField(ComponentWith(node, field), field, keys),
    };

    static Action<float> OfPosition(Node node, string field, KeyLine keys)
    {
        if (node.Rect is { } rect)
        {
            return field switch
            {
                "position.x" => time => rect.AnchoredPosition = rect.AnchoredPosition with { X = keys.At(time).X },
                "position.y" => time => rect.AnchoredPosition = rect.AnchoredPosition with { Y = keys.At(time).X },
                _ => time => rect.AnchoredPosition = Pair(keys.At(time)),
            };
        }
        return field switch
        {
            "position.x" => time => node.LocalPosition = node.LocalPosition with { X = keys.At(time).X },
            "position.y" => time => node.LocalPosition = node.LocalPosition with { Y = keys.At(time).X },
            _ => time => node.LocalPosition = new Vector3(Pair(keys.At(time)), node.LocalPosition.Z),
        };
    }

    /// <summary>Prefers the property of the field's name, which also tells that something has changed.</summary>
    static Action<float> OfField(object target, string field, KeyLine keys)
    {
        var type = target.GetType();
        if (type.GetProperty(char.ToUpperInvariant(field[0]) + field[1..]) is { CanWrite: true } property)
            return OfProperty(target, property, keys);
        var plain = type.GetField(field, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            ?? throw new FormatException($"{type.Name} has no field '{field}'");
        return time =>
        {
            plain.SetValue(target, Box(keys.At(time), plain.FieldType));
            Stage.Current.Invalidate();
        };
    }

    static Action<float> OfProperty(object target, PropertyInfo property, KeyLine keys)
    {
        var setter = property.SetMethod!;
        if (property.PropertyType == typeof(float))
        {
            var set = setter.CreateDelegate<Action<float>>(target);
            return time => set(keys.At(time).X);
        }
        if (property.PropertyType == typeof(Vector2))
        {
            var set = setter.CreateDelegate<Action<Vector2>>(target);
            return time => set(Pair(keys.At(time)));
        }
        if (property.PropertyType == typeof(Color))
        {
            var set = setter.CreateDelegate<Action<Color>>(target);
            return time => set(Tint(keys.At(time)));
        }
        return time => property.SetValue(target, Box(keys.At(time), property.PropertyType));
    }

    static Component ComponentWith(Node node, string field)
    {
        foreach (var component in node.Components)
        {
            if (component.GetType().GetField(field) is not null)
                return component;
        }
        throw new FormatException($"nothing on {node} has a field '{field}'");
    }

    static object Box(Vector4 value, Type type)
    {
        if (type == typeof(float))
            return value.X;
        if (type == typeof(int))
            return (int)MathF.Round(value.X);
        if (type == typeof(bool))
            return value.X >= 0.5f;
        if (type == typeof(Vector2))
            return Pair(value);
        return type == typeof(Color) ? Tint(value) : throw new FormatException($"a {type.Name} can't be animated");
    }

    static Vector2 Pair(Vector4 value) => new(value.X, value.Y);

    static Color Tint(Vector4 value) => new(value.X, value.Y, value.Z, value.W);
}
