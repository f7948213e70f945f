using Engine;

namespace TQ;

/// <summary>Tells the player, in place of the game, why it can't go on and what to do. It needs no package.</summary>
public sealed class MessagePage : Component
{
    public Button close = null!;

    /// <summary>Shows the page. Does nothing when it is shown already.</summary>
    public static void Show()
    {
        if (Scene.FindComponent<MessagePage>() is null)
            Packages.LoadResource<Template>("MessagePage").Instantiate();
    }

    /// <summary>
    /// Waits for work without which the game can't go on. When it fails, the log gets the cause. The game begins anew without the
    /// updates that came for it; where there are none, the player gets the page.
    /// </summary>
    public static async Task Guard(Task work)
    {
        try
        {
            await work;
        }
        catch (AssetException failure)
        {
            LogKit.E(failure.Message);
            GoBack();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            LogKit.Exception(failure);
            GoBack();
        }
    }

    static void GoBack()
    {
        if (App.Res.RefuseUpdates())
            Host.Restart();
        else
            Show();
    }

    protected override void OnStart() => close.AddListener(Host.Quit);
}
