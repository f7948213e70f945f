using Engine;
using Engine.Tests;
using TQ;

namespace Framework.Tests;

public class UtilityTests : TestGame
{
    readonly List<string> _calls = [];

    [Fact]
    public void TimersRunOnGameTime()
    {
        using var cancel = new CancellationTokenSource();
        Utility.Timer.SetTimeout(1500, Tell("timeout"));
        Utility.Timer.SetInterval(1000, Tell("three"), Tell("three over"), loopTimes: 3);
        Utility.Timer.SetInterval(1000, Tell("once"), Tell("once over"), loopTimes: 0);
        Utility.Timer.SetIntervalTime(1000, Tell("time"), 2500, Tell("time over"));
        Utility.Timer.SetInterval(1000, Tell("cancelled"), Tell("never"), cancel.Token);
        Clock.Scale = 0;
        Frames(20, 0.1);
        Assert.Empty(_calls);

        Clock.Scale = 1;
        Frames(11, 0.1);
        cancel.Cancel();
        Frames(40, 0.1);

        Assert.Equal(
            ["1 three", "1 once", "1 once over", "1 time", "1 cancelled", "1.5 timeout", "2 three", "2 time", "3 three", "3 three over", "3 time", "3 time over"],
            _calls);
    }

    [Fact]
    public void AFrameDelayCountsFrames()
    {
        Utility.Timer.DelayFrame(3, Tell("now"));
        Frames(2);
        Assert.Empty(_calls);
        Frames();
        Assert.Single(_calls);
    }

    [Fact]
    public void AFailingCallbackEndsItsTimerAndIsLogged()
    {
        Utility.Timer.SetInterval(10, () => throw new InvalidOperationException("broken callback"));
        Frames(10, 0.1);
        Assert.Contains("broken callback", Assert.Single(Logged));
    }

    [Theory]
    [InlineData(3725, "1小时2分钟5秒")]
    [InlineData(0, "")]
    [InlineData(86400, "1天")]
    [InlineData(90061, "1天1小时1分钟1秒")]
    public void DurationsLeaveOutWhatIsZero(int seconds, string text) => Assert.Equal(text, Utility.Time.ToString(seconds));

    [Fact]
    public void TheLongTimeStampGoesOnAfterTheShortOneEnds()
    {
        var after2038 = new DateTimeOffset(2040, 1, 1, 0, 0, 0, TimeSpan.Zero);
        Restart(Stage.Settings with { Start = after2038 });
        Assert.Equal(after2038.ToUnixTimeSeconds(), Utility.Time.Timestamp);
        Assert.Equal(int.MaxValue, Utility.Time.GetTimestamp());
        Assert.Equal(after2038.DateTime, Utility.Time.GetDateTime(Utility.Time.Timestamp));
    }

    [Fact]
    public void FilesThatFailGiveNothingAndAreLogged()
    {
        string file = Path.Combine(Home, "new", "folder", "text");
        Assert.Null(Utility.Files.ReadBytesByFile(file));
        Assert.Empty(Logged);
        Utility.Files.WriteStringByFile(file, "ä");
        Assert.Equal("ä", Utility.Files.ReadStringByFile(file));
        Assert.Equal([0xC3, 0xA4], Utility.Files.ReadBytesByFile(file));
        Utility.Files.WriteStringByFile(Path.Combine(Home, "new"), "a folder is here");
        Assert.StartsWith("File Write Fail! ", Assert.Single(Logged));
    }

    [Fact]
    public void DamagedJsonGivesNothingAndIsLogged()
    {
        Assert.Null(Utility.Json.Deserialize<BuiltinInfo>("{"));
        Assert.StartsWith("Json Deserialize Error : ", Assert.Single(Logged));
        Assert.Equal("{\"key\":\"k\",\"value\":\"v\"}", Utility.Json.Serialize(new BuiltinInfo { key = "k", value = "v" }));
    }

    Action Tell(string what) => () => _calls.Add($"{Math.Round(Clock.Now, 1)} {what}");
}
