using System.Numerics;
using Engine;

namespace Pelko;

public static class SceneObjectExtension
{
    /// <summary>The node's component of this type, added when missing.</summary>
    public static T GetOrAddComponent<T>(this Node node) where T : Component, new() => node.Get<T>() ?? node.Add<T>();

    /// <summary>The component of this type on the same node, added when missing.</summary>
    public static T GetOrAddComponent<T>(this Component component) where T : Component, new() => component.Node.GetOrAddComponent<T>();
}

public static class TransformExtension
{
    public static Node LocalScale(this Node node, Vector2 scale)
    {
        node.LocalScale = scale;
        return node;
    }

    /// <summary>Scales both axes alike.</summary>
    public static Node LocalScale(this Node node, float scale) => node.LocalScale(new Vector2(scale));
}

public static class RectExtension
{
    /// <summary>Moves the rectangle up or down only.</summary>
    public static Rect AnchorPosY(this Rect rect, float y)
    {
        rect.AnchoredPosition = rect.AnchoredPosition with { Y = y };
        return rect;
    }
}
