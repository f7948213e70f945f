namespace QXGame;

/// <summary>Something whose options the workbench shows.</summary>
public abstract class QxDebugBase
{
    public event Action? PropertyChanged;

    /// <summary>Has the workbench read all options at once. By itself it does so after whatever a tester does, and twice a second.</summary>
    public void OnPropertyChanged() => PropertyChanged?.Invoke();
}
