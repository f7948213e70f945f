namespace Pelko.UI;

// For the host, which shows choices with a CheckedGroupSettingItemView. A page itself warns of them and leaves them out.

/// <summary>One of several choices.</summary>
/// <param name="OnTap">Gets the choice's value.</param>
public sealed record CheckedItem<T>(
    string Title, T Value, string? Leading = "", string? Summary = "", string? Description = "", Func<T, Task<bool>>? OnTap = null);

/// <summary>Something to tick.</summary>
public sealed class CheckedSetting(
    string title, SettingData<bool> settingData, string? leading = "", string? summary = "", string? description = "", SettingData<bool>? visible = null)
    : InseparableSettingItem(visible)
{
    public string Title = title;
    public string? Leading = leading;
    public string? Summary = summary;
    public string? Description = description;
    public SettingData<bool> SettingData = settingData;
}

/// <summary>Choices of which one counts.</summary>
public sealed class CheckedGroupSetting<T>(List<CheckedItem<T>> items, SettingData<T> settingData, bool useDivider = false, SettingData<bool>? visible = null)
    : InseparableSettingItem(visible)
{
    public bool UseDivider = useDivider;
    public List<CheckedItem<T>> Items = items;
    public SettingData<T> SettingData = settingData;
}

/// <summary>Choices on a page of their own.</summary>
public sealed class CheckedGroupPageSetting<T>(
    List<CheckedItem<T>> items, SettingData<T> settingData, string pageTitle = "", bool useDivider = false, string title = "", string? leading = "",
    string? summary = "", SettingData<bool>? visible = null)
    : EntranceSetting(title, leading, null, null, summary, null, visible)
{
    public string PageTitle = pageTitle;
    public bool UseDivider = useDivider;
    public List<CheckedItem<T>> Items = items;
    public SettingData<T> SettingData = settingData;
}

/// <summary>Which way the screen is held.</summary>
public sealed class OrientationCheckedSetting<T>(
    string title, List<CheckedItem<int>> items, string? leading = "", SettingData<T>? settingData = null, SettingData<bool>? visible = null)
    : InseparableSettingItem(visible)
{
    public string Title = title;
    public List<CheckedItem<int>> Items = items;
    public string? Leading = leading;
    public SettingData<T>? SettingData = settingData;
}
