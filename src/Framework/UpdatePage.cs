using Engine;

namespace TQ;

/// <summary>Tells the player that an update did not arrive, and asks how to go on. It needs no package.</summary>
public sealed class UpdatePage : Component
{
    public Button retry = null!, play = null!, close = null!;

    /// <summary>Shows the page until the player has chosen.</summary>
    /// <param name="canPlay">Whether there is something to play without the update.</param>
    /// <returns>True to try again, false to play.</returns>
    public static async Task<bool> AsksAgain(bool canPlay)
    {
        var page = Packages.LoadResource<Template>("UpdatePage").Instantiate().Get<UpdatePage>()!;
        var choice = new TaskCompletionSource<bool>();
        page.retry.AddListener(() => choice.TrySetResult(true));
        page.play.AddListener(() => choice.TrySetResult(false));
        page.play.Node.Active = canPlay;
        page.close.Node.Active = !canPlay;
        bool isAgain = await choice.Task;
        page.Node.Destroy();
        return isAgain;
    }
}
