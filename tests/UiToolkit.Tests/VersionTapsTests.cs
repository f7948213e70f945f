using Pelko.UI;

namespace UiToolkit.Tests;

public class VersionTapsTests
{
    /// <param name="pauseBefore">The tap before which the player waits for 5 seconds.</param>
    [Theory]
    [InlineData(0, 12)]
    [InlineData(6, 17)]
    public void TwelveQuickTapsOnAFreshPageCountAndAPauseBeginsAnew(int pauseBefore, int expected)
    {
        var taps = new VersionTaps();
        taps.Reset();
        var now = new DateTime(2025, 3, 14);
        int tap = 1;
        while (!taps.Add(now += TimeSpan.FromSeconds(tap == pauseBefore ? 5 : 0.1)))
            tap++;
        Assert.Equal(expected, tap);
    }
}
