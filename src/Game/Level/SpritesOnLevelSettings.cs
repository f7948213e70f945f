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

    /// <summary>Judges a level that may hold no cats but these.</summary>
    /// <param name="expectedId">Null when any will do.</param>
    public LevelDeliveryDataValidationResult Validate(LevelConfig level, int? expectedId = null)
    {
        var catalogue = LevelDeliveryDataValidator.ValidateSpriteCatalog(levelSprites, out var ids);
        return catalogue.IsValid ? LevelDeliveryDataValidator.ValidateLevel(level, expectedId, ids) : catalogue;
    }
}
