using Engine;
using TQ;

namespace QXGame;

public sealed partial class ThemeManager
{
    /// <summary>What lies behind the board. Once a debug panel has set something else than the palette, that stays until the game ends.</summary>
    public enum BackgroundMode
    {
        Palette,
        CustomColor,
        CustomImage,
    }

    BackgroundMode _bgMode;
    Color _customBgColor;
    string _customBgImagePath = "";
    Color? _customDotColor;
    Color? _customBlockedColor;
    Color[]? _customLineColors;

    public bool UsesPaletteBackground => _bgMode == BackgroundMode.Palette;

    public bool HasBackgroundPicture => _bgMode == BackgroundMode.CustomImage;

    public Color GetBackgroundColor() => _bgMode == BackgroundMode.CustomColor ? _customBgColor : ActivePalette.backgroundColor;

    public Color GetDotColor() => _customDotColor ?? ActiveThemeSuit.dotColor;

    public Color GetDotContrailColor() => ActiveThemeSuit.dotContrailColor;

    /// <summary>Of the dots during the ripple that ends a level.</summary>
    public Color GetDotEndingColor() => ActiveThemeSuit.dotEndingColor;

    public Color GetBlockedColor() => _customBlockedColor ?? ActiveThemeSuit.blockedColor;

    /// <summary>Of an arrow that is held or hinted.</summary>
    public Color GetHintColor() => ActiveThemeSuit.hintFixedColor;

    /// <summary>Of an arrow that has stopped another one.</summary>
    public Color GetFlashColor() => ActiveThemeSuit.lineFlashColor;

    /// <summary>Of the ray of an arrow that was never blocked.</summary>
    public Color GetHintLineColor() => ActiveThemeSuit.hintLineColor;

    public Color GetHintBlockedLineColor() => ActiveThemeSuit.hintBlockedLineColor;

    public Color GetInCircleColor() => ActiveThemeSuit.inCircleColor;

    public Color GetOutCircleColor() => ActiveThemeSuit.outCircleColor;

    public Color[]? GetLineColors() => _customLineColors ?? ActivePalette.lineColors;

    /// <returns>White for an index that has no colour.</returns>
    public Color GetLineColorByIndex(int index) => FindLineColor(index) ?? Color.White;

    public Color? FindLineColor(int index) =>
        GetLineColors() is { } colors && index >= 0 && index < colors.Length ? colors[index] : null;

    /// <summary>The line colours again, unless heads have colours of their own.</summary>
    public Color[]? GetHeadColors()
    {
        var body = GetLineColors();
        if (_customLineColors is not null || !Remote<PerformanceConfig>().segment_head_color)
            return body;
        var heads = ActivePalette.headColors;
        return heads.Length == body?.Length ? heads : body;
    }

    // What debug panels try out lasts until the game ends.

    /// <summary>Shows after <see cref="ApplyBackground"/>.</summary>
    public void SetCustomBackgroundColor(Color color) => (_bgMode, _customBgColor) = (BackgroundMode.CustomColor, color);

    /// <inheritdoc cref="SetCustomBackgroundColor"/>
    public void SetCustomBackgroundImage(string filePath) => (_bgMode, _customBgImagePath) = (BackgroundMode.CustomImage, filePath);

    public void ApplyBackground()
    {
        var background = LevelWorld.Instance.LevelBackground;
        if (_bgMode == BackgroundMode.CustomImage)
            background.ApplyTextureFromPath(_customBgImagePath);
        else
            background.ApplyColor(GetBackgroundColor());
        App.UI.GetUI<InGameView>()?.RefreshGround();
    }

    public void SetCustomDotColor(Color color) => _customDotColor = color;

    public void SetCustomBlockedColor(Color color) => _customBlockedColor = color;

    /// <summary>Changes one line colour; the others stay those of the palette. An index outside the palette changes nothing.</summary>
    public void SetCustomLineColor(int index, Color color)
    {
        var palette = ActivePalette.lineColors;
        if (index < 0 || index >= palette.Length)
            return;
        if (_customLineColors?.Length != palette.Length)
            _customLineColors = [.. palette];
        _customLineColors[index] = color;
    }

    /// <summary>Takes a copy; an empty list changes nothing.</summary>
    public void SetCustomLineColors(Color[]? colors)
    {
        if (colors is not { Length: > 0 })
            return;
        _customLineColors = [.. colors];
    }

    /// <summary>Makes the arrows take another material set.</summary>
    public void ApplyLineMaterial()
    {
        ArrowSegmentView.ClearMovingMaterials();
        if (LevelWorld.HasInstance)
            LevelWorld.Instance.LevelSegments.RefreshSegmentsView();
    }

    public void ResetCustomLineColors() => _customLineColors = null;
}
