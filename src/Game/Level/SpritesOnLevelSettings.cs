using Levels;

namespace QXGame;

/// <summary>Every cat that a level may hold.</summary>
public sealed class SpritesOnLevelSettings
{
    public List<LevelSpriteSetting> levelSprites = [];
    Dictionary<int, LevelSpriteSetting>? _byId;

    /// <returns>Null for an id that the catalogue lacks.</returns>
    public LevelSpriteSetting? GetLevelSpriteSetting(int id)
    {
        _byId ??= levelSprites.ToDictionary(sprite => sprite.id);
        return _byId.GetValueOrDefault(id);
    }
}
