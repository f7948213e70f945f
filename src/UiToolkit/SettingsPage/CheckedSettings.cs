namespace Pelko.UI;

// For the host, which shows choices with a CheckedGroupSettingItemView. A page itself knows only the entrance to a page of them.

/// <summary>One of several choices.</summary>
/// <param name="onTap">Gets the choice's value.</param>
public sealed class CheckedItem<T>(
    string title, T value, string? leading = "", string? summary = "", string? description = "", Func<T, Task<bool>>? onTap = null)
{
    public string Title { get; set; } = title;

    public string? Leading { get; set; } = leading;

    public string? Summary { get; set; } = summary;

    public string? Description { get; set; } = description;

    public T Value { get; set; } = value;

    public Func<T, Task<bool>>? OnTap { get; set; } = onTap;
}

/// <summary>Something to tick.</summary>
public sealed class CheckedSetting(
    string title, SettingData<bool> settingData, string? leading = "", string? summary = "", string? description = "", SettingData<bool>? visible = null)
    : InseparableSettingItem(visible)
{
    public string Title { get; set; } = title;

    public string? Leading { get; set; } = leading;

    public string? Summary { get; set; } = summary;

    public string? Description { get; set; } = description;

    public SettingData<bool> SettingData { get; set; } = settingData;
}

/// <summary>Choices of which one counts.</summary>
public sealed class CheckedGroupSetting<T>(List<CheckedItem<T>> items, SettingData<T> settingData, bool useDivider = false, SettingData<bool>? visible = null)
    : InseparableSettingItem(visible)
{
    public bool UseDivider { get; set; } = useDivider;

    public List<CheckedItem<T>> Items { get; set; } = items;

    public SettingData<T> SettingData { get; set; } = settingData;
}

/// <summary>Choices on a page of their own.</summary>
public sealed class CheckedGroupPageSetting<T>(
    List<CheckedItem<T>> items, SettingData<T> settingData, string pageTitle = "", bool useDivider = false, string title = "", string? leading = "",
    string? summary = "", object? overrideSummaryStyle = null, object? overrideTitleStyle = null, SettingData<bool>? visible = null)
    : EntranceSetting(title, leading, null, null, summary, null, overrideSummaryStyle, overrideTitleStyle, visible)
{
    public string PageTitle { get; set; } = pageTitle;

    public bool UseDivider { get; set; } = useDivider;

    public List<CheckedItem<T>> Items { get; set; } = items;

    public SettingData<T> SettingData { get; set; } = settingData;
}

/// <summary>Which way the screen is held.</summary>
public sealed class OrientationCheckedSetting<T>(
    string title, List<CheckedItem<int>> items, string? leading = "", SettingData<T>? settingData = null, SettingData<bool>? visible = null)
    : InseparableSettingItem(visible)
{
    public string Title { get; set; } = title;

    public List<CheckedItem<int>> Items { get; set; } = items;

    public string? Leading { get; set; } = leading;

    public SettingData<T>? SettingData { get; set; } = settingData;
}
