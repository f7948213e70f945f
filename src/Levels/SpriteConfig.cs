using System.Text.Json.Serialization;

namespace Levels;

/// <summary>One trapped cat. It bounds the cells from its position to position + size, both included.</summary>
public sealed class SpriteConfig
{
    public GridPoint position;
    public int size;

    /// <summary>The kind of cat; -1 for none.</summary>
    public int spriteId = -1;

    /// <summary>The cell index of the position. Up to date after <see cref="Init"/>.</summary>
    [JsonIgnore]
    public int Id { get; private set; }

    public SpriteConfig()
    {
    }

    public SpriteConfig(GridPoint position, int size)
    {
        this.position = position;
        this.size = size;
    }

    public void Init() => CalcSpriteId();

    public int CalcSpriteId() => Id = position.GetGridIdx();
}
