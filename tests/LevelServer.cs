using Levels;

/// <summary>Hands out levels as the game fetches them, under their logical paths, such as "main/level/501.json".</summary>
/// <param name="source">The keys of another server that hands out the same files.</param>
sealed class LevelServer(DeliverySource? source = null) : WebServer
{
    /// <summary>The keys with which <see cref="Hand"/> packs, and which a copy of the game must have been built with.</summary>
    public DeliverySource Source { get; } = source ?? MakeSource();

    public void Hand(string logicalPath, string json) => Answer(logicalPath, 200, Source.MakeCodec()!.Encode(json));

    public override void Answer(string path, Func<Stream, Task> answer) => base.Answer(Source.MakeCodec()!.ToCdnPath(path)!, answer);

    static DeliverySource MakeSource()
    {
        var source = new DeliverySource();
        source.MakeMissingKeys();
        return source;
    }
}
