using System.Numerics;

namespace Engine;

/// <summary>A Catmull-Rom curve through points, measured so that it can be followed at even speed.</summary>
sealed class SmoothPath
{
    const int StepsBetweenPoints = 10;

    readonly List<Vector2> _places = [];
    readonly List<float> _lengths = [];

    public SmoothPath(Vector2 start, ReadOnlySpan<Vector2> points)
    {
        List<Vector2> stops = [start];
        foreach (var point in points)
        {
            if (Vector2.DistanceSquared(point, stops[^1]) > 1e-8f)
                stops.Add(point);
        }
        Add(start);
        for (int i = 0; i < stops.Count - 1; i++)
        {
            for (int step = 1; step <= StepsBetweenPoints; step++)
                Add(Between(stops, i, (float)step / StepsBetweenPoints));
        }
    }

    /// <param name="part">Of the length; parts beyond 0 and 1 run straight on.</param>
    public Vector2 At(float part)
    {
        if (_places.Count == 1)
            return _places[0];
        float wanted = part * _lengths[^1];
        int i = _lengths.BinarySearch(wanted);
        i = Math.Clamp((i < 0 ? ~i : i) - 1, 0, _places.Count - 2);
        return Vector2.Lerp(_places[i], _places[i + 1], (wanted - _lengths[i]) / (_lengths[i + 1] - _lengths[i]));
    }

    void Add(Vector2 place)
    {
        _lengths.Add(_places.Count == 0 ? 0 : _lengths[^1] + Math.Max(Vector2.Distance(place, _places[^1]), 1e-6f));
        _places.Add(place);
    }

    static Vector2 Between(List<Vector2> stops, int i, float t)
    {
        Vector2 b = stops[i], c = stops[i + 1];
        var a = i > 0 ? stops[i - 1] : 2 * b - c;
        var d = i + 2 < stops.Count ? stops[i + 2] : 2 * c - b;
        return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
    }
}
