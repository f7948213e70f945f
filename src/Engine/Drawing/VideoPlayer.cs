using System.Drawing;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Plays an animated WebP or GIF in game time, on a square of one unit around the node that the node's scale stretches. Frames
/// are decoded one ahead, and skipped when that takes too long.
/// </summary>
public sealed class VideoPlayer : Renderer
{
    CancellationTokenSource? _opening;
    VideoFrames? _video;
    Texture? _shown;
    Task<Texture>? _next;
    double _start, _due;
    bool _loops;

    /// <summary>Width by height; 0 while nothing is shown.</summary>
    public float PictureAspect => _shown is null ? 0 : (float)_shown.Width / _shown.Height;

    public bool IsPlaying { get; private set; }

    public override RectangleF Bounds => _shown is null ? default : new RectangleF(-0.5f, -0.5f, 1, 1);

    /// <summary>Whether a file is there and can be played.</summary>
    public static bool CanPlay(string file)
    {
        using var codec = File.Exists(file) ? SKCodec.Create(file) : null;
        return codec is { FrameCount: > 1 };
    }

    /// <summary>Ends what was played before, and shows the first frame.</summary>
    /// <inheritdoc cref="VideoFrames.Open"/>
    /// <exception cref="OperationCanceledException">It was stopped meanwhile.</exception>
    public async Task Prepare(string address)
    {
        Stop();
        var opening = (_opening = new CancellationTokenSource()).Token;
        try
        {
            var video = await VideoFrames.Open(address);
            var first = await video.Read(0);
            if (!opening.IsCancellationRequested)
            {
                _video = video;
                Show(first);
                return;
            }
            video.Dispose();
        }
        catch (AssetException) when (opening.IsCancellationRequested)
        {
            // Nobody waits for it any more.
        }
        throw new OperationCanceledException(opening);
    }

    /// <summary>Plays what is prepared, from its begin. Without looping the last frame stays.</summary>
    public void Play(bool loops)
    {
        if (_video is null)
            return;
        _loops = loops;
        _start = Clock.Now;
        IsPlaying = true;
        ReadAhead();
    }

    /// <summary>Forgets the video and shows nothing.</summary>
    public void Stop()
    {
        _opening?.Cancel();
        _video?.Dispose();
        (_video, _next, IsPlaying) = (null, null, false);
        Show(null);
    }

    protected internal override void OnUpdate()
    {
        if (!IsPlaying || Clock.Now < _due || _next is { IsCompleted: false })
            return;
        if (_next is null)
        {
            IsPlaying = false;
            return;
        }
        Show(_next.Result);
        ReadAhead();
    }

    protected internal override void OnDestroy() => Stop();

    protected internal override void Draw(in DrawState state)
    {
        state.Canvas.Scale(1, -1);
        _shown?.Paint(state.Canvas, new SKRect(-0.5f, -0.5f, 0.5f, 0.5f), Shade);
    }

    void ReadAhead()
    {
        (int frame, double begin) = _video!.After(Clock.Now - _start);
        _due = _start + begin;
        _next = _loops || begin < _video.Length ? _video.Read(frame) : null;
    }

    void Show(Texture? picture)
    {
        _shown?.Dispose();
        _shown = picture;
        Changed();
    }
}
