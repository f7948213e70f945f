namespace QXGame;

/// <summary>Something whose options the workbench shows.</summary>
public abstract class QxDebugBase
{
    /// <summary>Names the option that has changed; "" stands for all.</summary>
    public event Action<string>? PropertyChanged;

    /// <summary>
    /// Has the workbench read all options anew. It does so by itself after everything that a tester changes or sets off; call this
    /// for what changes later.
    /// </summary>
    public void OnPropertyChanged() => PropertyChanged?.Invoke("");
}
