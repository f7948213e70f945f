using Engine;

namespace TQ;

/// <summary>Of what thick lines are made. Each has a template of its name.</summary>
public enum LinePiece
{
    /// <summary>A line renderer for two points.</summary>
    Stroke,

    /// <summary>A square of one unit.</summary>
    Straight,

    /// <summary>An eighth of a disc of radius 1, from the x axis counter-clockwise.</summary>
    Corner,

    /// <summary>A disc of diameter 1.</summary>
    Tail,
}

/// <summary>Keeps the pieces that no line needs now.</summary>
public sealed class LinePieceFactory : Singleton<LinePieceFactory>
{
    readonly Dictionary<LinePiece, SceneObjectPool> _pools = Enum.GetValues<LinePiece>().ToDictionary(
        static kind => kind,
        static kind => SceneObjectPool.CreatePool($"{kind}", Packages.LoadResource<Template>($"ThickLines/{kind}"), int.MaxValue)!);

    public SceneObjectPool this[LinePiece kind] => _pools[kind];

    /// <summary>Makes pieces for mesh lines ahead, with few tails among them, some in each frame.</summary>
    public async Task WarmupAsync(int count, int perFrame)
    {
        await this[LinePiece.Straight].WarmupAsync(count, perFrame);
        await this[LinePiece.Corner].WarmupAsync(count, perFrame);
        await this[LinePiece.Tail].WarmupAsync(count / 4, perFrame);
    }
}
