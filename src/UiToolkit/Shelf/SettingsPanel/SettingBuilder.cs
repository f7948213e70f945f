using Engine;

namespace Pelko.UI;

/// <summary>Describes a panel of settings.</summary>
public sealed class SettingProps
{
    /// <summary>Null for a panel without a title.</summary>
    public AppBarProps? AppBar;
    public List<ItemGroupProps> ItemGroupList = [];

    /// <summary>Null for a panel without a foot.</summary>
    public SettingVersionProps? Version;
}

/// <summary>A panel of settings.</summary>
public sealed class SettingView : SettingPageBase
{
    [At("bar")] public AppBar settingsTitle = null!;
}

/// <summary>Makes panels of settings whose texts are translation keys.</summary>
public static class SettingBuilder
{
    public static SettingView Create(SettingProps props, Node? parent)
    {
        var view = PelkoAssetManager.GetComponent<SettingView>("pelko_setting", parent)!;
        foreach (var group in props.ItemGroupList)
            ItemGroup.Create(group, view.itemContainer);
        view.version.Node.Active = props.Version is not null;
        if (props.Version is { } version)
            view.version.Init(version);
        view.settingsTitle.Node.Active = props.AppBar is not null;
        if (props.AppBar is { } bar)
            view.settingsTitle.Init(bar);
        else
            view.scrollRect.Node.Rect!.OffsetMax = default;
        return view;
    }
}
