using Engine;

namespace Pelko;

/// <summary>The SDK as the game asks it about itself.</summary>
public static class PelkoSdk
{
    static readonly Static<AppDetails> _details = new();
    static readonly Static<IPelkoSdkProtocol> _protocol = new();
    static readonly Static<PelkoRoot> _root = new();
    static readonly Static<SdkStart> _start = new();

    /// <summary>The app's own, unless others are put in their place for this game.</summary>
    public static AppDetails Details
    {
        get => _details.GetOrMake(static () => MazeTumultAppSpec.Instance.AppDetails);
        set => _details.Value = value;
    }

    public static Deployment Deployment => MazeTumultAppSpec.Instance.Deployment;

    public static AdsProfile AdsProfile => MazeTumultAppSpec.Instance.AdsProfile;

    public static AppsFlyerConfig Attribution => MazeTumultAppSpec.Instance.Attribution;

    /// <exception cref="InvalidOperationException">The SDK has not been started.</exception>
    public static IPelkoSdkProtocol Protocol => _protocol.Value ?? throw NotStarted();

    /// <inheritdoc cref="Protocol"/>
    public static PelkoRoot PelkoRoot => _root.Value ?? throw NotStarted();

    /// <summary>0 before the SDK is started.</summary>
    public static long ElapsedSinceSdkInitInMillis => _start.Value?.Milliseconds ?? 0;

    /// <summary>Opens the log files, once. From then on a crash is reported there.</summary>
    public static void OpenLog()
    {
        Log.Init(
            MazeTumultAppSpec.Instance.AppName, Deployment.LogFileSizeLimit, Deployment.LogFileCount, Deployment.PersistentLogLevel, Deployment.RuntimeLogLevel);
        _ = CrashReport.Instance;
    }

    /// <summary>Starts all services in the order of <see cref="LaunchSteps"/>. Ends after 10 s at the latest, whatever they do.</summary>
    public static Task Initialize(IPelkoSdkProtocol protocol, PelkoRoot root)
    {
        (_protocol.Value, _root.Value) = (protocol, root);
        return (_start.Value = new SdkStart(root)).Run();
    }

    /// <summary>Tells a failure to the log and to the game's <see cref="IPelkoSdkProtocol.CrashMonitor"/>. May be called from any thread, also before the start.</summary>
    public static void CrashCaptured(CrashRecord record)
    {
        Log.Write(record.Level, record.Message, record.Tag, record.Exception);
        try
        {
            _protocol.Value?.CrashMonitor?.Invoke(record);
        }
        catch (Exception failure)
        {
            Log.W("PelkoSdk.RecordCrash failed", nameof(PelkoSdk), failure);
        }
    }

    static InvalidOperationException NotStarted() => new("The SDK has not been started");
}
