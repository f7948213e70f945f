using System.Numerics;
using SkiaSharp;

namespace Engine.Tests;

public sealed class VideoTests : DrawingTest, IDisposable
{
    static readonly SKColor[] _colors = [SKColors.Red, SKColors.Lime, SKColors.Blue];

    readonly string _file = Path.GetTempFileName();
    readonly VideoPlayer _player;

    public VideoTests()
    {
        _player = new Node("video").Add<VideoPlayer>();
        _player.Node.LocalScale = new Vector2(4);
        VideoFile.Write(_file, 8, 4, 3, 1, (canvas, frame) => canvas.Clear(_colors[frame]));
    }

    [Fact]
    public void FramesComeInTheirTimeOverAndOver()
    {
        Open(_file);
        Assert.Equal(("#FF0000", 2), (See(60), _player.PictureAspect));
        _player.Play(loops: true);
        Assert.Equal(["#FF0000", "#00FF00", "#0000FF", "#FF0000", "#00FF00"], [See(30), See(60), See(60), See(60), See(60)]);

        _player.Play(loops: false);
        Assert.Equal(("#0000FF", true), (See(170), _player.IsPlaying));
        Assert.Equal(("#0000FF", false), (See(30), _player.IsPlaying));
    }

    [Fact]
    public void OnlyTheLatestWishIsPlayed()
    {
        var (early, late) = (_player.Prepare(_file), _player.Prepare(_file));
        Finish(Task.WhenAny(Task.WhenAll(early, late)));
        Assert.Equal((true, true), (early.IsCanceled, late.IsCompletedSuccessfully));
        _player.Stop();
        Assert.Equal("#000000", See(1));
    }

    [Fact]
    public void WhatDoesNotMoveIsNoVideo()
    {
        File.WriteAllBytes(_file, new SKBitmap(4, 4).Encode(SKEncodedImageFormat.Png, 100).ToArray());
        Assert.Equal("this is no animated WebP or GIF", Assert.Throws<AssetException>(() => Open(_file)).Message);
    }

    void IDisposable.Dispose()
    {
        Dispose();
        File.Delete(_file);
    }

    void Open(string file)
    {
        var opening = _player.Prepare(file);
        Finish(opening);
        opening.GetAwaiter().GetResult();
    }

    void Finish(Task task)
    {
        while (!task.IsCompleted)
            See(1);
    }

    /// <summary>The picture's colour after some frames, slow enough for the other threads.</summary>
    string See(int frames)
    {
        for (int i = 1; i < frames; i++, Thread.Sleep(2))
            Stage.Step(1 / 60.0);
        return ColorAt(1.9f, 0);
    }
}
