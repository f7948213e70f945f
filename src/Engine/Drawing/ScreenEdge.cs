using System.Drawing;
using System.Numerics;

namespace Engine;

/// <summary>An edge of the virtual screen beyond which the window shows more. All in the window's pixels.</summary>
/// <param name="Line">The pixels along the edge, one pixel inside.</param>
/// <param name="Opposite">Those along the opposite edge.</param>
/// <param name="Margin">What the window shows beyond the edge.</param>
readonly record struct ScreenEdge(RectangleF Line, RectangleF Opposite, RectangleF Margin)
{
    /// <summary>Stretches the pixels along the edge over the margin.</summary>
    public Matrix3x2 Stretch =>
        Matrix3x2.CreateTranslation(-Line.Left, -Line.Top)
        * Matrix3x2.CreateScale(Margin.Width / Line.Width, Margin.Height / Line.Height)
        * Matrix3x2.CreateTranslation(Margin.Left, Margin.Top);

    public static IEnumerable<ScreenEdge> Around(RectangleF screen, RectangleF window)
    {
        var left = new RectangleF(screen.Left + 1, screen.Top, 1, screen.Height);
        var right = left with { X = screen.Right - 2 };
        var top = new RectangleF(screen.Left, screen.Top + 1, screen.Width, 1);
        var bottom = top with { Y = screen.Bottom - 2 };
        if (screen.Left > window.Left)
            yield return new ScreenEdge(left, right, RectangleF.FromLTRB(window.Left, screen.Top, screen.Left, screen.Bottom));
        if (screen.Right < window.Right)
            yield return new ScreenEdge(right, left, RectangleF.FromLTRB(screen.Right, screen.Top, window.Right, screen.Bottom));
        if (screen.Top > window.Top)
            yield return new ScreenEdge(top, bottom, RectangleF.FromLTRB(screen.Left, window.Top, screen.Right, screen.Top));
        if (screen.Bottom < window.Bottom)
            yield return new ScreenEdge(bottom, top, RectangleF.FromLTRB(screen.Left, screen.Bottom, screen.Right, window.Bottom));
    }

    /// <summary>Whether something covers the whole edge or reaches from here to the opposite one.</summary>
    public bool IsReachedBy(RectangleF thing) =>
        thing.IntersectsWith(Line) && (thing.IntersectsWith(Opposite) || RectangleF.Inflate(thing, 1, 1).Contains(Line));
}
