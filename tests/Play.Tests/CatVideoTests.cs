using Engine;
using QXGame;
using SkiaSharp;

namespace Play.Tests;

public sealed class CatVideoTests : IDisposable
{
    readonly Player _player = new();
    readonly LevelSprite _cat;

    public CatVideoTests()
    {
        _player.GoToLevel(15);
        _cat = LevelWorld.Instance.LevelSprites.Sprites.Single();
    }

    public void Dispose() => _player.Dispose();

    [Fact]
    public void VideoStandsInForACatUntilItIsReleased()
    {
        VideoFile.Write(Path.Combine(_player.Folder, "new cat.webp"), 30, 60, 2, 0.1, static (canvas, frame) => canvas.Clear(frame == 0 ? SKColors.Red : SKColors.Blue));
        Assert.True(LevelSpriteVideoPresenter.Present(_cat, "new cat.webp", 2, true));
        var video = _cat.Node.GetAll<VideoPlayer>().Single();
        _player.Until(() => video.IsPlaying, "the video plays");
        LevelSpriteVideoPresenter.UpdateScaleAll(1.5f);
        GameEvent.LoseLivesInGame.Raise();
        Assert.Equal((false, 4.5f), (_cat.skeletonAnimation.Enabled, video.Node.WorldScale.Y / _cat.Node.WorldScale.Y));

        LevelSpriteVideoPresenter.ReleaseAll();
        Assert.Equal((true, false), (_cat.skeletonAnimation.Enabled, video.IsAlive()));
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("nowhere.webp", false)]
    [InlineData("no video.webp", true)]
    public void CatStaysWhereNothingCanBePlayed(string name, bool isFound)
    {
        File.WriteAllText(Path.Combine(_player.Folder, "no video.webp"), "a letter");
        Assert.Equal(isFound, LevelSpriteVideoPresenter.Present(_cat, name, 1, true));
        _player.Until(() => _cat.Node.GetAll<VideoPlayer>().Count == 0, "the video is given up");
        Assert.True(_cat.skeletonAnimation.Enabled);
    }
}
