using Engine;
using Pelko;
using Pelko.UI;

namespace UiToolkit.Tests;

public class PopupTests : ToolkitGame
{
    const string Dialog = """
        <Node name="dialog">
          <Rect/>
          <StandardDialogView primaryButton="@panel/operation/first" secondaryButton="@panel/secondary"/>
          <Node name="panel">
            <Rect size="900 0"/> <Image/> <ColumnLayout/> <ContentSize horizontal="false"/>
            <Node name="close"> <Rect size="900 3000"/> <Button/> <Node name="icon"> <Rect/> <Image/> </Node> </Node>
            <Node name="title" template="text"/>
            <Node name="before_subtitle"> <Rect/> </Node>
            <Node name="subtitle" template="text"/>
            <Node name="summary" template="text"/>
            <Node name="operation"> <Rect/> <RowLayout/> <DialogOperation primaryButton="@./first"/> <Node name="first" template="button"/> </Node>
            <Node name="before_secondary"> <Rect size="0 20"/> </Node>
            <Node name="secondary" template="button"/>
            <Node name="end"> <Rect/> </Node>
          </Node>
        </Node>
        """;

    readonly Node _canvas;

    public PopupTests()
    {
        Asset("Resources/dialog.xml", Dialog);
        Asset("Resources/button.xml", WidgetTests.Button);
        Asset("Resources/text.xml", WidgetTests.Text);
        Asset("Resources/PelkoTheme.json", """{ "themes": ["Only"], "currentThemeName": "Only" }""");
        Asset("Resources/Only.json", """{ "name": "Only" }""");
        _canvas = Template.Parse("""<Node name="canvas"> <Canvas/> </Node>""", "canvas").Instantiate();
    }

    [Fact]
    public void OnlyTheFirstAnswerAfterTheQuestionCounts()
    {
        var dialog = Build();
        dialog.View!.primaryButton.button.Click();
        var answer = dialog.ShowAsync();
        Assert.False(answer.IsCompleted);
        dialog.View.secondaryButton.button.Click();
        dialog.View.primaryButton.button.Click();
        dialog.Close();
        Assert.Equal(StandardDialogResult.Secondary, Wait(answer));
    }

    [Fact]
    public void AQuestionEndsWithItsDialogAndWithTheNextQuestion()
    {
        var dialog = Build();
        Task<StandardDialogResult> first = dialog.ShowAsync(), second = dialog.ShowAsync(), third = Build().ShowAsync();
        Assert.Equal((true, false), (first.IsCanceled, second.IsCanceled));
        dialog.Close();
        Assert.True(second.IsCanceled);
        _canvas.DestroyNow();
        Assert.True(third.IsCanceled);
    }

    [Fact]
    public void WithoutItsTemplateADialogIsIgnored()
    {
        var dialog = Wait(new StandardDialogBuilder().SetProps(new StandardDialogProps()).Build());
        Assert.Null(dialog.View);
        Assert.Equal(StandardDialogResult.Ignore, Wait(dialog.ShowAsync()));
        Assert.Equal(2, Logged.Count);
    }

    [Fact]
    public void ATooLargeDialogShrinksOnce()
    {
        var view = Build().View!;
        for (int i = 0; i < 3; i++)
            view.Refresh();
        Assert.Equal(Screen.Height - 156 - 128, view.panel.Height * view.panel.Node.LocalScale.Y, 1f);
    }

    [Theory]
    [InlineData("", false, 128)]
    [InlineData("later", true, 104)]
    public void AButtonWithoutACaptionTakesNoRoom(string caption, bool isSeen, float end)
    {
        var view = Build(caption).View!;
        Assert.Equal((isSeen, isSeen, end), (view.secondaryButton.Node.Active, view.secondaryMarginTopGap!.Node.Active, view.endGap!.Height));
    }

    StandardDialogBuilder Build(string second = "later") => Wait(new StandardDialogBuilder().SetParent(_canvas).SetProps(new StandardDialogProps
    {
        path = "dialog",
        primaryProps = new() { actionKey = "now" },
        secondaryProps = new() { actionKey = second },
    }).Build());
}
