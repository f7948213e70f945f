using System.Diagnostics;
using Engine;

namespace Pelko;

/// <summary>The SDK's way up. Whatever its services do, it ends, and the log names who was to blame.</summary>
sealed class SdkStart(PelkoRoot root)
{
    /// <summary>The start-up's two parts as the log names them. No method has these names, nor those of most steps.</summary>
    public const string Sync = "PelkoSdk.DispatchInitializeSync", Async = "PelkoSdk.DispatchInitializeAsync";

    /// <summary>In seconds, for all together that the game waits for.</summary>
    const double Patience = 10;

    readonly double _begin = RealClock.Now;
    readonly Stopwatch _watch = Stopwatch.StartNew();

    /// <summary>Since the start began, also within a long frame.</summary>
    public long Milliseconds => _watch.ElapsedMilliseconds;

    double Seconds => RealClock.Now - _begin;

    public async Task Run()
    {
        var spec = MazeTumultAppSpec.Instance;
        Log.D($"PelkoSdk: Initialize {Environment.CurrentManagedThreadId}");
        Log.D($"PelkoSdk AppSpec - AppName: {spec.AppName}, Flavor: main Creating PelkoSdk instance");
        PelkoSdk.OpenLog();
        OpenStorage();
        if (PelkoSdk.Protocol.MigrationDelegate is { } migrate)
            await Finishes(new("PelkoSdk: Migration", migrate), Patience);
        if (await Finishes(new("PelkoSdk: Refreshing PelkoSettings", BasicSettings.Instance.Refresh), Patience))
            Log.D("PelkoSdk: PelkoSettings refreshed");
        Log.D("PelkoSdk: PelkoSdk instance created");
        Log.D("PelkoSdk: Calling DispatchInitializeSync");
        await AwaitServices();
        Log.D("PelkoSdk: DispatchInitializeSync completed");
        LifecycleManager.Instance.Init();
        Log.D("PelkoSdk: Calling DispatchInitializeAsync");
        StartServices();
        Log.D("PelkoSdk: DispatchInitializeAsync called");
    }

    static void OpenStorage()
    {
        Log.D("PelkoSdk: Initializing database");
        Task.Run(NetworkUtils.Prepare).Forget();
        SdkStorage.Open();
        Log.D("PelkoSdk: Database initialized");
        Log.D("PelkoSdk: AppProperty initialized");
    }

    async Task AwaitServices()
    {
        Log.D($"{Sync}: Starting {Environment.CurrentManagedThreadId}");
        foreach (var step in LaunchSteps.Current.Awaited)
        {
            Log.D($"{Sync}: Calling {step.Name}");
            if (await Finishes(step, Patience))
                Log.D($"{Sync}: {step.Name} completed");
        }
        Log.D($"{Sync}: Calling _pelkoRoot.DispatchSyncInitialize");
        foreach (var package in root.InStartOrder())
            await Finishes(new($"package {package.Name}", package.Initialize), Patience);
        Log.D($"{Sync}: _pelkoRoot.DispatchSyncInitialize completed");
        Log.D($"{Sync}: Completed successfully");
    }

    void StartServices()
    {
        Log.D($"{Async}: Starting");
        foreach (var step in LaunchSteps.Current.Started)
        {
            Log.D($"{step.Phase ?? Async}: Calling {step.Name}");
            Finishes(step, Seconds + Patience).Forget();
        }
        Log.D($"{Async}: Calling _pelkoRoot.DispatchAsyncInitialize");
        foreach (var package in root.InStartOrder())
            Finishes(new($"package {package.Name}", package.InitializeAsync), Seconds + Patience).Forget();
    }

    /// <summary>Whether the step has ended well before the start was so many seconds old. One that has not goes on by itself.</summary>
    async Task<bool> Finishes(LaunchStep step, double end)
    {
        var running = Succeeds(step);
        await Clock.Until(() => running.IsCompleted || Seconds >= end);
        if (running.IsCompleted)
            return await running;
        Log.W($"{step.Name} is not ready after {end:F0} s, the game goes on without it", nameof(PelkoSdk));
        return false;
    }

    static async Task<bool> Succeeds(LaunchStep step)
    {
        try
        {
            await step.Run();
            return true;
        }
        catch (Exception failure)
        {
            Log.E($"{step.Name} failed, the game goes on without it", nameof(PelkoSdk), failure);
            return false;
        }
    }
}
