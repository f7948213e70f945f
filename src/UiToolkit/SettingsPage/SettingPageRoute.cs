using Engine;

namespace Pelko.UI;

/// <summary>Where the player is led, with all that the page there has to know.</summary>
public abstract record RouteSettings(string RouteName)
{
    /// <summary>What the route carries, by the names of its members.</summary>
    public abstract IReadOnlyDictionary<string, object?> RouteParams { get; }
}

/// <summary>Describes a <see cref="SettingPage"/>.</summary>
/// <param name="CloseHandler">Null to have the page close itself.</param>
/// <param name="CustomCheatHandler">Runs after eleven quick taps on the version.</param>
/// <param name="CustomPolicyHandler">Null to open the address in the app's details, as for the terms.</param>
/// <param name="AppVersion">Null for the program's own.</param>
public sealed record SettingPageRoute(
    SettingAppBarSpec AppBarSpec, IReadOnlyList<SettingItem> PageItems, Node? Container = null, Action? CloseHandler = null,
    Action? CustomCheatHandler = null, Action? CustomPolicyHandler = null, Action? CustomTermsHandler = null, string? AppVersion = "")
    : RouteSettings(SettingPage.RouteName)
{
    public override IReadOnlyDictionary<string, object?> RouteParams => new Dictionary<string, object?>
    {
        [nameof(AppBarSpec)] = AppBarSpec,
        [nameof(PageItems)] = PageItems,
        [nameof(Container)] = Container,
        [nameof(CustomCheatHandler)] = CustomCheatHandler,
        [nameof(CustomPolicyHandler)] = CustomPolicyHandler,
        [nameof(CustomTermsHandler)] = CustomTermsHandler,
        [nameof(CloseHandler)] = CloseHandler,
        [nameof(AppVersion)] = AppVersion,
    };
}
