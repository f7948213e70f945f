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
        while (true)
        {
            var update = new HotUpdate(packageName);
            Utility.Operation.StartOperation(update);
            await update.End;
            if (update.Status == EOperationStatus.Succeed || !await UpdatePage.AsksAgain(App.Res.TryGetPackage(packageName) is { Entries.Count: > 0 }))
                break;
        }
        App.ChangeProcedure<ProcedureGame>();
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
