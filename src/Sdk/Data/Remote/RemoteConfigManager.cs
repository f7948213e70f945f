using System.Diagnostics.CodeAnalysis;
using System.Reactive.Linq;
using System.Reactive.Subjects;
using System.Text.Json;
using Engine;
using LogLevel = Pelko.SDK.Norvex.Logger.LogLevel;

namespace Pelko;

/// <summary>The one place where tunable values are read: those from afar where there are any, else those that ship with the game. For the main thread.</summary>
public sealed class RemoteConfigManager
{
    const string Tag = "Firebase";

    static readonly TimeSpan _leastGap = TimeSpan.FromHours(1);
    static readonly Static<IRemoteConfigService> _service = new();
    static readonly Static<RemoteConfigManager> _current = new();

    readonly BehaviorSubject<RemoteConfigGetter> _getters = new(RemoteConfigGetter.None);
    DateTimeOffset _lastRegain = DateTimeOffset.MinValue;
    bool _isFetching;

    public static RemoteConfigManager Instance => _current.GetOrMake(static () => new RemoteConfigManager());

    /// <summary>Can be replaced.</summary>
    public static IRemoteConfigService Service
    {
        get => _service.GetOrMake(static () => new RemoteConfigFile(Address));
        set => _service.Value = value;
    }

    /// <summary>The values that hold now, and how the last fetch went.</summary>
    public RemoteConfigGetter Getter => _getters.Value;

    static string Address => MazeTumultAppSpec.Instance.RemoteConfigUrl;

    /// <summary>Where the source's last answer is kept. What another source has said doesn't count.</summary>
    static PropertyKey LastAnswer => PropertyKey.General($"remote_answer {Address}");

    /// <summary>Whether the source has answered lately. What that is the app says, but not less than a quarter of an hour and not more than a day.</summary>
    bool IsNew => RealClock.UtcNow - Getter.LastFetchTime
        < TimeSpan.FromMilliseconds(PelkoSdk.Deployment.MinimumFetchRemoteConfigInterval.Clamp(900_000, 86_400_000));

    /// <summary>Installs what ships with the game, and what the source has said last, in an earlier run: a new answer may come too late for some.</summary>
    public Task Prepare()
    {
        string? answer = PelkoProperty.Instance.GetStringOrNull(LastAnswer);
        var remote = answer is not null && TryRead<Dictionary<string, string>>(answer, "The last answer", out var last) ? last : Getter.Remote;
        _getters.OnNext(Getter with { Defaults = ReadBuiltIn("remote_defaults"), BuiltIn = ReadBuiltIn("remote_config"), Remote = remote });
        return Task.CompletedTask;
    }

    /// <summary>Asks the source for the first time, and again when the network comes back: at most once an hour, and not while its last answer is new.</summary>
    public Task Initialize()
    {
        NetworkUtils.ObservableConnectivityTrack
            .Where(static track => track.LastPrimaryNetwork == NetworkConnection.None && track.PrimaryNetwork != NetworkConnection.None && !track.First)
            .Where(_ => !IsNew && RealClock.UtcNow - _lastRegain >= _leastGap)
            .Subscribe(_ =>
            {
                _lastRegain = RealClock.UtcNow;
                FetchAndActivate().Forget();
            });
        return FetchAndActivate();
    }

    /// <summary>Takes up what the source says now. If it fails, all stays as it was. While a fetch runs, another does nothing.</summary>
    public async Task FetchAndActivate()
    {
        if (_isFetching)
        {
            Log.D("FetchAndActivate skipped: already loading.", Tag);
            return;
        }
        _isFetching = true;
        var next = await Fetch();
        _isFetching = false;
        _getters.OnNext(next);
    }

    /// <summary>"" for a key without a value.</summary>
    public string GetString(string name) => Getter.GetString(name);

    /// <summary>A record whose fields a key's JSON text sets, or a plain number or bool. Where a text is damaged, the next one holds.</summary>
    public T GetJsonConfig<T>(string name) where T : new()
    {
        foreach (string text in Getter.GetTexts(name))
        {
            if (TryRead<T>(text, name, out var value))
                return value;
        }
        return new T();
    }

    /// <summary>The present values at once, then those after each fetch.</summary>
    public IObservable<RemoteConfigGetter> ObserveConfigGetter() => _getters.AsObservable();

    /// <summary>A key's present text at once, then its text after each fetch, changed or not.</summary>
    public IObservable<string> ObserveString(string name) => _getters.Select(getter => getter.GetString(name));

    /// <summary>The texts of a resource that is one JSON object. One that is left out or damaged says nothing.</summary>
    static Dictionary<string, string> ReadBuiltIn(string resource) =>
        Packages.Has(resource) && TryRead<Dictionary<string, JsonElement>>(Packages.LoadResource<string>(resource), resource, out var values)
            ? values.Where(static entry => entry.Value.ValueKind != JsonValueKind.Null).ToDictionary(static entry => entry.Key, static entry => entry.Value.ToString())
            : [];

    static bool TryRead<T>(string text, string name, [MaybeNullWhen(false)] out T value)
    {
        value = default;
        try
        {
            value = Json.Read<T>(text, name);
            return true;
        }
        catch (FormatException fault)
        {
            Log.W($"{name} is not taken up: {fault.Message}", Tag);
            return false;
        }
    }

    async Task<RemoteConfigGetter> Fetch()
    {
        try
        {
            var remote = await Service.Fetch();
            Log.D($"FetchAndActiveTask result:{remote.Count}", Tag);
            PelkoProperty.Instance.SetString(LastAnswer, Json.Write(remote));
            return Getter with { Remote = remote, LastFetchStatus = RemoteConfigLastFetchStatus.Success, LastFetchTime = RealClock.UtcNow };
        }
        catch (Exception fault)
        {
            string reason = (fault as HttpRequestException)?.InnerException?.Message ?? fault.Message;
            PelkoSdk.CrashCaptured(new(LogLevel.Warning, $"Unable to fetch remote config. Cached or default values will be used {reason}", Tag));
            return Getter with { LastFetchStatus = RemoteConfigLastFetchStatus.Failure };
        }
    }
}
