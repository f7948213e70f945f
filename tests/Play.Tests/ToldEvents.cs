using System.Text.RegularExpressions;

namespace Play.Tests;

/// <summary>What the game has told about play, as the player's log has it.</summary>
static partial class ToldEvents
{
    /// <summary>All events but those of advertisements, deliveries and install attribution, each as <c>guide_clk result="on" level=3</c>.</summary>
    public static List<string> Told(this Player player)
    {
        var log = OpenFile.ReadText(Path.Combine(player.Folder, "logs", "analytics.log"));
        return [.. Event().Matches(log).Select(static told => told.Groups[1].Value + Fact().Replace(told.Groups[2].Value, " $1="))];
    }

    [GeneratedRegex(@"\[EVENT\] <\S+ (?!\w*ads_|trackAd|level_delivery|af_)(\w+) {(.*)}")]
    private static partial Regex Event();

    [GeneratedRegex(",?\"(\\w+)\":")]
    private static partial Regex Fact();
}
