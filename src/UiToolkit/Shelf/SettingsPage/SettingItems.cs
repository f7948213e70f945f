using Engine;

namespace Pelko.UI;

/// <summary>Hears of a change before it is made; false refuses it.</summary>
public delegate bool SettingChanged<in T>(T value);

/// <summary>One entry of a <see cref="SettingPage"/>. Texts are shown as they are, icons are paths of sprites, and what is empty is left out.</summary>
/// <param name="visible">Null for an entry that is always shown.</param>
public abstract class SettingItem(SettingData<bool>? visible)
{
    public SettingData<bool>? Visible = visible;
}

/// <summary>An entry that shares a tile with those before and after it.</summary>
public abstract class InseparableSettingItem(SettingData<bool>? visible = null, bool hasDivider = false) : SettingItem(visible)
{
    /// <summary>Without it widgets and streams have a tile of their own, and on an <see cref="OldSettingPage"/> every entry has.</summary>
    public bool HasDivider = hasDivider;
}

/// <summary>An entry with a tile of its own.</summary>
public abstract class ComposableSettingItem(SettingData<bool>? visible = null) : SettingItem(visible);

/// <summary>Something to switch on and off.</summary>
/// <param name="disabledTitle">Empty for the same title in both states.</param>
public class SwitchSetting(
    string enabledTitle, SettingData<bool> settingData, string? disabledTitle = "", string? enabledSummary = "", string? disabledSummary = "",
    string? leading = "", SettingChanged<bool>? onChanged = null, SettingData<bool>? visible = null) : InseparableSettingItem(visible)
{
    public SettingData<bool> SettingData = settingData;
    public string EnabledTitle = enabledTitle;
    public string? DisabledTitle = disabledTitle;
    public string? Leading = leading;
    public string? EnabledSummary = enabledSummary;

    /// <summary>Null for the same summary in both states.</summary>
    public string? DisabledSummary = disabledSummary;
    public SettingChanged<bool>? OnChanged = onChanged;
}

/// <remarks>This switch and the next two turn values of the SDK that the game doesn't read: it has its own, see its SettingsManager.</remarks>
public sealed class SoundSwitchSetting(
    string enabledTitle, string? disabledTitle = "", string? enabledSummary = "", SettingChanged<bool>? onChanged = null, string? disabledSummary = "",
    string? leading = "", SettingData<bool>? visible = null)
    : SwitchSetting(enabledTitle, BasicSettings.Instance.SoundEffect, disabledTitle, enabledSummary, disabledSummary, leading, onChanged, visible);

public sealed class MusicSwitchSetting(
    string enabledTitle, string? disabledTitle = "", string? enabledSummary = "", SettingChanged<bool>? onChanged = null, string? disabledSummary = "",
    string? leading = "", SettingData<bool>? visible = null)
    : SwitchSetting(enabledTitle, BasicSettings.Instance.Music, disabledTitle, enabledSummary, disabledSummary, leading, onChanged, visible);

public sealed class VibrationSwitchSetting(
    string enabledTitle, string? disabledTitle = "", string? enabledSummary = "", SettingChanged<bool>? onChanged = null, string? disabledSummary = "",
    string? leading = "", SettingData<bool>? visible = null)
    : SwitchSetting(enabledTitle, BasicSettings.Instance.Vibration, disabledTitle, enabledSummary, disabledSummary, leading, onChanged, visible);

/// <summary>Leads somewhere.</summary>
/// <param name="entranceValue">Stands at the row's end, such as the present choice.</param>
public class EntranceSetting(
    string title, string? leading = "", string? trailing = "", string? entranceValue = "", string? summary = "", Action? onTap = null,
    SettingData<bool>? visible = null) : InseparableSettingItem(visible)
{
    public string Title = title;
    public string? Leading = leading;
    public string? Trailing = trailing;
    public string? EntranceValue = entranceValue;
    public string? Summary = summary;
    public Action? OnTap = onTap;
}

/// <summary>Shows what the host has made.</summary>
public sealed class WidgetSetting(Node widget, SettingData<bool>? visible = null, bool hasDivider = false) : InseparableSettingItem(visible, hasDivider)
{
    public Node Widget = widget;
}

/// <summary>Keeps a tile free for what a stream says.</summary>
public abstract class StreamSetting(SettingData<bool>? visible, bool hasDivider) : InseparableSettingItem(visible, hasDivider);

/// <inheritdoc/>
public sealed class StreamSetting<T>(IObservable<T> stream, Func<T?, object> builder, SettingData<bool>? visible = null, bool hasDivider = false)
    : StreamSetting(visible, hasDivider)
{
    public IObservable<T> Stream = stream;
    public Func<T?, object> Builder = builder;

    /// <summary>What stands there before the stream says anything.</summary>
    public object Build() => Builder(default);
}

/// <summary>Shows a rectangle of the host.</summary>
/// <param name="customHeight">Null for the height that the rectangle has now.</param>
/// <param name="onViewReady">Gets the row's rectangle.</param>
/// <param name="showBackground">Gives the row a ground of its own, in a tile's colour.</param>
public sealed class CustomContainerSetting(
    Rect childNode, float? customHeight = null, Action<Rect>? onViewReady = null, SettingData<bool>? visible = null, bool hasDivider = false,
    bool showBackground = false)
    : InseparableSettingItem(visible, hasDivider)
{
    public Rect ChildNode = childNode;
    public float CustomHeight = customHeight ?? childNode.Height;
    public Action<Rect>? OnViewReady = onViewReady;
    public bool ShowBackground = showBackground;
}

/// <summary>Entries in one tile, with a heading over it.</summary>
public sealed class GroupSetting(IEnumerable<InseparableSettingItem> items, string? title = "", SettingData<bool>? visible = null) : ComposableSettingItem(visible)
{
    public string? Title = title;
    public List<InseparableSettingItem> Items = [.. items];

    /// <summary>Puts each run of items that join others into a group without a heading.</summary>
    /// <param name="least">Shorter runs stay as they are.</param>
    internal static List<SettingItem> Join(IEnumerable<SettingItem> items, Predicate<InseparableSettingItem> joins, int least)
    {
        List<SettingItem> all = [];
        List<InseparableSettingItem> run = [];
        foreach (var item in items)
        {
            if (item is InseparableSettingItem row && joins(row))
            {
                run.Add(row);
                continue;
            }
            Flush();
            all.Add(item);
        }
        Flush();
        return all;

        void Flush()
        {
            if (run.Count < least)
                all.AddRange(run);
            else
                all.Add(new GroupSetting(run));
            run.Clear();
        }
    }
}
