namespace Engine;

/// <summary>Reads ".svg" files as drawings and ".json" files as patches.</summary>
sealed class SpriteReader : IAssetReader
{
    public Type Type => typeof(Sprite);

    public object Read(ReadOnlyMemory<byte> bytes, AssetEntry entry) => Sprite.Read(bytes, entry.Path);
}

/// <summary>Reads pictures in pixels.</summary>
sealed class TextureReader : IAssetReader
{
    public Type Type => typeof(Texture);

    public object Read(ReadOnlyMemory<byte> bytes, AssetEntry entry) => Texture.Decode(bytes.ToArray(), entry.Path);
}
