using Engine;

namespace Play.Tests;

/// <summary>What the player notices without being asked.</summary>
public class PlayerTests
{
    [Fact]
    public void UnexpectedErrorFailsTheFrameInWhichItComes()
    {
        using var player = new Player();
        player.Expect("on purpose");
        EngineLog.Error("failed on purpose");
        player.Step();
        var other = new Thread(static () => EngineLog.Error("out of paper"));
        other.Start();
        other.Join();
        Assert.Equal("The game logged an error: out of paper", Fails(() => player.Step()));
        player.Step();
    }

    [Theory]
    [InlineData(null, "The game logged an error: too late")]
    [InlineData("the test's own", "the test's own")]
    public void LastErrorFailsTheTestUnlessItFailsAnyway(string? failure, string expected)
    {
        Assert.Equal(expected, Fails(() =>
        {
            using var player = new Player();
            EngineLog.Error("too late");
            if (failure is not null)
                throw new InvalidOperationException(failure);
        }));
    }

    static string Fails(Action play) => Assert.Throws<InvalidOperationException>(play).Message;
}
