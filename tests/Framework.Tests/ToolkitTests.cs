/*
 * Checks the video player that takes an address and the slider that picks a multiplier by its
 * place. The video tests write a small file, play it and look at the node's scale, or play
 * something impossible and read the log. The slider test first asks for multipliers directly, then
 * lets the slider run and gathers what it reports.
 */
using System.Numerics;
using Engine;
using Engine.Tests;
using SkiaSharp;
using TQ;

namespace Framework.Tests;

public class ToolkitTests : TestGame
{
    [Theory]
    [InlineData(true, 32f / 9, 2)]
    [InlineData(false, 1, 0.5625f)]
    public void VideoGivesItsProportionsToItsNode(bool keepHeight, float width, float height)
    {
        var player = MakePlayer();
        player.keepCurrentHeight = keepHeight;
        player.videoPlayer.Node.LocalScale = new Vector2(1, 2);
        Directory.CreateDirectory(Folders.Current.Persistent);
        // The bare file name played below is looked up in the persistent folder, so the video is
        // written there.
        VideoFile.Write(Path.Combine(Folders.Current.Persistent, "wide.webp"), 192, 108, 2, 0.1, static (canvas, frame) => canvas.Clear(frame == 0 ? SKColors.Red : SKColors.Blue));
        Assert.True(Wait(player.Play("wide.webp", loop: true)));
        Assert.Equal((new Vector2(width, height), true), (player.videoPlayer.Node.LocalScale, player.IsPlaying));
    }

    [Theory]
    [InlineData("", "VideoAddressPlayer: video address is empty.")]
    [InlineData("/nowhere/cat.gif", "VideoAddressPlayer failed to load video '/nowhere/cat.gif': ")]
    [InlineData("nothing://cat.gif", "VideoAddressPlayer failed to load video 'nothing://cat.gif': ")]
    public void WhatCannotBePlayedIsLogged(string address, string expected)
    {
        Assert.False(Wait(MakePlayer().Play(address, loop: true)));
        // Just the beginning is compared, because the text after the colon depends on the cause.
        // Play gives false instead of throwing and logs once.
        Assert.StartsWith(expected, Assert.Single(Logged));
    }

    [Fact]
    public void SliderRunsToAndFroAndItsPlaceDecides()
    {
        var slider = new Node("slider").Add<MultiplierSlider>();
        slider.slider = slider.Node.Add<Slider>();
        slider.slideValues =
        [
            new SlideValue { multiplier = 2, maxExclude = 0.5f },
            new SlideValue { multiplier = 5, minInclude = 0.5f, maxExclude = 0.75f },
        ];
        // A range includes its lower end and excludes its upper one, so 0.5 gives 5. Places
        // outside both ranges, 0.75 and 1, give 1.
        Assert.Equal([2, 5, 1, 1], [slider.GetMultiplier(0), slider.GetMultiplier(0.5f), slider.GetMultiplier(0.75f), slider.GetMultiplier(1)]);

        List<int> seen = [];
        slider.Play(seen.Add);
        Frames(120);
        // Repeated values are folded into one. 120 frames take the slider to the far end and back,
        // so the multipliers appear in reverse on the way home.
        Assert.Equal([2, 5, 1, 5, 2], seen.Where((value, i) => i == 0 || value != seen[i - 1]));
        slider.Enabled = false;
        seen.Clear();
        // While disabled the slider must not report anything, even though Play was never ended.
        Frames(10);
        Assert.Empty(seen);
    }

    static VideoAddressPlayer MakePlayer()
    {
        var node = new Node("video");
        var player = node.Add<VideoAddressPlayer>();
        // The video player sits on the same node and must be assigned before Play.
        player.videoPlayer = node.Add<VideoPlayer>();
        return player;
    }
}
