using System.Numerics;

namespace Engine;

/// <summary>The usual tweens by name. Each starts from the value that is there when its time comes.</summary>
public static class TweenExtensions
{
    /// <summary>Moves relative to the parent.</summary>
    public static Tween MoveTo(this Node node, Vector2 place, float seconds) =>
        Tween.To(node, static n => Flat(n.LocalPosition), place, seconds, static (n, at) => n.LocalPosition = new Vector3(at, n.LocalPosition.Z));

    public static Tween ScaleTo(this Node node, float scale, float seconds) => node.ScaleTo(new Vector2(scale), seconds);

    public static Tween ScaleTo(this Node node, Vector2 scale, float seconds) =>
        Tween.To(node, static n => n.LocalScale, scale, seconds, static (n, now) => n.LocalScale = now);

    public static Tween AnchorTo(this Rect rect, Vector2 position, float seconds) =>
        Tween.To(rect, static r => r.AnchoredPosition, position, seconds, static (r, now) => r.AnchoredPosition = now);

    public static Tween FadeTo(this CanvasGroup group, float alpha, float seconds) =>
        Tween.To(group, static g => g.Alpha, alpha, seconds, static (g, now) => g.Alpha = now);

    public static Tween FadeTo(this Graphic graphic, float alpha, float seconds) =>
        Tween.To(graphic, static g => g.Color.A, alpha, seconds, static (g, now) => g.Color = g.Color.WithAlpha(now));

    public static Tween ColorTo(this Renderer renderer, Color color, float seconds) =>
        Tween.To(renderer, static r => r.Color, color, seconds, static (r, now) => r.Color = now);

    /// <summary>Moves the node about its place, less and less, and leaves it where it was, also when killed.</summary>
    /// <param name="vibrato">Swings a second.</param>
    /// <param name="randomness">How far, in degrees, each swing leaves the line of the one before.</param>
    public static Tween Shake(this Node node, float seconds, float strength, int vibrato = 10, float randomness = 90)
    {
        var shake = new Shaking(node, seconds, strength, vibrato, randomness);
        return Tween.Run(node, 0, 1, seconds, (_, part) => shake.MoveTo(part)).Ease(Ease.Linear).OnKill(() => shake.MoveTo(1));
    }

    /// <summary>Moves the node in the world on a smooth curve through all points (Catmull-Rom), at even speed before easing.</summary>
    /// <remarks>The way begins where the node is when this is called.</remarks>
    public static Tween FollowPath(this Node node, ReadOnlySpan<Vector2> points, float seconds)
    {
        var path = new SmoothPath(Flat(node.Position), points);
        return Tween.Run(node, 0, 1, seconds, (n, part) => n.Position = new Vector3(path.At(part), n.Position.Z));
    }

    static Vector2 Flat(Vector3 place) => new(place.X, place.Y);
}
