using System.Collections.Concurrent;
using System.Text;

namespace Engine;

/// <summary>
/// Marks a class whose objects are JSON files among the assets, so that fields of templates and other settings hold its address.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SettingsAttribute : Attribute;

/// <summary>Who reads which type of asset.</summary>
static class AssetReaders
{
    static readonly ConcurrentDictionary<Type, IAssetReader> _readers = new();

    static AssetReaders()
    {
        Register(new Reader<string>(static (bytes, _) => Decode(bytes)));
        Register(new Reader<TemplateSource>(static (bytes, entry) => TemplateSource.Parse(Decode(bytes), entry.Path)));
        Register(new Reader<Template>(static (bytes, entry) => Template.Parse(Decode(bytes), entry.Path)));
        Register(new Reader<Sprite>(static (bytes, entry) => Sprite.Read(bytes, entry.Path)));
        Register(new Reader<Texture>(static (bytes, entry) => Texture.Decode(bytes.ToArray(), entry.Path)));
        Register(new Reader<Font>(static (bytes, _) => Font.Read(bytes)));
        Register(new Reader<SkeletonData>(static (bytes, entry) => SkeletonData.Parse(Decode(bytes), entry.Path)));
        Register(new Reader<SoundClip>(static (bytes, entry) => SoundClip.Parse(Decode(bytes), entry.Path)));
    }

    /// <summary>Whether a field of this type is written as an asset's address.</summary>
    public static bool IsAsset(Type type) =>
        IsRegistered(type) || type.IsDefined(typeof(SettingsAttribute), true);

    /// <summary>Whether a reader of its own makes the type out of a file.</summary>
    public static bool IsRegistered(Type type) => type != typeof(string) && _readers.ContainsKey(type);

    public static void Register(IAssetReader reader) => _readers[reader.Type] = reader;

    /// <summary>The registered reader; any other class that can be made from nothing is read as JSON.</summary>
    public static IAssetReader? Find(Type type)
    {
        if (_readers.TryGetValue(type, out var reader))
            return reader;
        return !type.IsAbstract && type.GetConstructor(Type.EmptyTypes) is not null ? new SettingsReader(type) : null;
    }

    /// <summary>The text of a file, with or without a byte order mark.</summary>
    public static string Decode(ReadOnlyMemory<byte> bytes)
    {
        var span = bytes.Span;
        return Encoding.UTF8.GetString(span.StartsWith(Encoding.UTF8.Preamble) ? span[3..] : span);
    }

    sealed class Reader<T>(Func<ReadOnlyMemory<byte>, AssetEntry, T> read) : IAssetReader where T : class
    {
        public Type Type => typeof(T);

        public object Read(ReadOnlyMemory<byte> bytes, AssetEntry entry) => read(bytes, entry);
    }

    sealed class SettingsReader(Type type) : IAssetReader
    {
        public Type Type => type;

        public object Read(ReadOnlyMemory<byte> bytes, AssetEntry entry) => Json.ReadSettings(Decode(bytes), type, entry.Path);
    }
}
