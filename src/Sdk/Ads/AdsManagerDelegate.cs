using Engine;

namespace Pelko;

/// <summary>The advertising of this game, for those who need to know no more of it.</summary>
public abstract class AdsManagerDelegate
{
    static readonly Static<AdsManagerDelegate> _current = new();

    /// <exception cref="InvalidOperationException">There is none yet.</exception>
    public static AdsManagerDelegate DelegateInstance
    {
        get => _current.Value ?? throw new InvalidOperationException("AdsManagerDelegate not initialized");
        protected set => _current.Value = value;
    }

    /// <summary>Whether advertisements can be asked for.</summary>
    public abstract bool IsInitialized { get; }

    /// <summary><see cref="IsInitialized"/> at once, then every change.</summary>
    public abstract IObservable<bool> ObservableInitialized { get; }

    /// <inheritdoc cref="PelkoAdsSdk.Invoke"/>
    public abstract Task<object?> Invoke(string method, object? argument = null);
}
