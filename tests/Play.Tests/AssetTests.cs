using Engine;
using Levels;
using QXGame;

namespace Play.Tests;

public class AssetTests
{
    /// <summary>What the game reads the files of a folder as; a settings file is named after its class.</summary>
    static Type TypeOf(string path) => path switch
    {
        _ when path.Contains("/Configs/") => typeof(LevelReaders).Assembly.GetType($"QXGame.{Path.GetFileNameWithoutExtension(path)}", true)!,
        _ when path.Contains("/Languages/") => typeof(Dictionary<string, string>),
        _ when path.Contains("/Themes/") => path.EndsWith("Text.json") ? typeof(ThemeTextColorShadow) : typeof(ThemeSpriteColor),
        _ when path.EndsWith("_SkeletonData.xml") => typeof(SkeletonData),
        _ when path.EndsWith("MapSetting.json") => typeof(LevelMapSetting),
        _ when path.Contains("Level") && path.EndsWith(".json") => typeof(LevelAsset),
        _ when path.EndsWith(".xml") => typeof(Template),
        _ when path.EndsWith(".sound") => typeof(SoundClip),
        _ => typeof(Sprite),
    };

    [Fact]
    public async Task EveryShippedAssetCanBeRead()
    {
        using var player = new Player();
        LevelReaders.Register();
        Template.Register(typeof(LevelReaders).Assembly);
        var opening = Task.WhenAll(Packages.Open("Default"), Packages.Open("GamePlay"));
        player.Until(() => opening.IsCompleted, "the packages are open");
        HashSet<string> faults = [];
        foreach (var entry in (await opening).SelectMany(static package => package.Entries))
        {
            try
            {
                Packages.Find(TypeOf(entry.Path), entry.Address);
            }
            catch (AssetException fault)
            {
                faults.UnionWith(fault.Message.Split('\n'));
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
