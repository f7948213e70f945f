namespace TQ;

/// <summary>
/// Carries named events with up to four arguments between parts that don't know each other. All handlers of one name take
/// the same arguments. A handler that throws ends its dispatch, and the failure reaches whoever dispatched.
/// </summary>
/// <remarks>
/// Any thread may call. Handlers run under the bus's lock, so a handler may add, remove and dispatch, while other threads
/// wait. A dispatch calls the handlers that were there when it began.
/// </remarks>
public sealed class EventKit
{
    readonly Dictionary<string, Delegate> _events = [];
    readonly Queue<(string Id, IEventCall Call)> _cache = new();
    readonly Dictionary<object, List<(string Id, Delegate Handler)>> _taggedCallbacks = new(ReferenceEqualityComparer.Instance);

    /// <summary>Adds a handler after those already there. One that is added twice is called twice.</summary>
    /// <param name="target">Owner by which <see cref="RemoveEventTarget"/> finds the handler again.</param>
    public void AddEvent(string id, EventDelegate handler, object? target = null) => Add(id, handler, target);

    /// <inheritdoc cref="AddEvent(string, EventDelegate, object?)"/>
    public void AddEvent<T>(string id, EventDelegate<T> handler, object? target = null) => Add(id, handler, target);

    /// <inheritdoc cref="AddEvent(string, EventDelegate, object?)"/>
    public void AddEvent<T1, T2>(string id, EventDelegate<T1, T2> handler, object? target = null) => Add(id, handler, target);

    /// <inheritdoc cref="AddEvent(string, EventDelegate, object?)"/>
    public void AddEvent<T1, T2, T3>(string id, EventDelegate<T1, T2, T3> handler, object? target = null) => Add(id, handler, target);

    /// <inheritdoc cref="AddEvent(string, EventDelegate, object?)"/>
    public void AddEvent<T1, T2, T3, T4>(string id, EventDelegate<T1, T2, T3, T4> handler, object? target = null) => Add(id, handler, target);

    /// <summary>Takes the latest equal registration away, if there is one.</summary>
    public void RemoveEvent(string id, EventDelegate handler) => Remove(id, handler);

    /// <inheritdoc cref="RemoveEvent(string, EventDelegate)"/>
    public void RemoveEvent<T>(string id, EventDelegate<T> handler) => Remove(id, handler);

    /// <inheritdoc cref="RemoveEvent(string, EventDelegate)"/>
    public void RemoveEvent<T1, T2>(string id, EventDelegate<T1, T2> handler) => Remove(id, handler);

    /// <inheritdoc cref="RemoveEvent(string, EventDelegate)"/>
    public void RemoveEvent<T1, T2, T3>(string id, EventDelegate<T1, T2, T3> handler) => Remove(id, handler);

    /// <inheritdoc cref="RemoveEvent(string, EventDelegate)"/>
    public void RemoveEvent<T1, T2, T3, T4>(string id, EventDelegate<T1, T2, T3, T4> handler) => Remove(id, handler);

    /// <summary>Takes all handlers of a name away.</summary>
    public void RemoveEventAll(string id)
    {
        lock (_events)
            _events.Remove(id);
    }

    /// <summary>Takes one registration away for each handler that was ever added with this owner.</summary>
    public void RemoveEventTarget(object target)
    {
        lock (_events)
        {
            if (!_taggedCallbacks.Remove(target, out var handlers))
                return;
            foreach (var (id, handler) in handlers)
                Remove(id, handler);
        }
    }

    /// <summary>Raises an event. Without a handler at this moment nothing happens, nor is anything queued.</summary>
    /// <exception cref="InvalidCastException">The handlers of this name take other arguments.</exception>
    public void DispatchEvent(string id, EventTiming timing = EventTiming.Now) => Dispatch(id, new EventCall(), timing);

    /// <inheritdoc cref="DispatchEvent(string, EventTiming)"/>
    public void DispatchEvent<T>(string id, T a, EventTiming timing = EventTiming.Now) => Dispatch(id, new EventCall<T>(a), timing);

    /// <inheritdoc cref="DispatchEvent(string, EventTiming)"/>
    public void DispatchEvent<T1, T2>(string id, T1 a, T2 b, EventTiming timing = EventTiming.Now) =>
        Dispatch(id, new EventCall<T1, T2>(a, b), timing);

    /// <inheritdoc cref="DispatchEvent(string, EventTiming)"/>
    public void DispatchEvent<T1, T2, T3>(string id, T1 a, T2 b, T3 c, EventTiming timing = EventTiming.Now) =>
        Dispatch(id, new EventCall<T1, T2, T3>(a, b, c), timing);

    /// <inheritdoc cref="DispatchEvent(string, EventTiming)"/>
    public void DispatchEvent<T1, T2, T3, T4>(string id, T1 a, T2 b, T3 c, T4 d, EventTiming timing = EventTiming.Now) =>
        Dispatch(id, new EventCall<T1, T2, T3, T4>(a, b, c, d), timing);

    /// <summary>Runs what is queued, and what the handlers queue meanwhile, for the handlers that are there now.</summary>
    public void Update()
    {
        while (TakeQueued(out var call, out var chain))
        {
            if (chain is not null)
                call.Invoke(chain);
        }
    }

    internal void Add(string id, Delegate handler, object? target)
    {
        lock (_events)
        {
            _events.TryGetValue(id, out var chain);
            if (!Fits(id, chain, handler))
                return;
            _events[id] = Delegate.Combine(chain, handler);
            if (target is null)
                return;
            if (!_taggedCallbacks.TryGetValue(target, out var handlers))
                _taggedCallbacks[target] = handlers = [];
            handlers.Add((id, handler));
        }
    }

    void Remove(string id, Delegate handler)
    {
        lock (_events)
        {
            if (!_events.TryGetValue(id, out var chain) || !Fits(id, chain, handler))
                return;
            if (Delegate.Remove(chain, handler) is { } rest)
                _events[id] = rest;
            else
                _events.Remove(id);
        }
    }

    static bool Fits(string id, Delegate? chain, Delegate handler)
    {
        if (chain is null || chain.GetType() == handler.GetType())
            return true;
        LogKit.E($"参数类型或者数量错误！！！ {handler.Method.DeclaringType?.Name}.{handler.Method.Name} on {id}");
        return false;
    }

    void Dispatch<TCall>(string id, TCall call, EventTiming timing) where TCall : struct, IEventCall
    {
        lock (_events)
        {
            if (!_events.TryGetValue(id, out var chain))
                return;
            if (timing == EventTiming.Now)
                call.Invoke(chain);
            else
                _cache.Enqueue((id, call));
        }
    }

    bool TakeQueued(out IEventCall call, out Delegate? chain)
    {
        lock (_events)
        {
            bool any = _cache.TryDequeue(out var next);
            call = next.Call;
            chain = any ? _events.GetValueOrDefault(next.Id) : null;
            return any;
        }
    }
}
