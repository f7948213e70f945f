using System.Drawing;
using Engine;
using TQ;
using Color = Engine.Color;

namespace QXGame;

/// <summary>Outlines areas of the world for one frame each: called in every frame, it shows what the code sees.</summary>
public sealed class RuntimeDebugDrawer : SceneSingleton<RuntimeDebugDrawer>
{
    const float Width = 0.02f;

    readonly Stack<LineRenderer> _idle = [];

    public void DrawRect(RectangleF area, Color color) => Show(area, color).Forget();

    async Task Show(RectangleF area, Color color)
    {
        if (!_idle.TryPop(out var line))
            line = new Node("line", Node).Add<LineRenderer>();
        (line.Width, line.Color) = (Width, color);
        line.SetPoints([new(area.Left, area.Top), new(area.Right, area.Top), new(area.Right, area.Bottom), new(area.Left, area.Bottom), new(area.Left, area.Top)]);
        await Clock.NextFrame();
        line.SetPoints([]);
        _idle.Push(line);
    }
}
