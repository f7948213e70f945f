using System.Numerics;
using Engine;

namespace TQ;

/// <summary>Lines in the world that help to understand what goes on there.</summary>
public sealed class RuntimeGizmos : SingleBehavior<RuntimeGizmos>
{
    const float Width = 0.05f;

    /// <summary>The line stays until <see cref="Clear"/>.</summary>
    public void DrawLine(Vector2 start, Vector2 end, Color color)
    {
        var line = new Node("line", Node).Add<LineRenderer>();
        (line.Width, line.Color) = (Width, color);
        line.SetPoints([start, end]);
    }

    public void Clear()
    {
        foreach (var line in Node.Children)
            line.Destroy();
    }
}
