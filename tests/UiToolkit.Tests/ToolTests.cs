using Engine;
using Pelko.UI;

namespace UiToolkit.Tests;

public class ToolTests : ToolkitGame
{
    [Fact]
    public void AScreenshotLeavesTheInterfaceOutAndBringsItBack()
    {
        new Node("camera").Add<Camera>().Background = Color.Parse("#204060");
        var canvas = new Node("ui").Add<Canvas>();
        canvas.Node.Add<Image>().Color = Color.Parse("#FF0000");
        var tool = new Node("tool").Add<EditorScreenshotCapture>();
        tool.uiCanvases = [canvas];
        tool.TakeScreenshotWithResolution(0, 100);
        Assert.Null(tool.LastScreenshotPath);

        tool.TakeScreenshotWithResolution(60, 40);
        Assert.EndsWith("Screenshot_60x40_" + RealClock.UtcNow.ToLocalTime().ToString("yyyyMMdd_HHmmss") + ".jpg", tool.LastScreenshotPath);
        using var picture = Wait(Texture.Load(tool.LastScreenshotPath!));
        Assert.Equal((60, 40, true), (picture.Width, picture.Height, canvas.Enabled));
        Assert.InRange(picture[30, 20].R, 0.1f, 0.15f);
    }

    [Fact]
    public void APressLastsHoweverTheGameStands()
    {
        var node = new Node("button") { LocalScale = new(2, 2) };
        var effect = node.Add<ButtonScaleEffect>();
        effect.OnPointerDown(default!);
        Frames(2, seconds: 0.02);
        Assert.Equal(2 - 0.8f * 1.2f, node.LocalScale.X, 0.001f);
        Frames(2, seconds: 0.02);
        Assert.Equal(0.8f, node.LocalScale.X);
        effect.OnPointerExit(default!);
        Frames(3, seconds: 0.02);
        Assert.Equal(2, node.LocalScale.X);
    }

    [Theory]
    [InlineData(0.05, false, 0)]
    [InlineData(0.15, false, 1)]
    [InlineData(0.15, true, 0)]
    public void ARowAnswersPressesThatAreLongEnoughAndStay(double seconds, bool leaves, int taps)
    {
        var row = new Node("row");
        var image = row.Add<Image>();
        var feedback = row.Add<ItemTouchFeedback>();
        int answers = 0;
        (feedback.backgroundImage, feedback.OnClick) = (image, () => answers++);
        var touch = new PointerEvent();
        feedback.OnPointerDown(touch);
        Assert.Equal(feedback.pressedColor, image.Color);
        Frames(seconds: seconds);
        if (leaves)
            feedback.OnPointerExit(touch);
        feedback.OnPointerUp(touch);
        feedback.OnPointerClick(touch);
        Assert.Equal((taps, feedback.normalColor), (answers, image.Color));
    }
}
