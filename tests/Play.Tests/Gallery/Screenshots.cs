using Engine;
using Pelko.UI;

namespace Play.Tests;

static partial class Gallery
{
    /// <summary>Takes one of the board below the page and shows it.</summary>
    static void Screenshots(Node page)
    {
        var camera = page.Add<EditorScreenshotCapture>();
        var button = PelkoAssetManager.GetComponent<PelkoButton>("ui/button", page)!;
        button.rectFrame.AnchoredPosition = new(0, -700);
        button.Init(new PelkoButtonProps { actionKey = "common/start" });
        button.Refresh();
        button.OnClick += () => camera.TakeScreenshotWithResolution(800, 1200);
        var picture = new Node("picture", page);
        picture.Add<Rect>().SetSize(800, 1200);
        var image = picture.Add<RawImage>();
        camera.OnScreenshotTaken += file => image.Texture = Texture.Load(file).Result;
        button.OnClick!();
    }
}
