using Engine;

namespace EngineTests;

public sealed class SoundSourceTests : TestGame
{
    readonly SoundSource source;

    public SoundSourceTests()
    {
        source = new Node().Add<SoundSource>();
        source.clip = SoundClip.Parse("sine 440 hold 0.9 fall 0.1", "a.sound");
    }

    [Fact]
    public void ClipRunsToItsEndWithoutDevice()
    {
        source.Play();
        Assert.True(source.IsPlaying);
        source.muted = true;
        Frames(30);
        Assert.Equal(0.5f, source.Position, 3);
        source.pitch = 2;
        Frames(14);
        Assert.True(source.IsPlaying);
        Frames(2);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void PauseHoldsTheClipAndStopRewindsIt()
    {
        source.Play();
        Frames(30);
        source.Pause();
        Assert.False(source.IsPlaying);
        Frames(30);
        source.Unpause();
        Frames(6);
        Assert.Equal(0.6f, source.Position, 3);
        source.Stop();
        Assert.Equal((false, 0), (source.IsPlaying, source.Position));
    }

    [Fact]
    public void LoopBeginsAnew()
    {
        source.loop = true;
        source.Play();
        Frames(90);
        Assert.True(source.IsPlaying);
        Assert.Equal(0.5f, source.Position, 3);
    }

    [Fact]
    public void SoundStandsStillWhileTheProgramIsSetAside()
    {
        source.Play();
        Frames(30);
        Stage.Pause(true);
        Stage.Pause(false);
        Frames(1, 3600);
        Assert.True(source.IsPlaying);
        Assert.Equal(0.5f, source.Position, 3);
    }

    [Fact]
    public void DestroyedSourceIsSilent()
    {
        source.Play();
        source.Node.Destroy();
        Frames();
        Assert.False(source.IsPlaying);
    }
}
