using Engine;
using Pelko;
using Pelko.UI;

namespace Play.Tests;

static partial class Gallery
{
    const string Story = """
        The thread that you sewed with yesterday has run out, and the shop round the corner is closed on Sundays.

        Nothing is lost: all your boards, coins and kittens are where you left them. As soon as there is new thread, the arrows fly again, and everybody who waited gets a hint for free.
        """;

    static void Alert(Node page) => Ask(page, new AlertDialogBuilder(), new AlertDialogProps
    {
        titleProps = new() { textContentKey = "restart/title" },
        summaryProps = new() { textContentKey = "progress/restored" },
        positiveProps = new() { actionKey = "restart/restart" },
        negativeProps = new() { actionKey = "main_page/daily_challenge" },
    }).Forget();

    static void LongAlert(Node page) => Ask(page, new AlertDialogBuilder(), new AlertDialogProps
    {
        titleProps = new() { textContentKey = "A title that needs a second line" },
        summaryProps = new() { textContentKey = Story },
        positiveProps = new() { actionKey = "common/continue" },
    }).Forget();

    static void StandardDialog(Node page) => Ask(page, new StandardDialogBuilder(), new StandardDialogProps
    {
        titleProps = new() { textContentKey = "hint/title" },
        subTitleProps = new() { textContentKey = "common/not_enough_coins" },
        summaryProps = new() { textContentKey = "achievements/Helping_Hand_text" },
        primaryProps = new() { leadingPath = "icons/video", actionKey = "revive/video" },
        secondaryProps = new() { actionKey = "common/continue" },
    }).Forget();

    static void ShortDialog(Node page) => Ask(page, new StandardDialogBuilder(), new StandardDialogProps
    {
        titleProps = new() { textContentKey = "network/no_connect" },
        summaryProps = new() { textContentKey = "ads/failed_to_load" },
        primaryProps = new() { actionKey = "common/continue" },
    }).Forget();

    static void RatingPopup(Node page) => Ask(page, new RatingBuilder(), new PelkoRatingProps
    {
        step1Title = new() { textContentKey = "rate/title" },
        step2BadTitle = new() { textContentKey = "rate/advice_sorry_title" },
        step2BadSummary = new() { textContentKey = "rate/advice_sorry_desc" },
        step2GoodTitle = new() { textContentKey = "rate/thank_title" },
        step2GoodSummary = new() { textContentKey = "rate/advice_thank_desc" },
        thankYouTitle = new() { textContentKey = "rate/thank_title" },
        thankYouSummary = new() { textContentKey = "praise/keep_going" },
        inputHint = "rate/write_here",
        submitButtonText = new() { actionKey = "rate/send" },
        thankYouButtonText = new() { actionKey = "common/continue" },
    }).Forget();

    static void RatingPopupV1(Node page) => new RatingController().Show(
        new RatingSpec { Container = page, IsRTL = PelkoUIRoot.Instance.IsRtl }, (star, comment) => Tell(page, $"{star} {comment}"));

    /// <summary>Writes what was answered on the page, in place of the popup.</summary>
    static async Task Ask<TBuilder, TView, TProps, TResult>(Node page, PopupBuilder<TBuilder, TView, TProps, TResult> builder, TProps props)
        where TBuilder : PopupBuilder<TBuilder, TView, TProps, TResult> where TView : PopupBase where TProps : PopupProps
    {
        await builder.SetParent(page).SetProps(props).Build();
        var answer = await builder.ShowAsync();
        builder.Close();
        Tell(page, answer is RatingResult rating ? $"{rating.star} {rating.msg}" : $"{answer}");
    }

    /// <summary>A popup that is still there covers it.</summary>
    static void Tell(Node page, string answer)
    {
        var told = Template.Parse("""<Node name="answer"> <Rect size="900 400"/> <Text size="68" weight="Black"/> <ThemeText themeSo="Themes/InkText"/> </Node>""", "gallery").Instantiate(page);
        told.SiblingIndex = 0;
        told.Get<Text>()!.Value = answer;
    }
}
