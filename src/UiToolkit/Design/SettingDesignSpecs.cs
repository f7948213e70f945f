/*
 * Works out the measures of a settings page and of its rows from fixed design numbers and the size
 * of the canvas. Both From methods look in a dictionary keyed by that size and only on a miss
 * build a spec, through DesignSpec.MeasureScreen. The finished specs can't be changed, so all
 * callers with the same size share one. Rows come in a phone and a tablet kind, which differ only
 * in what they pass to the base constructor.
 */
using System.Numerics;
using Engine;

namespace Pelko.UI.Design;

/// <summary>The measures of a settings page, in canvas units.</summary>
/// <param name="StatusBarHeight">0 where the screen has none.</param>
public sealed record SettingPageDesignSpec(float StatusBarHeight, float AppBarHeight, float AppBarBottomSpacer, float AppBarDividerHeight, Vector2 ListItemSize)
{
    static readonly Static<Dictionary<Vector2, SettingPageDesignSpec>> _known = new();

    /// <summary>The page's measures on a canvas of this size, worked out once.</summary>
    public static SettingPageDesignSpec From(Vector2 size)
    {
        var known = _known.GetOrMake(static () => []);
        // Sizes must match exactly; a canvas that differs by a fraction gets an entry of its own.
        return known.TryGetValue(size, out var spec) ? spec : known[size] = Create(size);
    }

    /// <summary>
    /// Measures anew at each call and leaves the dictionary alone; From is the way to a shared
    /// spec.
    /// </summary>
    public static SettingPageDesignSpec Create(Vector2 size)
    {
        var screen = DesignSpec.MeasureScreen(size);
        // The row's width stays 1080 on every canvas; only its height is measured.
        return new SettingPageDesignSpec(
            screen.StatusBarHeight(0),
            screen.MeasureHeight(172, consistent: true),
            screen.MeasureVertical(40, consistent: true),
            screen.MeasureHeight(22, consistent: true),
            new Vector2(1080, screen.MeasureHeight(200, consistent: true)));
    }
}

/// <summary>The measures of a row on a settings page, in canvas units.</summary>
public abstract class PelkoListTileDesignSpec
{
    static readonly Static<Dictionary<Vector2, PelkoListTileDesignSpec>> _known = new();

    private protected PelkoListTileDesignSpec(Vector2 size, float dividerWidth, bool consistent)
    {
        var screen = DesignSpec.MeasureScreen(size);
        // One measure serves three places, so the divider starts where the leading part does.
        LeadingStart = TrailingEnd = DividerStart = screen.MeasureHorizontal(40);
        LeadingEnd = TrailingStart = screen.MeasureHorizontal(32);
        LeadingIconSize = screen.MeasureHeight(80, consistent);
        EntranceIconSize = screen.MeasureHeight(72, consistent);
        DividerHeight = screen.MeasureHeight(5, consistent);
        DividerWidth = screen.MeasureWidth(dividerWidth);
        ToggleSize = screen.MeasureAspectHeightSize(168, 116, consistent);
    }

    public float LeadingStart { get; }

    public float LeadingEnd { get; }

    public float TrailingStart { get; }

    public float TrailingEnd { get; }

    public Vector2 ToggleSize { get; }

    public float LeadingIconSize { get; }

    public float EntranceIconSize { get; }

    public float DividerHeight { get; }

    public float DividerStart { get; }

    public float DividerWidth { get; }

    /// <summary>Always 0.</summary>
    public float VersionSpearHeight => 0;

    /// <summary>A row's measures on a canvas of this size, worked out once.</summary>
    public static PelkoListTileDesignSpec From(Vector2 size)
    {
        var known = _known.GetOrMake(static () => []);
        // The device is asked only on a miss, so the kind that is chosen first for a size stays
        // with it.
        if (!known.TryGetValue(size, out var spec))
            known[size] = spec = DeviceUtils.IsTablet() ? new PelkoListTilePadDesignSpec(size) : new PelkoListTilePhoneDesignSpec(size);
        return spec;
    }
}

/// <summary>
/// In design units the divider runs from 40 to 40 + 1040 = 1080, the width of the page's list item.
/// </summary>
public sealed class PelkoListTilePhoneDesignSpec(Vector2 size) : PelkoListTileDesignSpec(size, dividerWidth: 1040, consistent: true);

public sealed class PelkoListTilePadDesignSpec(Vector2 size) : PelkoListTileDesignSpec(size, dividerWidth: 1496, consistent: false);
