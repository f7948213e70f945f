using Engine;

namespace Pelko.UI;

/// <summary>Describes a <see cref="SettingPage"/>.</summary>
/// <param name="CloseHandler">Null to have the page close itself.</param>
/// <param name="CustomCheatHandler">Runs after eleven quick taps on the version.</param>
/// <param name="CustomPolicyHandler">Null to open the address in the app's details, as for the terms.</param>
/// <param name="AppVersion">Null for the program's own.</param>
public sealed record SettingPageRoute(
    SettingAppBarSpec AppBarSpec, IReadOnlyList<SettingItem> PageItems, Node? Container = null, Action? CloseHandler = null,
    Action? CustomCheatHandler = null, Action? CustomPolicyHandler = null, Action? CustomTermsHandler = null, string? AppVersion = "");
