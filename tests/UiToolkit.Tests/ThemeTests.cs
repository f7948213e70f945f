using Engine;
using Pelko.UI;
using FontWeight = Pelko.UI.FontWeight;

namespace UiToolkit.Tests;

public class ThemeTests : ToolkitGame
{
    public ThemeTests()
    {
        Asset("Resources/PelkoTheme.json", """{ "themes": ["ui/Plum", "ui/Linen"], "currentThemeName": "Gone" }""");
        Asset("Resources/ui/Plum.json", """
            {
              "name": "Plum",
              "textScheme": [{ "id": "Ink", "fontColor": "#FFFFFF" }],
              "customScheme": [{ "kind": "PelkoIconStyle", "id": "one" }, { "kind": "PelkoTextStyle", "id": "two" }, { "kind": "PelkoIconStyle", "id": "three" }]
            }
            """);
        Asset("Resources/ui/Linen.json", """{ "name": "Linen", "textScheme": [{ "id": "Ink", "fontColor": "#000000" }] }""");
    }

    [Fact]
    public void TheFirstThemeStandsInForOneThatIsGone()
    {
        Assert.Equal("Plum", PelkoTheme.Instance.Current?.name);
        Assert.Contains("'Gone' not found", Assert.Single(Logged));
    }

    [Fact]
    public void TheHostChoosesTheThemeBeforeAndAfterTheFirstWidget()
    {
        PelkoTheme.Choose("Linen");
        Assert.Equal("Linen", PelkoTheme.CurrentTheme?.name);
        PelkoThemeData? heard = null;
        PelkoTheme.OnThemeChanged += theme => heard = theme;
        PelkoTheme.Choose("Plum");
        Assert.Equal(("Plum", "Plum", "Linen"), (heard?.name, PelkoTheme.Instance.Current?.name, PelkoTheme.CurrentTheme?.name));
        PelkoTheme.Choose("Gone");
        Assert.Equal("Plum", PelkoTheme.Instance.Current?.name);
    }

    [Fact]
    public void AThemeHoldsLooksOfEveryKind() =>
        Assert.Equal(["one", "three"], PelkoTheme.Instance.GetTheme("Plum")!.GetCustomScheme<PelkoIconStyle>().Select(static style => style.id));

    [Theory]
    [InlineData("Primary", "", "Primary")]
    [InlineData("Default:Primary", "Default", "Primary")]
    [InlineData("Default:Primary:more", "Default", "Primary")]
    public void AStyleCodeMayNameItsTheme(string code, string theme, string style)
    {
        PelkoTheme.ParseStyleCode(code, out var themeName, out var styleName);
        Assert.Equal((theme, style), (themeName, styleName));
    }

    [Fact]
    public void TheNearestWeightWithAFontStandsIn()
    {
        Font regular = Font.Of(TextWeight.Regular), bold = Font.Of(TextWeight.Bold);
        var family = new PelkoFontFamily
        {
            weightVariants = [new() { fontWeight = FontWeight.W500 }, new() { fontWeight = FontWeight.W300, font = regular }, new() { fontWeight = FontWeight.W700, font = bold }],
        };
        Assert.Equal([regular, regular, bold], new[] { FontWeight.W100, FontWeight.W500, FontWeight.W600 }.Select(family.GetFontForWeight));
        family.isVariableFont = true;
        Assert.Null(family.GetFontForWeight(FontWeight.W700));
    }

    [Fact]
    public void OlderFilesNameWeightsInTheirOwnWay()
    {
        Asset("Resources/ui/Old.json", """{ "defaultWeight": "W500", "weightVariants": [{ "weight": "W700" }] }""");
        var family = Packages.LoadResource<PelkoFontFamily>("ui/Old");
        var text = Template.Parse("""<Node name="text"> <Rect/> <Text/> <FontFamilyAdapter currentWeight="W300"/> </Node>""", "text").Instantiate();
        Assert.Equal(
            (FontWeight.W500, FontWeight.W700, FontWeight.W300),
            (family.defaultFontWeight, family.weightVariants[0].fontWeight, text.Get<FontFamilyAdapter>()!.currentFontWeight));
    }
}
