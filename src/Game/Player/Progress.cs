using Pelko;

namespace QXGame;

/// <summary>
/// Something about the player that outlives the game: each property with a <see cref="SavedAttribute"/>. It may be a whole
/// number, a flag, an enum, a text or a list of integers.
/// </summary>
public abstract class Progress
{
    readonly SavedValue[] _values;

    protected Progress() => _values = [.. SavedValue.Of(this)];

    /// <summary>What isn't stored, or can't be read, gets the value that it has in a new object.</summary>
    public virtual void Load()
    {
        foreach (var value in _values)
            value.Load();
    }

    /// <summary>As <see cref="Load"/>, and over when it returns.</summary>
    public Task LoadAsync()
    {
        Load();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Writes what the store doesn't hold already; it is on the disk a moment later. A new object that hasn't loaded overwrites
    /// what is stored with its own first values.
    /// </summary>
    public virtual void Save() => SaveValues();

    /// <summary>Begins anew, in the store too; for trying things out.</summary>
    public virtual void Clear()
    {
        foreach (var value in _values)
            PelkoProperty.Instance.Remove(value.Key);
        Load();
        Save();
    }

    /// <summary>As <see cref="Clear"/>, and over when it returns.</summary>
    public Task ClearAsync()
    {
        Clear();
        return Task.CompletedTask;
    }

    /// <param name="keys">Of the only values to write, out of <see cref="DataPropertyKeys"/>; none for all.</param>
    /// <returns>How many values were written.</returns>
    protected int SaveValues(params ReadOnlySpan<string> keys)
    {
        int count = 0;
        foreach (var value in _values)
            count += (keys.IsEmpty || keys.Contains(value.Key.Name)) && value.Save() ? 1 : 0;
        return count;
    }
}
