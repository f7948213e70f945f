using Engine;

namespace Pelko.UI;

/// <summary>Describes a panel of settings.</summary>
public sealed class SettingProps
{
    public string StyleCode { get; set; } = "";

    /// <summary>Null for a panel without a title.</summary>
    public AppBarProps? AppBar { get; set; }

    public List<ItemGroupProps> ItemGroupList { get; set; } = [];

    /// <summary>Null for a panel without a foot.</summary>
    public SettingVersionProps? Version { get; set; }
}

/// <summary>A panel of settings; a <see cref="SettingBuilder"/> fills it.</summary>
public sealed class SettingView : SettingPageBase
{
    [At("bar")] public AppBar settingsTitle = null!;

    public void Dispose() => Node.Destroy();
}

/// <summary>Makes panels of settings whose texts are translation keys.</summary>
public sealed class SettingBuilder
{
    SettingProps _props = new();
    Node? _parent;
    SettingView? _settingView;

    public SettingBuilder SetParent(Node? parent)
    {
        _parent = parent;
        return this;
    }

    public SettingBuilder SetProps(SettingProps props)
    {
        _props = props;
        return this;
    }

    public async Task<SettingBuilder> Build()
    {
        var view = _settingView = PelkoAssetManager.Instance.GetComponent<SettingView>("pelko_setting", _parent)!;
        view.styleCode = _props.StyleCode;
        foreach (var group in _props.ItemGroupList)
            ItemGroup.Create(group, view.itemContainer);
        view.version.Node.Active = _props.Version is not null;
        if (_props.Version is { } version)
            view.version.Init(version);
        view.settingsTitle.Node.Active = _props.AppBar is not null;
        if (_props.AppBar is { } bar)
            await view.settingsTitle.Init(bar);
        else
            view.scrollRect.Node.Rect!.OffsetMax = default;
        return this;
    }

    /// <returns>Null before <see cref="Build"/>.</returns>
    public SettingView? GetView() => _settingView;
}
