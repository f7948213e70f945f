namespace Engine.Tests;

public class ScoreTests
{
    [Theory]
    [InlineData("sine A4 hold 1", 440)]
    [InlineData("sine C#5 hold 1", 554)]
    [InlineData("triangle 220 hold 1", 220)]
    [InlineData("saw 300>600@0.001 hold 1", 600)]
    public void VoiceHasThePitchThatIsWritten(string score, int pitch)
    {
        var samples = SoundClip.Parse(score, "a.sound").Samples;
        int rises = 0;
        for (int i = 1; i < 48000; i++)
            rises += samples[i - 1] < 0 && samples[i] >= 0 ? 1 : 0;
        Assert.InRange(rises, pitch - 2, pitch + 2);
    }

    [Fact]
    public void ToneFallsBySixtyDecibelsAndEnds()
    {
        var clip = SoundClip.Parse("sine 1000 level 0.5 hold 0.1 fall 0.2", "a.sound");
        Assert.Equal(0.3f, clip.Length, 3);
        Assert.Equal(0.5f, Loudest(clip, 0.05f), 2);
        Assert.Equal(0.5f / 31.6f, Loudest(clip, 0.2f), 2);
        Assert.InRange(Loudest(clip, 0.295f), 0, 0.001f);
    }

    [Fact]
    public void NotesFollowEachOtherAndNothingIsTooLoud()
    {
        var clip = SoundClip.Parse("# three\n\nsine A4 A5 A6 every 0.5 level 3 fall 0.2\nsine 100 at 0.5 level 0.1 fall 0.1", "a.sound");
        Assert.Equal(1.2f, clip.Length, 3);
        Assert.InRange(clip.Samples.Max(), 0.69f, 0.708f);
        Assert.Equal(0, Loudest(clip, 0.4f));
        Assert.True(Loudest(clip, 1) > 0.5f);
    }

    [Fact]
    public void LoopCarriesItsEndOverToItsBegin()
    {
        var clip = SoundClip.Parse("loop 1\nsine 500 at 0.9 hold 0.2 fall 0.1", "a.sound");
        Assert.Equal(1, clip.Length);
        Assert.True(Loudest(clip, 0.05f) > 0.5f);
        Assert.Equal(0, Loudest(clip, 0.5f));
    }

    [Theory]
    [InlineData("", "a.sound: expected at least one voice")]
    [InlineData("# knock\nsin 200", "a.sound(2): expected one of sine, ")]
    [InlineData("sine level 2", "a.sound(1): expected a pitch")]
    [InlineData("sine H4", "a.sound(1): expected a number, found 'H4'")]
    [InlineData("sine 0", "a.sound(1): expected a number above 0")]
    [InlineData("sine 300>200", "a.sound(1): expected a pitch such as")]
    [InlineData("sine 200 loud 2", "a.sound(1): expected at, every, ")]
    [InlineData("sine 200 level", "a.sound(1): expected a value after 'level', found the line's end")]
    [InlineData("noise 200 band 5", "a.sound(1): expected a band")]
    [InlineData("loop x", "a.sound(1): expected a number")]
    [InlineData("sine 200 at 99999", "a.sound(1): expected a sound of at most 600 s")]
    public void MistakeIsNamedWithFileAndLine(string score, string message) =>
        Assert.StartsWith(message, Assert.Throws<AssetException>(() => SoundClip.Parse(score, "a.sound")).Message);

    static float Loudest(SoundClip clip, float time) => clip.Samples.Skip((int)(time * 48000)).Take(200).Max(MathF.Abs);
}
