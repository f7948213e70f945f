using Levels;

namespace Authoring;

/// <summary>
/// Cuts patterns of empty space into a board, the same from both sides. Where an arrow looks across one, what blocks it
/// stands so far away that it takes a second glance.
/// </summary>
public sealed class OpenWork(BoardShapeConfig board, SeededRandom random)
{
    public const string Name = "open work";

    /// <summary>A rectangle with something missing along its edge only.</summary>
    public const string Trimmed = "trimmed rectangle";

    /// <summary>In cells. Across less, a blocker is seen at once.</summary>
    const int LeastHole = 3;

    /// <summary>What stays between two holes, so that arrows can pass.</summary>
    const int Bar = 2;

    int Width => board.gridWidth;
    int Height => board.gridHeight;

    /// <summary>What was cut out before, such as the place of a cat, keeps a whole bar around it.</summary>
    public void Cut()
    {
        int cells = board.validatedPts.Count;
        if (random.Next(3) == 0)
            CutCorners(Bar + random.Next(Math.Max(1, Width / 5)));
        if (random.Next(4) == 0)
            Scatter();
        else
            CutRows();
        if (board.validatedPts.Count == cells)
            CutRow(1, (Height - LeastHole) / 2, LeastHole);
    }

    /// <summary>Changes the outline alone, which makes a board look different but no harder.</summary>
    public void Trim()
    {
        int depth = Bar + random.Next(Math.Max(1, Width / 5));
        var (across, down) = (Width - 2 * Math.Max(Bar, Width / 4), Height / 4 + random.Next(Math.Max(1, Height / 4)));
        switch (random.Next(5))
        {
            case 0:
                CutCorners(depth);
                break;
            case 1:
                CutTwice(0, (Height - down) / 2, depth, down);
                break;
            case 2:
                CutTwice((Width - across) / 2, 0, across, depth);
                CutTwice((Width - across) / 2, Height - depth, across, depth);
                break;
            case 3:
                CutTwice(0, 0, depth, down);
                break;
            default:
                CutTwice(0, Height - down, depth, down);
                break;
        }
    }

    void CutCorners(int size)
    {
        CutTwice(0, 0, size, size);
        CutTwice(0, Height - size, size, size);
    }

    /// <summary>Holes of two kinds in rows, which follow each other in turn or mirror the upper half below.</summary>
    void CutRows()
    {
        int height = LeastHole + random.Next(Math.Clamp(Height / 5, 1, 5));
        int rows = Math.Max(1, (Height - Bar) / (height + Bar));
        int spare = Height - Bar - rows * (height + Bar);
        int pitch = height + Bar + (rows > 1 ? spare / (rows + 1) : 0);
        int top = (Height - pitch * (rows - 1) - height) / 2;
        int[] kinds = [random.Next(5), random.Next(5)];
        bool mirrored = random.Next(2) == 0;
        for (int row = 0; row < rows; row++)
            CutRow(kinds[(mirrored ? Math.Min(row, rows - 1 - row) : row) % 2], top + row * pitch, height);
    }

    /// <param name="kind">The number of holes; 0 for a notch at both sides.</param>
    void CutRow(int kind, int y, int height)
    {
        if (kind == 0)
        {
            CutTwice(0, y, Math.Max(LeastHole, Width / 4), height);
            return;
        }
        int holes = Math.Clamp(kind, 1, Math.Max(1, (Width - Bar) / (LeastHole + Bar)));
        int width = Math.Clamp((Width - Bar) / holes - Bar, LeastHole, Math.Max(LeastHole, Width / 3));
        for (int i = 0; i < (holes + 1) / 2; i++)
        {
            // The middle one grows to the middle of the board.
            bool isMiddle = i == holes / 2;
            int own = isMiddle ? width + (Width - width) % 2 : width;
            int x = isMiddle ? (Width - own) / 2 : (int)Math.Round((double)(i + 1) * (Width - holes * width) / (holes + 1)) + i * width;
            CutTwice(x, y, own, height);
        }
    }

    void Scatter()
    {
        for (int tries = Width * Height / 8; tries > 0; tries--)
        {
            var (width, height) = (LeastHole + random.Next(2), LeastHole + random.Next(2));
            int x = Bar + random.Next(Math.Max(1, Width / 2 - Bar));
            CutTwice(x, Bar + random.Next(Math.Max(1, Height - height - 2 * Bar + 1)), x + width > Width / 2 ? Width - 2 * x : width, height);
        }
    }

    /// <summary>Cuts a hole and its mirror image, each only where there is room for it.</summary>
    void CutTwice(int x, int y, int width, int height)
    {
        int mirrored = Width - x - width;
        if (x != mirrored && Math.Abs(mirrored - x) < width + Bar)
            return;
        var solid = board.validatedPts.ToHashSet();
        foreach (int left in new[] { x, mirrored }.Distinct())
        {
            var (from, to) = (new GridPoint(left, y), new GridPoint(left + width - 1, y + height - 1));
            if (HasRoom(from, to, solid))
                BoardShapes.CutOut(board, from, to);
        }
    }

    bool HasRoom(GridPoint from, GridPoint to, HashSet<GridPoint> solid) => BoardShapes.HoldAll(
        solid,
        new GridPoint(Math.Max(0, from.x - Bar), Math.Max(0, from.y - Bar)),
        new GridPoint(Math.Min(Width - 1, to.x + Bar), Math.Min(Height - 1, to.y + Bar)));
}
