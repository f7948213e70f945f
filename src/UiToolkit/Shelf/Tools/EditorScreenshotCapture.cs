/*
 * Renders the active camera with the smallest depth at a requested size and writes the picture as
 * a JPEG into a folder below the persistent one. Both capture methods end in
 * TakeScreenshotWithResolution, which checks the size, hides the listed canvases, calls Save and
 * shows them again. The size for the parameterless capture is read on waking and changes only
 * through UpdateGameViewResolution.
 */
using System.Globalization;
using Engine;

namespace Pelko.UI;

/// <summary>For developers: saves what the game's lowest camera sees as JPEG files, in any size, without the interface.</summary>
public sealed class EditorScreenshotCapture : Component
{
    /// <summary>Among the player's files.</summary>
    public string screenshotFolderName = "Screenshots";
    public string fileNamePrefix = "Screenshot_";

    /// <summary>From 0 to 100.</summary>
    public int jpgQuality = 90;
    public bool hideUIWhenCapturing = true;

    /// <summary>What is hidden.</summary>
    public List<Canvas> uiCanvases = [];

    (int Width, int Height) _resolution;

    /// <summary>Hears the file's path.</summary>
    public event Action<string>? OnScreenshotTaken;

    public string? LastScreenshotPath { get; private set; }

    string Folder => Path.Combine(Folders.Current.Persistent, screenshotFolderName);

    /// <summary>In the remembered size.</summary>
    public void TakeGameViewScreenshot() => TakeScreenshotWithResolution(_resolution.Width, _resolution.Height);

    /// <summary>What goes wrong is told in the log.</summary>
    public void TakeScreenshotWithResolution(int width, int height)
    {
        if (width <= 0 || height <= 0)
        {
            Log.E("无效的分辨率设置!");
            return;
        }
        // ToArray fixes the selection before anything is hidden. A lazy query would run again at
        // the end, find these canvases disabled and leave them hidden. Canvases that were already
        // off are not in it, so they stay off.
        var hidden = uiCanvases.Where(canvas => hideUIWhenCapturing && canvas.IsAlive() && canvas.Enabled).ToArray();
        Show(hidden, false);
        try
        {
            Save(width, height);
        }
        catch (Exception fault)
        {
            Log.E($"截图保存失败: {fault.Message}");
        }
        finally
        {
            // Also reached when Save throws or returns early without a camera.
            Show(hidden, true);
        }
    }

    /// <summary>Remembers the screen's size.</summary>
    public void UpdateGameViewResolution() => _resolution = (Screen.Width, Screen.Height);

    public (int Width, int Height) GetGameViewResolution() => _resolution;

    public void OpenScreenshotFolder() => Host.OpenFolder(Directory.CreateDirectory(Folder).FullName).Forget();

    protected override void OnWake() => UpdateGameViewResolution();

    static void Show(Canvas[] canvases, bool visible)
    {
        foreach (var canvas in canvases)
            canvas.Enabled = visible;
    }

    void Save(int width, int height)
    {
        if (Scene.Roots.SelectMany(static root => root.GetAll<Camera>(withInactive: false)).Where(static camera => camera.IsActive).MinBy(static camera => camera.depth) is not { } camera)
        {
            Log.E("找不到主摄像机!");
            return;
        }
        // The invariant culture keeps the digits and calendar of the name the same whatever the
        // player's language.
        var time = RealClock.UtcNow.ToLocalTime().ToString("yyyyMMdd_HHmmss", CultureInfo.InvariantCulture);
        var file = Path.Combine(Directory.CreateDirectory(Folder).FullName, $"{fileNamePrefix}{width}x{height}_{time}.jpg");
        using var picture = camera.Render(width, height);
        File.WriteAllBytes(file, picture.ToJpeg(jpgQuality, camera.Background));
        // Set only once the file is written, so a failed capture keeps the previous path and
        // raises no event.
        LastScreenshotPath = file;
        Log.I($"截图已保存: {file}");
        Isolated.Raise(OnScreenshotTaken, file);
    }
}
