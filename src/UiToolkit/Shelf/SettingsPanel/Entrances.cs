namespace Pelko.UI;

/// <summary>Which row an entry of an <see cref="ItemGroup"/> becomes.</summary>
public enum EntranceType
{
    /// <summary>It isn't shown.</summary>
    None = 0,
    Normal = 2,
    Switch = 3,
}

public sealed class SwitchSettingData
{
    public bool IsEnable { get; set; }
}

/// <summary>An entry of an <see cref="ItemGroup"/>. Its texts are translation keys, its colours those of the theme.</summary>
public abstract class EntrancePropsBase
{
    public EntranceType Type;

    /// <summary>Path of an icon.</summary>
    public string Leading = "";
    public string Title = "";
    public string Summary = "";
    public Action? OnClick;
}

public sealed class NormalEntranceProps : EntrancePropsBase;

public sealed class SwitchEntranceProps : EntrancePropsBase
{
    public SettingData<SwitchSettingData>? Data;
}

/// <summary>Leads somewhere.</summary>
public sealed class NormalEntrance : EntranceSettingItemView
{
    public void Init(NormalEntranceProps props) => Initialize(new EntranceSetting(
        PelkoApp.GetText(props.Title) ?? "", props.Leading, "icons/right", summary: PelkoApp.GetText(props.Summary), onTap: props.OnClick));
}

/// <summary>A tap turns the switch, keeps its data, and then does what the entry wants.</summary>
public sealed class SwitchEntrance : SwitchSettingItemView
{
    public void Init(SwitchEntranceProps props)
    {
        Show(PelkoApp.GetText(props.Title), PelkoApp.GetText(props.Summary), props.Leading);
        switchToggle.IsOn = props.Data?.Get()?.IsEnable == true;
        button.OnClick = () =>
        {
            if (props.Data?.Get() is { } state)
            {
                switchToggle.IsOn = state.IsEnable = !state.IsEnable;
                props.Data.Set(state);
            }
            props.OnClick?.Invoke();
        };
    }
}
