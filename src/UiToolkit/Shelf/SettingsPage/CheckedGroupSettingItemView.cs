using Engine;

namespace Pelko.UI;

/// <summary>Choices in a tile. What a tap changes is the host's affair; <see cref="UpdateCheckedState"/> then shows it.</summary>
public sealed class CheckedGroupSettingItemView : GroupSettingItemView
{
    readonly List<(object? Value, CheckedSettingItemView View)> _items = [];
    bool _useDivider;

    protected override bool HasDividers => _useDivider;

    /// <param name="useDivider">Draws lines between the choices.</param>
    public void Initialize(bool useDivider)
    {
        _useDivider = useDivider;
        UpdateLayout();
    }

    public void AddItem<T>(CheckedItem<T> item)
    {
        var view = PelkoAssetManager.GetComponent<CheckedSettingItemView>("setting/checked_setting_item", ItemLayout)!;
        view.Initialize(item);
        _items.Add((item.Value, view));
        UpdateLayout();
    }

    public void UpdateCheckedState(object? selectedValue)
    {
        foreach (var (value, view) in _items)
            view.checkToggle.IsOn = Equals(value, selectedValue);
    }
}

/// <summary>One choice of a <see cref="CheckedGroupSettingItemView"/>.</summary>
public sealed class CheckedSettingItemView : SettingRow
{
    [At("line/trailing")] public Toggle checkToggle = null!;

    public void Initialize<T>(CheckedItem<T> item)
    {
        Show(item.Title, item.Summary, item.Leading, item.Description);
        button.OnClick = () => item.OnTap?.Invoke(item.Value).Forget();
    }
}
