namespace Pelko.Tests;

public sealed class AnalyticsTests : IDisposable
{
    readonly TestGame _game = new();

    /// <summary>The lines of the log "analytics" without their time.</summary>
    IEnumerable<string> Audit
    {
        get
        {
            using var file = new FileStream(Path.Combine(_game.Folder, "logs", "analytics.log"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            return new StreamReader(file).ReadToEnd().TrimEnd('\n').Split('\n').Select(static line => line[(line.IndexOf(' ') + 1)..]);
        }
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public async Task EventsWaitForTheSdkAndThenLeaveInOrderAsFarAsThereIsRoom()
    {
        using var log = new LogWatch();
        for (int i = 0; i < 201; i++)
            LegacySDKProxy.LogEvent($"early_{i}");
        var started = new TaskCompletionSource<bool>();
        LegacySDKProxy.Initialize(new TestProtocol(), new PelkoRoot([], 0), started.SetResult);
        while (!started.Task.IsCompleted)
            _game.Step();
        Assert.True(await started.Task);
        LegacySDKProxy.LogEvent("late");
        Assert.Equal(
            Enumerable.Range(0, 200).Select(static i => $"early_{i}").Append("late"),
            Audit.Where(static line => line.Contains("_") || line.Contains("late")).Select(static line => line.Split(' ')[2]));
        Assert.Contains(log.Of(""), static line => line.StartsWith("PendingAction Cache reach max limit: 200"));
    }

    [Theory]
    [InlineData(33, "F----Y")]
    [InlineData(7, "FMG---")]
    public void ASetOfPlacesIsSpelled(int value, string letters) => Assert.Equal(letters, new AnalyticsCapabilities(value).FlagStr);

    sealed class TestProtocol : IPelkoSdkProtocol, IAnalyticsDelegate
    {
        public IAccountAuthDelegate AccountAuthDelegate => throw new NotSupportedException("Nobody signs in here");

        public IAdsSpecDelegate? AdsSpecDelegate => null;

        public IAnalyticsDelegate AnalyticsDelegate => this;

        public IReadOnlyList<AnalyticsTransmitter> CustomTransmitters => [];
    }
}
