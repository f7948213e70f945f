using System.Numerics;
using Engine;

namespace TQ;

/// <summary>Plays the video at an address: an animated WebP or GIF among the player's files, anywhere on the disk, or in the web.</summary>
public sealed class VideoAddressPlayer : Component
{
    /// <summary>Also shows the picture, on its own node.</summary>
    public VideoPlayer videoPlayer = null!;

    /// <summary>Has the player's node take on the video's proportions: with its height kept, else its width.</summary>
    public bool autoFitByVideoAspect = true;
    public bool keepCurrentHeight = true;

    /// <summary>Without it the first frame stands until somebody starts the player.</summary>
    public bool playOnPrepare = true;

    /// <summary>Looks for "cat.gif" among the player's files, not where the program was started.</summary>
    public bool usePersistentDataPathForRelativeAddress = true;

    /// <summary>What <see cref="Test"/> plays.</summary>
    [Optional] public string testVideoName = "";

    /// <summary>Where the last video was looked for; "" before the first.</summary>
    public string CurrentAddress { get; private set; } = "";

    public bool IsPlaying => videoPlayer.IsPlaying;

    /// <summary>A relative address among the player's files; any other stays as it is.</summary>
    public static string Resolve(string address) =>
        address.Contains("://") ? address : Path.Combine(Folders.Current.Persistent, address);

    /// <summary>Ends the video before it and plays this one as soon as it can.</summary>
    /// <returns>Whether it can be played; if not, the log says why.</returns>
    /// <exception cref="OperationCanceledException">It was stopped before its first frame.</exception>
    public async Task<bool> Play(string? address, bool loop)
    {
        if (string.IsNullOrWhiteSpace(address))
        {
            EngineLog.Warning("VideoAddressPlayer: video address is empty.");
            return false;
        }
        videoPlayer.Enabled = true;
        CurrentAddress = usePersistentDataPathForRelativeAddress ? Resolve(address) : address;
        try
        {
            await videoPlayer.Prepare(CurrentAddress);
        }
        catch (AssetException fault)
        {
            EngineLog.Warning($"VideoAddressPlayer failed to load video '{CurrentAddress}': {fault.Message}");
            return false;
        }
        if (autoFitByVideoAspect)
            Fit(videoPlayer.PictureAspect, 1);
        if (playOnPrepare)
            videoPlayer.Play(loop);
        return true;
    }

    public void Stop() => videoPlayer.Stop();

    public void Test() => Play(testVideoName, true).Forget();

    /// <summary>Sets the node's scale for a picture of this size; one without any changes nothing.</summary>
    public void Fit(float width, float height)
    {
        if (width <= 0 || height <= 0)
            return;
        var scale = videoPlayer.Node.LocalScale;
        float aspect = width / height;
        videoPlayer.Node.LocalScale = keepCurrentHeight ? new Vector2(aspect * scale.Y, scale.Y) : new Vector2(scale.X, scale.X / aspect);
    }

    protected override void OnDisable() => Stop();
}
