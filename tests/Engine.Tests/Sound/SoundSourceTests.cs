namespace Engine.Tests;

public sealed class SoundSourceTests : TestGame
{
    readonly SoundSource _source;

    public SoundSourceTests()
    {
        _source = new Node().Add<SoundSource>();
        _source.clip = SoundClip.Parse("sine 440 hold 0.9 fall 0.1", "a.sound");
    }

    [Fact]
    public void ClipRunsToItsEndWithoutDevice()
    {
        _source.Play();
        Assert.True(_source.IsPlaying);
        _source.muted = true;
        Frames(30);
        Assert.Equal(0.5f, _source.Position, 3);
        _source.pitch = 2;
        Frames(14);
        Assert.True(_source.IsPlaying);
        Frames(2);
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void PauseHoldsTheClipAndStopRewindsIt()
    {
        _source.Play();
        Frames(30);
        _source.Pause();
        Assert.False(_source.IsPlaying);
        Frames(30);
        _source.Unpause();
        Frames(6);
        Assert.Equal(0.6f, _source.Position, 3);
        _source.Stop();
        Assert.Equal((false, 0), (_source.IsPlaying, _source.Position));
    }

    [Fact]
    public void LoopBeginsAnew()
    {
        _source.loop = true;
        _source.Play();
        Frames(90);
        Assert.True(_source.IsPlaying);
        Assert.Equal(0.5f, _source.Position, 3);
    }

    [Fact]
    public void SoundStandsStillWhileTheProgramIsSetAside()
    {
        _source.Play();
        Frames(30);
        Stage.Pause(true);
        Stage.Pause(false);
        Frames(1, 3600);
        Assert.True(_source.IsPlaying);
        Assert.Equal(0.5f, _source.Position, 3);
    }

    [Fact]
    public void DestroyedSourceIsSilent()
    {
        _source.Play();
        _source.Node.Destroy();
        Frames();
        Assert.False(_source.IsPlaying);
    }
}
