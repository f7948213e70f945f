namespace Levels;

/// <summary>
/// A point of the board, y growing down: a cell, or with <see cref="isSemi"/> the centre of the 2 by 2 block whose
/// top left cell it names. Equality and hash look at x and y alone, so never mix both kinds in one collection.
/// </summary>
public struct GridPoint(int x, int y) : IEquatable<GridPoint>
{
    public int x = x;
    public int y = y;
    public bool isSemi;

    public static readonly GridPoint Zero = new(0, 0);
    public static readonly GridPoint Up = new(0, -1);
    public static readonly GridPoint Right = new(1, 0);
    public static readonly GridPoint Down = new(0, 1);
    public static readonly GridPoint Left = new(-1, 0);
    public static readonly GridPoint UpRight = new(1, -1);
    public static readonly GridPoint UpLeft = new(-1, -1);
    public static readonly GridPoint DownRight = new(1, 1);
    public static readonly GridPoint DownLeft = new(-1, 1);

    /// <summary>Rounds both coordinates down.</summary>
    public GridPoint(float x, float y, bool isSemi) : this((int)MathF.Floor(x), (int)MathF.Floor(y)) => this.isSemi = isSemi;

    /// <summary>The point that a cell index names.</summary>
    public static GridPoint GetGridPoint(int idx) => new(idx % LevelMisc.LevelGridXMax, idx / LevelMisc.LevelGridXMax);

    /// <summary>x + 1000 y. The index of its head names an arrow.</summary>
    public static int GetGridIdx(int x, int y) => x + LevelMisc.LevelGridXMax * y;

    public static int GetGridIdx(GridPoint point) => GetGridIdx(point.x, point.y);

    public readonly int GetGridIdx() => GetGridIdx(x, y);

    /// <summary>Where the point lies in board units: a half-cell half a unit right of and below its cell.</summary>
    public readonly (float X, float Y) GetSemiPos() => isSemi ? (x + 0.5f, y + 0.5f) : (x, y);

    public static GridPoint operator +(GridPoint a, GridPoint b) => new(a.x + b.x, a.y + b.y);
    public static GridPoint operator -(GridPoint a, GridPoint b) => new(a.x - b.x, a.y - b.y);
    public static GridPoint operator *(GridPoint point, int factor) => new(point.x * factor, point.y * factor);
    public static GridPoint operator *(int factor, GridPoint point) => point * factor;
    public static bool operator ==(GridPoint a, GridPoint b) => a.x == b.x && a.y == b.y;
    public static bool operator !=(GridPoint a, GridPoint b) => !(a == b);

    public readonly bool Equals(GridPoint other) => this == other;
    public override readonly bool Equals(object? obj) => obj is GridPoint other && this == other;
    public override readonly int GetHashCode() => unchecked(y ^ (x * 397));
    public override readonly string ToString() => FormattableString.Invariant($"({x}, {y})");
}
