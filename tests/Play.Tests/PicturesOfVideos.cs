using Engine;
using QXGame;
using SkiaSharp;

namespace Play.Tests;

/// <summary>Videos in place of cats.</summary>
static partial class Pictures
{
    static void CatVideo(Player player)
    {
        player.GoToLevel(15);
        VideoFile.Write(Path.Combine(player.Folder, "ball.webp"), 240, 360, 24, 1 / 24.0, DrawBall);
        var cat = LevelWorld.Instance.LevelSprites.Sprites.Single();
        LevelSpriteVideoPresenter.Present(cat, "ball.webp", 1, true);
        player.Until(() => cat.Node.GetAll<VideoPlayer>()[0].IsPlaying, "the video plays");
        player.Wait(0.3);
    }

    /// <summary>A ball that hops on its shadow.</summary>
    static void DrawBall(SKCanvas canvas, int frame)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(0, 0, 0, 90) };
        float part = frame / 24f, height = 4 * part * (1 - part);
        canvas.DrawOval(120, 330, 90 - 40 * height, 16, paint);
        paint.Color = new SKColor(0xF4, 0xBB, 0x49);
        canvas.DrawOval(120, 250 - 160 * height, 80, 80 - 14 * MathF.Max(0, 1 - 5 * height), paint);
    }
}
