using Engine;

namespace TQ;

/// <summary>Puts the game's root template into the scene; its components take over from there.</summary>
public sealed class ProcedureGame : FsmState<App>
{
    protected internal override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        MessagePage.Guard(LoadRoot()).Forget();
    }

    static async Task LoadRoot()
    {
        string address = $"Assets/{App.Instance.startUpAppName}/Bundles/Root/Root";
        var template = await App.Res.LoadAssetAsync<Template>(address, nameof(ProcedureGame))
            ?? throw new AssetException($"The game's root template '{address}' can't be loaded");
        template.Instantiate();
        Packages.LoadAhead<Template>("UI").Forget();
    }
}
