using Levels;

namespace Authoring;

/// <summary>A board shape and its generator settings as an author edits them.</summary>
public sealed class DynamicLevelAsset
{
    public LevelGenConfig config = new();

    /// <summary>Makes the canvas larger, never smaller, and keeps what is drawn in its middle.</summary>
    /// <param name="canvasWidth">The wanted width; comes back as the one that was set.</param>
    /// <param name="canvasHeight">The wanted height; comes back as the one that was set.</param>
    public void ExpandCanvas(ref int canvasWidth, ref int canvasHeight)
    {
        var shape = config.boardShape;
        canvasWidth = Math.Max(canvasWidth, shape.gridWidth);
        canvasHeight = Math.Max(canvasHeight, shape.gridHeight);
        var offset = new GridPoint((canvasWidth - shape.gridWidth) / 2, (canvasHeight - shape.gridHeight) / 2);
        (shape.gridWidth, shape.gridHeight) = (canvasWidth, canvasHeight);
        Move(offset);
    }

    /// <summary>Cuts the canvas down to the outlines. Without any it stays as it is.</summary>
    public void CompressCanvas()
    {
        var shape = config.boardShape;
        var corners = shape.closureLines.SelectMany(line => line.points).ToList();
        if (corners.Count == 0)
            return;

        LevelMisc.ComputeBounds(corners, out int minX, out int minY, out int maxX, out int maxY);
        (shape.gridWidth, shape.gridHeight) = (maxX - minX + 1, maxY - minY + 1);
        Move(new GridPoint(-minX, -minY));
    }

    void Move(GridPoint offset)
    {
        if (offset == GridPoint.Zero)
            return;
        foreach (var points in config.boardShape.closureLines.Select(line => line.points).Append(config.boardShape.validatedPts))
        {
            for (int i = 0; i < points.Count; i++)
                points[i] += offset;
        }
    }
}
