using Engine;

namespace Pelko.UI.Design;

/// <summary>What a widget is drawn with. What is left out stays as the template has it.</summary>
public record BaseDesignSpec(string AssetPath, int? Width = null, int? Height = null, Color? Color = null);

/// <summary>For widgets in a row.</summary>
public sealed record HorizontalGroupDesignSpec(
    string AssetPath, int? Width = null, int? Height = null, Color? Color = null,
    int LeftMargin = PelkoDesignSpecValues.LeftMargin, int RightMargin = PelkoDesignSpecValues.RightMargin) : BaseDesignSpec(AssetPath, Width, Height, Color);

/// <summary>The usual sizes of pages, in the design's units.</summary>
public static class PelkoDesignSpecValues
{
    public const int AppBarHeight = 172;
    public const int ListItemHeight = 200;
    public const int LeftMargin = 25;
    public const int RightMargin = 25;
}

/// <summary>Icons that the toolkit brings.</summary>
public static class PelkoDefaultAssetPath
{
    public const string IconSwitchOn = "pelko_icon/switch_on";
    public const string IconSwitchOff = "pelko_icon/switch_off";
    public const string IconCloseRed = "pelko_icon/close_red";
}
