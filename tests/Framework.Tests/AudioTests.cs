using Engine;
using TQ;

namespace Framework.Tests;

public class AudioTests : TestApp
{
    const string Clip = "Assets/QXGame/Bundles/Sounds/second";

    readonly List<string> _told = [];

    public AudioTests()
    {
        Asset("QXGame/Bundles/Sounds/second.txt", "loop 1\nsine 440 fall 0.1");
        StartGame();
    }

    static List<SoundSource> Sources => Scene.Find("[Audio]")!.GetAll<SoundSource>();

    [Fact]
    public void AFullChannelGivesUpTheSoundThatIsFurthest()
    {
        float[] places = [0.9f, 0.4f, 0.9f, 0.1f, 0.2f];
        for (int i = 0; i < places.Length; i++)
        {
            Assert.Equal(i, Play(SoundType.Voice));
            Sources[1 + i].Position = places[i];
        }
        Assert.Equal(0, Play(SoundType.Voice));
        Assert.Equal([0, 0], [Play(SoundType.BGM), Play(SoundType.BGM)]);
        Assert.Equal(["强制停止播放器：5", "强制停止播放器：1"], Logged);
        Frames(70);
        Assert.Equal(6, _told.Count);
    }

    [Fact]
    public void ASoundTellsOnceWhenItHasEndedByItself()
    {
        App.Audio.PlaySound(Clip, SoundType.UI, onComplete: _ =>
        {
            _told.Add("first");
            Assert.Equal(0, Play(SoundType.Voice));
        });
        int stopped = Play(SoundType.UI);
        App.Audio.StopSound(stopped, SoundType.UI);
        int paused = Play(SoundType.Scene);
        App.Audio.PauseSound(paused, SoundType.Scene);
        Frames(62);
        Assert.Equal(["first"], _told);
        App.Audio.ResumeSound(paused, SoundType.Scene);
        Frames(62);
        Assert.Equal(["first", "Voice", "Scene"], _told);
        Assert.Equal(0, Play(SoundType.UI));
    }

    [Fact]
    public void ACallbackMayPlayOnWithTheSamePlayer()
    {
        App.Audio.PlaySound(Clip, SoundType.BGM, onComplete: _ => Play(SoundType.BGM));
        Frames(70);
        Assert.Equal("强制停止播放器：1", Assert.Single(Logged));
        Assert.True(Sources[0].IsPlaying);
        Frames(62);
        Assert.Equal(["BGM"], _told);
    }

    [Fact]
    public void VolumeAndMuteReachWhatPlaysAndTheNextRun()
    {
        Play(SoundType.BGM);
        App.Audio.BGMVolume = 0.5f;
        App.Audio.BGMMute = true;
        Assert.Equal((0.5f, true), (Sources[0].volume, Sources[0].muted));
        Restart();
        StartGame();
        Assert.Equal((0.5f, true, 1f), (App.Audio.BGMVolume, App.Audio.BGMMute, App.Audio.UIVolume));
    }

    [Fact]
    public void AMissingSoundOrPlayerIsToldInTheLog()
    {
        Assert.Equal(0, App.Audio.PlaySound("no/sound", SoundType.UI));
        App.Audio.StopSound(5, SoundType.BGM);
        App.Audio.PauseSound(-1, SoundType.UI);
        Assert.Equal(["加载音效失败：no/sound", "不存在该channel：5", "该音频不处于活动状态：-1"], Logged[1..]);
        Frames(2);
        Assert.Equal(0, Play(SoundType.UI));
    }

    int Play(SoundType type) => App.Audio.PlaySound(Clip, type, onComplete: _ => _told.Add($"{type}"));
}
