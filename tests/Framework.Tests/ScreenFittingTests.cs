/*
 * Checks how the interface and sprites fit the screen, and how a button is wired with its click
 * effect. Tests that depend on a certain screen start the game through StartOn; the others build
 * their nodes in the empty stage. Expected sizes follow from the screen or camera size given in
 * the test.
 */
using System.Drawing;
using System.Numerics;
using Engine;
using TQ;

namespace Framework.Tests;

public class ScreenFittingTests : TestApp
{
    [Theory]
    [InlineData(1080, 1920, 0)]
    [InlineData(1080, 2340, 0)]
    [InlineData(540, 1170, 0)]
    [InlineData(800, 1280, 0)]
    [InlineData(1200, 1920, 0)]
    [InlineData(1536, 2048, 1)]
    public void OnlyClearlyWiderScreensKeepTheHeight(float width, float height, float match) =>
        Assert.Equal(match, new ReferenceResolution().GetMatch(width, height));

    [Fact]
    public void ContentStaysClearOfNotchesAndBars()
    {
        // The safe area begins at 100 and is 2140 high, so 2340 - 100 - 2140 leaves 100 at the
        // other end too.
        StartOn(new ScreenSpec(1080, 2340) { SafeArea = new RectangleF(0, 100, 1080, 2140) });
        App.UI.IsTablet = () => true;
        var root = new Node("root", App.UI.GetUIRoot());
        var rect = root.Add<Rect>();
        (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta) = (new(0, 0), new(1, 1), new(0, 0));
        var target = root.Add<AdaptComp>();
        target.type = AdaptComp.AdaptType.All;
        target.adaptPad = true;

        // No frame passes between this and the checks, so the AdaptComp has its type and adaptPad
        // set beforehand.
        var sizer = root.Add<SafeAreaSizer>();

        Assert.Equal((100, 100), (sizer.GetTopVal(), sizer.GetBottomVal()));
        Assert.Equal(83.16f, sizer.Padding, 0.01f);
        // The padding is taken from both sides of the width, and top and bottom 100 from the
        // height.
        Assert.Equal((1080 - 2 * 83.16f, 2140), (rect.Width, rect.Height), Near);
        Assert.Contains("[SafeAreaSizer] 原始值 TopVal: 100, BottomVal: 100", Lines);
    }

    [Fact]
    public void ASpriteInTheWorldKeepsItsDistanceToTheTop()
    {
        var camera = new Node("camera").Add<Camera>();
        camera.Size = 960;
        var sprite = new Node("sprite").Add<SpriteRenderer>();
        sprite.Size = new(200, 100);
        sprite.Node.LocalScale = new(2, 2);
        sprite.Node.Add<AlignToTop>();
        Frames();
        // The camera sees up to y = 960. The sprite is 100 high at scale 2, so half of it is 100,
        // and another 100 remains between its upper edge and the top.
        Assert.Equal(960 - 100 - 100, sprite.Node.Position.Y, 0.01f);

        var fit = camera.Node.Add<SpriteAdapter>();
        // Fitting twice must give the same scale, so it can't build on the scale left by the first
        // call.
        for (int i = 0; i < 2; i++)
            fit.AdaptSpriteRender(new SpriteInfo { Value = sprite, Model = EFillModel.Full });
        // The view is 2 * 960 = 1920 high and the sprite 100, so it takes a scale of 19.2 to fill
        // it.
        Assert.Equal(19.2f, sprite.Node.LocalScale.Y, 0.001f);
        fit.AdaptSpriteRender(new SpriteInfo { Value = sprite, Model = EFillModel.Show90Percent });
        // At scale 6 the sprite is 1200 wide, and 90 percent of that is 1080.
        Assert.Equal(6, sprite.Node.LocalScale.Y, 0.001f);
    }

    [Fact]
    public void AWiredButtonHasOneListenerAndOneEffect()
    {
        List<string> told = [];
        var button = new Node("button") { LocalScale = new Vector2(2) }.Add<Button>();
        Utility.UIButton.BtnClickPreCallback = (sound, vibration) => told.Add($"{sound} {vibration}");
        Utility.UIButton.AddButtonListener(button, () => told.Add("first"));
        // Adding a listener again replaces the first one together with its effect, even when it
        // comes by the node instead of the button.
        Utility.UIButton.AddButtonListener(button.Node, () => told.Add("second"), Utility.BtnEffectType.ScaleInner, pressScale: 0.05f);
        button.Click();
        Assert.Equal(["NormalClick LightImpact", "second"], told);
        Frames();
        Assert.Null(button.Get<UIButtonClickScaleEffect>());
        // The press scale follows the button's own scale: 0.05 * 2 = 0.1.
        Assert.Equal(0.1f, button.Get<UIButtonClickScaleInnerEffect>()!.GetPressScale());
        Assert.Equal(new Vector2(2), button.Node.LocalScale);
    }

    void StartOn(ScreenSpec screen)
    {
        // The screen belongs to the stage's settings, so the stage is restarted before the game
        // boots on it.
        Restart(Stage.Settings with { Screen = screen });
        StartGame();
    }

    static bool Near((float, float) a, (float, float) b) => MathF.Abs(a.Item1 - b.Item1) < 0.1f && MathF.Abs(a.Item2 - b.Item2) < 0.1f;
}
