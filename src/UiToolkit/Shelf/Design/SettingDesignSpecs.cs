using System.Numerics;

namespace Pelko.UI.Design;

/// <summary>The measures of a settings page, in canvas units.</summary>
/// <param name="StatusBarHeight">0 where the screen has none.</param>
public sealed record SettingPageDesignSpec(float StatusBarHeight, float AppBarHeight, float AppBarBottomSpacer, float AppBarDividerHeight, Vector2 ListItemSize)
{
    /// <param name="size">Of the canvas.</param>
    public static SettingPageDesignSpec From(Vector2 size)
    {
        var screen = DesignSpec.MeasureScreen(size);
        return new SettingPageDesignSpec(
            screen.StatusBarHeight(0),
            screen.MeasureHeight(PelkoDesignSpecValues.AppBarHeight, consistent: true),
            screen.MeasureHeight(40, consistent: true),
            screen.MeasureHeight(22, consistent: true),
            new Vector2(1080, screen.MeasureHeight(PelkoDesignSpecValues.ListItemHeight, consistent: true)));
    }
}

/// <summary>The measures of a row on a settings page, in canvas units.</summary>
/// <param name="LeadingStart">Before the icon. The row's other end has the same measures in reverse.</param>
/// <param name="LeadingEnd">Between icon and title.</param>
public sealed record PelkoListTileDesignSpec(
    float LeadingStart, float LeadingEnd, float LeadingIconSize, float EntranceIconSize, float DividerHeight, float DividerWidth, Vector2 ToggleSize)
{
    /// <inheritdoc cref="SettingPageDesignSpec.From"/>
    public static PelkoListTileDesignSpec From(Vector2 size)
    {
        var screen = DesignSpec.MeasureScreen(size);
        bool isTablet = DeviceUtils.IsTablet();
        return new PelkoListTileDesignSpec(
            screen.MeasureWidth(40),
            screen.MeasureWidth(32),
            screen.MeasureHeight(80, !isTablet),
            screen.MeasureHeight(72, !isTablet),
            screen.MeasureHeight(5, !isTablet),
            screen.MeasureWidth(isTablet ? 1496 : 1040),
            screen.MeasureAspectHeightSize(168, 116, !isTablet));
    }
}
