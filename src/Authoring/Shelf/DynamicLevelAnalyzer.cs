using System.Text;
using Levels;

namespace Authoring;

/// <summary>What is wrong with a board shape.</summary>
public sealed class DynamicLevelAnalyzeResult(int id, bool verbose)
{
    public int Id = id;
    public int LineCount;
    public bool BoardInvalidated;
    public bool LinesInvalidated;

    /// <summary>Filled only when the analysis is verbose.</summary>
    public HashSet<int> InValidatedLineIds = [];

    /// <summary>The report, or null when the analysis is quiet.</summary>
    public StringBuilder? MessageSb = verbose ? new StringBuilder() : null;

    public bool IsValidated => !BoardInvalidated && !LinesInvalidated;

    public string GetText() => MessageSb?.ToString() ?? "";

    public bool IsLineOk(int lineId) => !InValidatedLineIds.Contains(lineId);
}

/// <summary>Checks the outlines of a board shape. A quiet one stops at the first fault, a verbose one reports them all.</summary>
public sealed class DynamicLevelAnalyzer(LevelGenConfig levelGenConfig, bool verbose)
{
    readonly LevelGenConfig _levelGenConfig = levelGenConfig;
    readonly bool _verbose = verbose;

    public DynamicLevelAnalyzeResult Result { get; } = new(levelGenConfig.id, verbose);

    public void Analyze()
    {
        ValidateBoard();
        ValidateAllLines();
    }

    public void ValidateBoard()
    {
        var (width, height) = (_levelGenConfig.boardShape.gridWidth, _levelGenConfig.boardShape.gridHeight);
        if (width is < 1 or > 999 || height is < 1 or > 999)
        {
            Result.BoardInvalidated = true;
            Log($"Invalidate Size : {width}x{height}");
        }
    }

    public void ValidateAllLines()
    {
        var lines = _levelGenConfig.boardShape.closureLines ?? [];
        Result.LineCount = lines.Count;
        if (lines.Count == 0)
        {
            Result.LinesInvalidated = true;
            Log("Empty Lines");
            return;
        }

        Log($"Segments Count: {lines.Count}");
        foreach (var line in lines.Where(line => !ValidateLine(line, true)))
        {
            Result.LinesInvalidated = true;
            if (!_verbose)
                return;
            Result.InValidatedLineIds.Add(line.Id);
        }
        if (!lines.Exists(line => line.kind == ClosureLineKind.Outer))
        {
            Result.LinesInvalidated = true;
            Log("No Outer line defined");
        }
    }

    /// <param name="closed">An open line is one that is still being drawn.</param>
    public bool ValidateLine(ClosureLine line, bool closed)
    {
        line.Init();
        bool valid = true;
        if (closed && line.points.Count < 4)
        {
            Log($"Line {line.Id} POINT COUNT < 4");
            valid = false;
        }
        if ((valid || _verbose) && !IsLineInBoard(line))
        {
            Log($"Line {line.Id} has OUTSIDE POINT");
            valid = false;
        }
        if (valid || _verbose)
            valid &= IsLineOrthogonal(line, closed);
        if (valid || _verbose)
            valid &= CheckSelfOccupyBoard(line, closed);
        return valid;
    }

    public bool ValidateDraftLine(List<GridPoint> draftPoints, bool closed) => ValidateLine(new ClosureLine(draftPoints), closed);

    public bool IsLineInBoard(ClosureLine line) => line.points.TrueForAll(IsInsideBoard);

    /// <summary>Reports the first edge that has no length or isn't straight.</summary>
    public bool IsLineOrthogonal(ClosureLine line, bool closed)
    {
        int edges = closed ? line.points.Count : line.points.Count - 1;
        for (int i = 0; i < edges; i++)
        {
            var edge = line.points[(i + 1) % line.points.Count] - line.points[i];
            if (edge != GridPoint.Zero && (edge.x == 0 || edge.y == 0))
                continue;
            Log($"Line {line.Id} {(edge == GridPoint.Zero ? "has overlapping points" : "is not axis aligned")}");
            return false;
        }
        return true;
    }

    /// <summary>Whether the outline never touches itself.</summary>
    public bool CheckSelfOccupyBoard(ClosureLine line, bool closed)
    {
        var outline = line.GetOccupyGridPoints(closed);
        return outline.Distinct().Count() == outline.Count;
    }

    public bool IsInsideBoard(GridPoint point) =>
        point.x >= 0 && point.y >= 0
        && point.x < _levelGenConfig.boardShape.gridWidth && point.y < _levelGenConfig.boardShape.gridHeight;

    /// <summary>Adds to the report, if there is one. Appended text leaves its line open.</summary>
    public void Log(string message, bool append = false)
    {
        Result.MessageSb?.Append(message);
        if (!append)
            Result.MessageSb?.Append('\n');
    }
}
