using Engine;

namespace TQ;

/// <summary>
/// Brings a package to the content network's newest version, then goes on to <see cref="ProcedureGame"/>. It is entered with the package's
/// name. When the update fails, the player may try again, or play with what came last if there is something.
/// </summary>
public sealed class ProcedureHotUpdate : FsmState<App>
{
    protected internal override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        MessagePage.Guard(Update($"{args[0]}")).Forget();
    }

    static async Task Update(string packageName)
    {
        var former = App.Res.TryGetPackage(packageName)?.Entries ?? [];
        while (true)
        {
            var update = new HotUpdate(packageName);
            Utility.Operation.StartOperation(update);
            await update.End;
            if (update.Status == EOperationStatus.Succeed || !await UpdatePage.AsksAgain(App.Res.TryGetPackage(packageName) is { Entries.Count: > 0 }))
                break;
        }
        if (App.Res.TryGetPackage(packageName) is { } package && package.Entries != former)
            await ReadViews(package, former);
        App.ChangeProcedure<ProcedureGame>();
    }

    /// <summary>What came may lack a view, or have been made for a newer program. Better it shows now than when a player needs the view.</summary>
    /// <exception cref="AssetException">One that was there is gone, or this program can't read one.</exception>
    static async Task ReadViews(Package package, IEnumerable<AssetEntry> former)
    {
        foreach (var view in former.Concat(package.Entries).Where(static entry => entry.Path.Contains("/UI/")))
            await package.LoadAsync<Template>(view.Address);
    }

    /// <summary>Takes its time, and tells what it does as errors, so that any log shows it.</summary>
    sealed class HotUpdate(string packageName) : PackageDownloadOperation(packageName, "")
    {
        /// <summary>Gets past caches on the way.</summary>
        protected override string VersionQuery => $"time={Utility.Time.Timestamp}";

        protected override void Log(string text) => LogKit.E(text);

        protected override Task Pause() => Clock.Wait(1);
    }
}
