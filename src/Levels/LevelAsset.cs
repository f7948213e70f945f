namespace Levels;

/// <summary>A packaged level, and the canvas operations of level tools.</summary>
public sealed class LevelAsset
{
    public LevelConfig levelConfig = new();

    /// <summary>Enlarges the board around its content. A size smaller than the board's is raised to it.</summary>
    public void ExpandCanvas(ref int canvasWidth, ref int canvasHeight)
    {
        canvasWidth = Math.Max(canvasWidth, levelConfig.gridWidth);
        canvasHeight = Math.Max(canvasHeight, levelConfig.gridHeight);
        var shift = new GridPoint((canvasWidth - levelConfig.gridWidth) / 2, (canvasHeight - levelConfig.gridHeight) / 2);
        Resize(canvasWidth, canvasHeight, shift);
    }

    /// <summary>Cuts the board down to its arrows and cats. Without arrows it stays as it is.</summary>
    public void CompressCanvas()
    {
        if (levelConfig.GetSegmentCount() == 0)
            return;
        levelConfig.GetCompressSize(out int x, out int y, out int width, out int height);
        Resize(width, height, GridPoint.Zero - new GridPoint(x, y));
    }

    void Resize(int width, int height, GridPoint shift)
    {
        levelConfig.gridWidth = width;
        levelConfig.gridHeight = height;
        foreach (var segment in levelConfig.initialSegments)
            segment.points = segment.points.ConvertAll(point => point + shift);
        foreach (var sprite in levelConfig.initialSprites)
            sprite.position += shift;
    }
}
