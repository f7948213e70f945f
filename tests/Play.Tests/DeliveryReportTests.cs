using Engine;
using Pelko;
using QXGame;

namespace Play.Tests;

public class DeliveryReportTests
{
    const string Level = "main/level/1.json", AboutLevel = $"file_path={Level} track=main file_kind=level";

    [Fact]
    public void ReportsComeOneAFrameAndAFailureHoldsUpNoOther()
    {
        using var player = new Player();
        player.WaitForBoard();
        long before = Clock.Frame;
        List<(long Frame, string Name, string Facts)> reports = [];
        Report.Receiver = (name, facts) =>
        {
            reports.Add((Clock.Frame - before, name, string.Join(' ', facts.Select(static fact => $"{fact.Key}={fact.Value}"))));
            if (name == LevelDeliveryTelemetryContract.DataCorruptEvent)
                throw new InvalidOperationException("no room");
        };
        var failed = new DeliveryDiagnostic(DeliveryDiagnosticKind.Download, Level)
        {
            FailReason = "http_error",
            HttpCode = 404,
            Host = "HTTP://CDN.Example.COM./x",
            ElapsedMs = 5,
        };
        var corrupt = new DeliveryDiagnostic(DeliveryDiagnosticKind.Corrupt, Level) { CorruptSource = "remote", CorruptReason = "validate_threw", Detail = "why" };
        Tell(failed, failed, corrupt, failed with { Success = true, CacheWriteFailed = true, CacheWriteStage = "move", CacheWriteReason = "disk" });
        GameEvent.LevelDrainEnd.Raise(new DrainEndInfo("a", "partial", 3, 2, 1, 2.5f));
        player.Step(10);
        Assert.Equal(
            [
                (1, "level_delivery_fetch_failed", $"{AboutLevel} fail_reason=http_error elapsed_ms=5 http_status=404 cdn_host=cdn.example.com"),
                (2, "level_delivery_data_corrupt", $"{AboutLevel} origin=cdn corrupt_reason=validate_threw byte_count=0"),
                (3, "level_delivery_cache_write_failed", $"{AboutLevel} cache_write_stage=move cache_write_reason=disk byte_count=0"),
                (4, "level_delivery_drain_end", "track=main sequence_id=a result=partial remote_count=3 downloaded_count=2 failed_count=1 elapsed_ms=2500"),
            ],
            reports);
        Assert.Contains(Log.DumpRecords(), static line => line.Message.EndsWith("level_delivery_data_corrupt, no room"));

        reports.Clear();
        for (int i = 0; i < 24; i++)
            Tell(new DeliveryDiagnostic(DeliveryDiagnosticKind.Configuration) { ConfigField = $"{i / 2}" });
        player.Step(24);
        Assert.Equal(10, reports.Count);
    }

    [Fact]
    public void ManyFailuresLeaveRoomForTheFirstOfEachKind()
    {
        var quota = new LevelDeliveryFileDetailQuota();
        Assert.Equal(7, Enumerable.Range(0, 20).Count(i => quota.TryAcquire($"{i}", Level)));
        Assert.False(quota.TryAcquire("other", "elsewhere/level/1.json"));
        Assert.True(quota.TryAcquire("other", "daily/seq/a.json"));
        Assert.False(quota.TryAcquire("another", "daily/seq/b.json"));
        Assert.Equal((8, 6), (quota.TrackedKeyCount, quota.SharedCount));
    }

    [Theory]
    [InlineData("main/level/12.json", "main", "level")]
    [InlineData("daily/seq/a.json", "daily", "sequence")]
    [InlineData("daily/levels/a.json", "daily", "unknown")]
    [InlineData("main//level", "main", "unknown")]
    [InlineData("/main/level/12.json", "unknown", "unknown")]
    [InlineData("main\\level/12.json", "unknown", "unknown")]
    public void APathTellsWhatAFileIs(string path, string track, string kind) => Assert.Equal(
        (track, kind), (LevelDeliveryTelemetryContract.ClassifyTrack(path), LevelDeliveryTelemetryContract.ClassifyFileKind(path)));

    [Fact]
    public void LongTextsAreCutBetweenCharacters()
    {
        string text = new('a', 99);
        Assert.Equal(text + "b", LevelDeliveryTelemetryContract.TruncateStringParameter(text + "bc"));
        Assert.Equal(text, LevelDeliveryTelemetryContract.TruncateStringParameter(text + "😀"));
    }

    static void Tell(params DeliveryDiagnostic[] told) => Array.ForEach(told, LevelDeliveryAnalytics.Instance.OnDiagnostic);
}
