/*
 * Draws one arrow three times, with two kinds of line and differing corners, to compare how their
 * pieces join. The level is loaded for its world and colours, then hidden, and a camera of its own
 * looks at the arrows.
 */
using System.Numerics;
using Engine;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>Lines that are made of pieces.</summary>
static partial class Pictures
{
    /// <summary>
    /// Has right angles, slanting parts and sharp turns; the sharpest, at (2, 0), is about 27
    /// degrees. It spans 3.5 in height, from -1.5 to 2, so arrows set 5 apart keep 1.5 between
    /// their ways.
    /// </summary>
    static readonly Vector2[] _way = [new(-4, -1), new(-4, 2), new(-2, 2), new(0, 0), new(1, 2), new(2, 0), new(2, 2), new(4, 2), new(4, -1.5f), new(-2, -1.5f)];

    static void ThickLines(Player player)
    {
        _ = new LevelScene(player, "level_60");
        LevelScene.World.Node.Active = false;
        var camera = new Node("camera").Add<Camera>();
        (camera.Size, camera.Background) = (10, ThemeManager.Instance.GetBackgroundColor());
        DrawArrow<MeshThickLine>(5, "#F4BB49");
        DrawArrow<LineRendererThickLine>(0, "#9BB9E6");
        DrawArrow<MeshThickLine>(-5, "#E69B9B").SetThicknessAndCornerRadius(0.3f, 0.7f);
        player.Step();
    }

    static ThickLine DrawArrow<T>(float y, string color) where T : ThickLine, new()
    {
        var arrow = new Node("arrow").Add<ArrowSegmentBase>();
        // The node is made bare, without a template, so header, scale node, renderer and line are
        // given by hand before the setters are called.
        arrow.header = new Node("header", arrow.Node);
        arrow.headerScaleTran = new Node("scale", arrow.header);
        arrow.headRenderer = arrow.headerScaleTran.Add<MeshRenderer>();
        arrow.headRenderer.Shape = Shape.Parse("0 0.43, 0.26 -0.07, -0.26 -0.07 / 0.14");
        arrow.line = new Node("line", arrow.Node).Add<T>();
        arrow.SetWidth(new Vector2(2), 0.5f);
        arrow.SetColor(Color.Parse(color));
        arrow.SetPoints([.. _way.Select(point => point + new Vector2(0, y))]);
        // The head's tip is at its top, (0, 0.43), so half a turn makes it point down. The way
        // begins upwards, from (-4, -1) to (-4, 2), so down leads out of the line at that end.
        arrow.SetHeadRotation(180);
        return arrow.line;
    }
}
