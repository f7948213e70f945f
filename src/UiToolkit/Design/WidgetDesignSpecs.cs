using Engine;

namespace Pelko.UI.Design;

/// <summary>What a widget is drawn with. What is left out stays as the template has it.</summary>
public record BaseDesignSpec(string AssetPath, int? Width = null, int? Height = null, Color? Color = null);

/// <summary>For widgets in a row; margins that are left out are the usual ones.</summary>
public sealed record HorizontalGroupDesignSpec : BaseDesignSpec
{
    public HorizontalGroupDesignSpec(string assetPath, int? width = null, int? height = null, Color? color = null, int? leftMargin = null, int? rightMargin = null)
        : base(assetPath, width, height, color)
    {
        var usual = PelkoDesignSpecValues.Get();
        (LeftMargin, RightMargin) = (leftMargin ?? usual.LeftMargin, rightMargin ?? usual.RightMargin);
    }

    public int LeftMargin { get; }

    public int RightMargin { get; }
}

/// <summary>The usual sizes of pages, in the design's units.</summary>
public abstract class PelkoDesignSpecValues
{
    public abstract int AppBarHeight { get; }

    public abstract int ListItemHeight { get; }

    public abstract int LeftMargin { get; }

    public abstract int RightMargin { get; }

    public static PelkoDesignSpecValues Get() => new PelkoPhoneDesignSpecValues();
}

public sealed class PelkoPhoneDesignSpecValues : PelkoDesignSpecValues
{
    public override int AppBarHeight => 172;

    public override int ListItemHeight => 200;

    public override int LeftMargin => 25;

    public override int RightMargin => 25;
}

/// <summary>Icons that the toolkit brings.</summary>
public static class PelkoDefaultAssetPath
{
    public const string IconSwitchOn = "pelko_icon/switch_on";
    public const string IconSwitchOff = "pelko_icon/switch_off";
    public const string IconCloseRed = "pelko_icon/close_red";
}
