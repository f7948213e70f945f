using System.Reflection;
using System.Text;
using System.Xml.Linq;
using Engine;
using Levels;
using QXGame;
using SkiaSharp;

namespace Play.Tests;

public class LanguageTests
{
    static readonly string[] _languages = ["en", "ar", "zh-CN"];

    [Fact]
    public void EveryTextIsTranslated()
    {
        using var player = new Player();
        player.Until(static () => GlobalSettings.Exists && GlobalSettings.Instance.TutorialSettings is not null, "the settings are read");
        var look = GlobalSettings.Instance.UISetting;
        string[] inLook = [look.mainPageParams.levelNameFormat, look.inGameParams.levelNameFormat, look.levelLoseLives.context];
        var inTutorial = GlobalSettings.Instance.TutorialSettings.tutorials.Select(static step => step.msg);
        var wanted = KeysInCode().Concat(KeysInTemplates()).Concat(inLook).Concat(inTutorial);
        var tables = _languages.ToDictionary(static code => code, static code => Packages.Find<Dictionary<string, string>>($"Languages/{code}"));
        var all = wanted.Where(static key => key != "").Concat(tables.Values.SelectMany(static table => table.Keys)).ToHashSet();
        Assert.NotEmpty(all);
        Assert.Equal([], from language in _languages from key in all where !tables[language].ContainsKey(key) select $"{language} lacks {key}");
    }

    /// <summary>Pictures of words are there for some languages only.</summary>
    [Fact]
    public void HardLevelsAreAnnouncedInAnyLanguage()
    {
        using var player = new Player();
        player.WaitForBoard();
        Localization.Language = "ar";
        player.StartHardLevel(LevelDifficulty.Hard);
        var label = player.See("LevelDifficultyEffectPopup/root/safeArea/img_label").Get<Image>()!;
        player.Until(() => label.Enabled, "the word is there");
        Assert.NotNull(label.Sprite);
    }

    /// <summary>No machine needs a font for them. "Assets/Fonts/make" says which letters its fonts have.</summary>
    [Theory]
    [InlineData("Regular")]
    [InlineData("Bold")]
    public void TheGameBringsAllItsLetters(string weight)
    {
        var faces = Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Fonts"), $"*-{weight}.?tf").Select(static file => new SKFont(SKTypeface.FromFile(file))).ToArray();
        var texts = Directory.EnumerateFiles(Path.Combine(AuthoredAssets.Folder, "QXGame/Bundles/Languages"))
            .Concat(Directory.EnumerateFiles(Path.Combine(AuthoredAssets.Folder, "../src/DebugConsole"), "*.cs", SearchOption.AllDirectories));
        var letters = texts.SelectMany(static file => File.ReadAllText(file).EnumerateRunes()).Where(Rune.IsLetter).ToHashSet();
        Assert.Contains(new Rune('关'), letters);
        Assert.Equal([], letters.Where(letter => !faces.Any(face => face.ContainsGlyph(letter.Value))));
    }

    static IEnumerable<string> KeysInCode() =>
        typeof(QxTranslationKey).GetFields(BindingFlags.Public | BindingFlags.Static)
            .SelectMany(static field => field.GetValue(null) as string[] ?? [(string)field.GetValue(null)!]);

    static IEnumerable<string> KeysInTemplates() =>
        Directory.EnumerateFiles(Stage.Current.Settings.Folders.Assets, "*.xml", SearchOption.AllDirectories)
            .SelectMany(static file => XDocument.Load(file).Descendants().Attributes("term"))
            .Select(static term => term.Value);
}
