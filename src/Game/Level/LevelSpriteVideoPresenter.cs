using System.Numerics;
using Engine;
using TQ;

namespace QXGame;

/// <summary>Shows videos in place of trapped cats, to try out how other figures would look.</summary>
public static class LevelSpriteVideoPresenter
{
    /// <param name="name">A file in the player's folder, or a whole path or address.</param>
    /// <param name="scale">1 is as high as the cat's own figure.</param>
    /// <returns>Whether there is such a file; if not, the log says so and the cat stays.</returns>
    public static bool Present(LevelSprite? cat, string? name, float scale, bool loop)
    {
        if (!cat.IsAlive())
            return false;
        if (string.IsNullOrWhiteSpace(name))
        {
            EngineLog.Warning("[LevelSpriteVideoPresenter] video file name is empty.");
            return false;
        }
        if (!name.Contains("://") && !File.Exists(VideoAddressPlayer.Resolve(name)))
        {
            EngineLog.Warning($"[LevelSpriteVideoPresenter] video file not found: {name}");
            return false;
        }
        var player = FindPlayer(cat) ?? Packages.LoadResource<Template>("Debug/VideoSprite").Instantiate(cat.Node).Get<VideoAddressPlayer>()!;
        player.Node.LocalScale = new Vector2(scale);
        PlayAsync(cat, player, name, loop).Forget();
        return true;
    }

    /// <summary>Whether a video is shown already; the cat stays until then.</summary>
    public static bool IsPresented(LevelSprite cat) => FindPlayer(cat) is { videoPlayer.PictureAspect: > 0 };

    /// <summary>Brings the cat itself back.</summary>
    public static void Release(LevelSprite cat)
    {
        FindPlayer(cat)?.Node.Destroy();
        cat.SetRenderVisible(true);
    }

    public static void ReleaseAll()
    {
        foreach (var cat in LevelWorld.Instance.LevelSprites.Sprites)
            Release(cat);
    }

    public static void UpdateScaleAll(float scale)
    {
        foreach (var cat in LevelWorld.Instance.LevelSprites.Sprites)
        {
            if (FindPlayer(cat) is { } player)
                player.Node.LocalScale = new Vector2(scale);
        }
    }

    static VideoAddressPlayer? FindPlayer(LevelSprite cat) => cat.Node.GetAll<VideoAddressPlayer>().FirstOrDefault();

    static async Task PlayAsync(LevelSprite cat, VideoAddressPlayer player, string name, bool loop)
    {
        if (await player.Play(name, loop))
            cat.SetRenderVisible(false);
        else
            Release(cat);
    }
}
