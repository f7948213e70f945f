using Pelko;

namespace QXGame;

/// <summary>Which tutorials the player has seen.</summary>
public sealed class TutorialProfile
{
    /// <summary>Ids in the order in which they were shown.</summary>
    public List<int> FinishedTutorials { get; private set; } = [];

    public void Load() => FinishedTutorials = PelkoProperty.Instance.GetIntListProperty(DataPropertyKeys.FinishedTutorials);

    /// <summary>As <see cref="Load"/>, and over when it returns.</summary>
    public Task LoadAsync()
    {
        Load();
        return Task.CompletedTask;
    }

    public void Save() => PelkoProperty.Instance.SetIntListProperty(DataPropertyKeys.FinishedTutorials, FinishedTutorials);

    public void OnTutorialFinished(int id)
    {
        FinishedTutorials.Add(id);
        Save();
    }

    public void Clear()
    {
        FinishedTutorials.Clear();
        Save();
    }

    /// <summary>As <see cref="Clear"/>, and over when it returns.</summary>
    public Task ClearAsync()
    {
        Clear();
        return Task.CompletedTask;
    }

    public override string ToString() => $"{{FT:[{string.Join(',', FinishedTutorials)}]}}";
}
