using System.Collections.Concurrent;
using Pelko.Norvex.Platform.Native;
using Pelko.PlexaAds;

namespace Pelko.Tests;

/// <summary>A vendor's plugin that does all it should, unless a test gives a call another answer. It tells what happens from threads of the pool.</summary>
sealed class TestVendor : INativePlugin
{
    readonly ConcurrentDictionary<long, string> _states = new();
    readonly ConcurrentQueue<string> _calls = new();
    RelayEventHandler? _events;
    long _lastId;

    /// <summary>Answers in place of the usual ones.</summary>
    public ConcurrentDictionary<string, Func<object?[], object?>> Answers { get; } = new();

    /// <summary>The names of all calls so far.</summary>
    public IReadOnlyList<string> Calls => [.. _calls];

    public RelayEventHandler Events => _events!;

    public object? Call(string method, object?[] arguments)
    {
        _calls.Enqueue(method);
        return Answers.TryGetValue(method, out var answer) ? answer(arguments) : Usual(method, arguments);
    }

    public void Forget() => _calls.Clear();

    public static Dictionary<string, object?> Reply(object? callId, object? result) => new() { ["callId"] = callId, ["success"] = true, ["result"] = result };

    public static Dictionary<string, object?> Ad(long engineId, string type = "Rewarded") => new()
    {
        ["engine_id"] = engineId,
        ["ad_type"] = type,
        ["ad_platform"] = "MAX",
        ["ad_unit_id"] = "unit",
        ["revenue"] = 0.01f,
    };

    object? Usual(string method, object?[] arguments)
    {
        if (method == "initialize")
        {
            _events = (RelayEventHandler)arguments[3]!;
            ((RequestHandler)arguments[2]!).OnResponse(Reply(arguments[0], true));
            return null;
        }
        if (method.StartsWith("create"))
            return Interlocked.Increment(ref _lastId);
        if (method.StartsWith("initialize"))
            return null;
        if (method.StartsWith("get"))
            return _states.GetValueOrDefault((long)arguments[0]!, "idle");
        if (method.StartsWith("load"))
            return Begin(method, arguments, "loaded", (events, ad) => events.OnAdLoaded(ad));
        if (method.StartsWith("show"))
            return Begin(method, arguments, "idle", ShowAll);
        return method.StartsWith("hide") || method.StartsWith("destroy") || method.StartsWith("is") ? true : null;
    }

    bool Begin(string method, object?[] arguments, string state, Action<RelayEventHandler, Dictionary<string, object?>> tell)
    {
        long id = (long)arguments[0]!;
        var ad = Ad(id, method[4..^2]);
        _states[id] = state;
        ThreadPool.QueueUserWorkItem(_ => tell(Events, ad));
        return true;
    }

    static void ShowAll(RelayEventHandler events, Dictionary<string, object?> ad)
    {
        events.OnAdDisplayed(ad);
        events.OnAdRevenuePaid(ad);
        if (Equals(ad["ad_type"], "Rewarded"))
            events.OnUserRewarded(ad, new Dictionary<string, object?> { ["reward_amount"] = 1 });
        events.OnAdHidden(ad);
    }
}
