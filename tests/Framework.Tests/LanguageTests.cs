using System.Globalization;
using Engine;
using TQ;

namespace Framework.Tests;

public class LanguageTests : TestApp
{
    readonly CultureInfo _before = CultureInfo.CurrentUICulture;

    [Theory]
    [InlineData("en-GB", ILLanguage.English, "en")]
    [InlineData("hi-IN", ILLanguage.English, "en")]
    [InlineData("fo-FO", ILLanguage.English, "en")]
    [InlineData("sw-KE", ILLanguage.English, "en")]
    [InlineData("de-AT", ILLanguage.German, "de-DE")]
    [InlineData("nb-NO", ILLanguage.Norwegian, "nb")]
    [InlineData("hr-HR", ILLanguage.Serbian, "sr")]
    [InlineData("zh-CN", ILLanguage.Chinese, "zh-CN")]
    [InlineData("zh-TW", ILLanguage.ChineseTW, "zh-TW")]
    [InlineData("vi-VN", ILLanguage.Vietnamese, "vi")]
    public void TheFirstLanguageIsTheSystems(string culture, ILLanguage language, string code)
    {
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(culture);
        StartGame();
        Assert.Equal(language, App.Language.CurrentLanguage);
        Assert.Equal(code, App.Language.GetLanguageStr(ILLanguage.None));
    }

    [Fact]
    public void OnlyAKnownCodeChangesTheLanguageAndTellsSo()
    {
        StartGame();
        int told = 0;
        App.Event.AddEvent(Define.Event.CHANGE_LANGUAGE_INTERNAL, () => told++);
        App.Language.ChangeLanguage(ILLanguage.Chinese);
        foreach (string wrong in new[] { "EN", "xx", "" })
            Assert.False(App.Language.ChangeLanguage(wrong));
        Assert.Equal(0, told);
        Assert.True(App.Language.ChangeLanguage("ar"));
        Assert.Equal((1, ILLanguage.Arabic, true), (told, App.Language.CurrentLanguage, App.Language.CurrentIsRTLLanguage()));
        App.Language.ChangeLanguage(ILLanguage.None);
        Assert.Equal("en", Localization.Language);
        Assert.Equal("no/such/text", App.Language.Translate("no/such/text"));
    }

    [Fact]
    public void EveryLanguageHasACodeInItsPlace()
    {
        var codes = new LanguageKit().LanguageCodeMap;
        Assert.Equal(76, codes.Count);
        Assert.Equal(("lo", "ur", "zu"), (codes[ILLanguage.Lao], codes[ILLanguage.Urdu], codes[ILLanguage.Zulu]));
    }

    public override void Dispose()
    {
        CultureInfo.CurrentUICulture = _before;
        base.Dispose();
    }
}
