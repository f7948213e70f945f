using Engine;
using Levels;

namespace QXGame;

/// <summary>Makes packaged level and sequence files readable as <see cref="LevelAsset"/> and <see cref="LevelMapSetting"/>.</summary>
public static class LevelReaders
{
    /// <summary>Harmless when repeated.</summary>
    public static void Register()
    {
        Packages.Register(new LevelReader());
        Packages.Register(new SequenceReader());
    }

    sealed class LevelReader : IAssetReader
    {
        public Type Type => typeof(LevelAsset);

        public object Read(ReadOnlyMemory<byte> bytes, AssetEntry entry)
        {
            var level = LevelFile.Parse(bytes.Span);
            var check = Packages.Find<SpritesOnLevelSettings>(GlobalSettings.SpritesOnLevelSettingsPath).Validate(level);
            return check.IsValid ? new LevelAsset { levelConfig = level } : throw new FormatException(check.ToString());
        }
    }

    sealed class SequenceReader : IAssetReader
    {
        public Type Type => typeof(LevelMapSetting);

        public object Read(ReadOnlyMemory<byte> bytes, AssetEntry entry)
        {
            var file = System.Text.Json.JsonSerializer.Deserialize(bytes.Span, LevelJson.Shared.SequenceJson)
                ?? throw new FormatException("this is no sequence of levels");
            return new LevelMapSetting { levelMapConfig = new LevelMapConfig { label = file.name, levelIds = [.. file.levelIds ?? []] } };
        }
    }
}
