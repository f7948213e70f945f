namespace TQ;

/// <summary>Has one current state, and values that the states leave for each other. Main thread only.</summary>
public sealed class Fsm<T>(T owner)
{
    readonly OrderedDictionary<Type, FsmState<T>> _stateDic = [];
    readonly Dictionary<string, object?> _paramDic = [];
    FsmState<T>? _currState;
    Type? _prevState;

    public T Owner { get; } = owner;

    public void ChangeState<TState>(params object?[] args) where TState : FsmState<T>, new() => ChangeState(typeof(TState), args);

    /// <summary>Leaves the current state and enters the one of this type. Does nothing when it is current already.</summary>
    /// <exception cref="ArgumentException">The type is no state of this machine, or can't be made without arguments.</exception>
    public void ChangeState(Type type, params object?[] args)
    {
        var next = GetOrAddState(type);
        if (_currState is { } current)
        {
            _prevState = current.GetType();
            if (_prevState == type)
                return;
            current.OnLeave();
        }
        _currState = next;
        next.OnEnter(args);
    }

    public void Update() => _currState?.OnUpdate();

    /// <returns>The state of exactly this type, or null when it was never entered.</returns>
    public TState? GetState<TState>() where TState : FsmState<T> => (TState?)_stateDic.GetValueOrDefault(typeof(TState));

    public Type? GetCurrState() => _currState?.GetType();

    /// <summary>What was current when a change was last asked for.</summary>
    public Type? GetPrevStateType() => _prevState;

    public void SetData<TValue>(string key, TValue value) => _paramDic[key] = value;

    /// <returns>The value, or the type's default when nothing lies under the key.</returns>
    /// <exception cref="InvalidCastException">The value was stored with another type.</exception>
    public TValue? GetData<TValue>(string key) =>
        _paramDic.TryGetValue(key, out object? value) && value is not null ? (TValue)value : default;

    /// <summary>Leaves the current state, then ends all states in the order in which they were first entered.</summary>
    public void Destroy()
    {
        _currState?.OnLeave();
        _currState = null;
        foreach (var state in _stateDic.Values)
            state.OnDestroy();
        _stateDic.Clear();
        _paramDic.Clear();
    }

    FsmState<T> GetOrAddState(Type type)
    {
        if (_stateDic.TryGetValue(type, out var known))
            return known;
        if (!type.IsSubclassOf(typeof(FsmState<T>)) || type.IsAbstract || type.GetConstructor([]) is null)
            throw new ArgumentException($"{type} is no state of {this}, or has no constructor without arguments", nameof(type));
        var state = (FsmState<T>)Activator.CreateInstance(type)!;
        state.CurrFsm = this;
        _stateDic.Add(type, state);
        return state;
    }
}
