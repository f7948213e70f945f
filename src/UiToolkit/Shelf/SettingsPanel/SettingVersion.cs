using Engine;

namespace Pelko.UI;

/// <summary>What a <see cref="SettingVersion"/> shows. What is null stays as the template has it.</summary>
public sealed class SettingVersionProps
{
    public string? Version;
    public Color? VersionColor;

    /// <summary>Names the link, as it is.</summary>
    public string? Policy;
    public string PolicyUrl = "";

    /// <inheritdoc cref="Policy"/>
    public string? TermsOfService;
    public string TermsOfServiceUrl = "";
}

/// <summary>The foot of settings: two links, and the program's version.</summary>
public sealed class SettingVersion : PelkoUIBase
{
    [At("version")] public Text _txtVersion = null!;
    [At("version")] public Button _btnCheating = null!;
    [At("links")] public RowLayout links = null!;
    [At("links/privacy")] public Text _txtPrivacy = null!;
    [At("links/privacy")] public Button _btnPrivacy = null!;
    [At("links/line")] public Text _txtCenterLine = null!;
    [At("links/terms")] public Text _txtTerms = null!;
    [At("links/terms")] public Button _btnTerms = null!;

    SettingVersionProps _props = new();

    /// <summary>Null to open the link's address.</summary>
    public Action? OnClickPrivacy { get; set; }

    /// <inheritdoc cref="OnClickPrivacy"/>
    public Action? OnClickTerms { get; set; }

    public Action? OnClickVersion { get; set; }

    public void Init(SettingVersionProps props)
    {
        _props = props;
        _txtVersion.Value = props.Version ?? _txtVersion.Value;
        _txtVersion.Color = props.VersionColor ?? _txtVersion.Color;
        // Only a given text, as it takes the place of the translated one.
        if (props.Policy is not null)
            _txtPrivacy.Value = props.Policy;
        if (props.TermsOfService is not null)
            _txtTerms.Value = props.TermsOfService;
    }

    protected override void OnWake()
    {
        links.reversed = PelkoUIRoot.Instance.IsRtl;
        _btnCheating.AddListener(() => OnClickVersion?.Invoke());
        _btnPrivacy.AddListener(() => Follow(OnClickPrivacy, _props.PolicyUrl));
        _btnTerms.AddListener(() => Follow(OnClickTerms, _props.TermsOfServiceUrl));
        if (PelkoTheme.Instance.Current is not { colorScheme: var look })
            return;
        _txtPrivacy.Color = _txtTerms.Color = look.primaryContentColor;
        _txtCenterLine.Color = _txtVersion.Color = look.secondaryContentColor;
    }

    static void Follow(Action? action, string address)
    {
        if (action is not null)
            action();
        else if (address != "")
            Host.OpenUrl(address).Forget();
    }
}
