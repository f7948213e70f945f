using System.Reactive.Linq;
using System.Reactive.Subjects;

namespace Pelko;

/// <summary>A value that can be read, changed and watched.</summary>
public abstract class SettingData<T>
{
    public abstract T Get();

    /// <summary>The value, or the given one while the setting has none but its default.</summary>
    public virtual T Get(T overrideDefaultValue) => Get();

    public abstract void Set(T value);

    /// <summary>The present value at once, then every change.</summary>
    public abstract IObservable<T> Observe();

    /// <summary>Takes up what was stored in an earlier run.</summary>
    public virtual void Init() { }

    /// <summary>Gives a value to a setting that has none yet.</summary>
    public virtual void InitValue(T value) { }
}

/// <summary>A setting whose value never changes.</summary>
public sealed class ConstantSettingData<T>(T value) : SettingData<T>
{
    public override T Get() => value;

    /// <summary>Does nothing.</summary>
    public override void Set(T value) { }

    public override IObservable<T> Observe() => Observable.Return(value);
}

/// <summary>A setting that lasts as long as the program runs.</summary>
public class ReactiveSettingData<T>(T defaultValue) : SettingData<T>
{
    readonly BehaviorSubject<T> _value = new(defaultValue);

    /// <summary>Whether the value is more than the default.</summary>
    protected bool HasValue { get; private set; }

    public override T Get() => _value.Value;

    public override T Get(T overrideDefaultValue) => HasValue ? _value.Value : overrideDefaultValue;

    public override void Set(T value)
    {
        HasValue = true;
        _value.OnNext(value);
    }

    public override IObservable<T> Observe() => _value.AsObservable();

    public override void InitValue(T value)
    {
        if (!HasValue)
            Set(value);
    }
}

/// <summary>A setting kept in the property store. One changed before the store is there is saved by <see cref="Init"/>.</summary>
public sealed class PersistentSettingData<T>(PropertyKey key, T defaultValue, Func<T, string> write, Func<string, T> read)
    : ReactiveSettingData<T>(defaultValue)
{
    public override void Set(T value)
    {
        base.Set(value);
        if (PelkoProperty.IsActivated())
            PelkoProperty.Instance.SetString(key, write(value));
    }

    public override void Init()
    {
        if (HasValue)
            Set(Get());
        else if (PelkoProperty.Instance.GetStringOrNull(key) is { } text)
            base.Set(read(text));
    }
}
