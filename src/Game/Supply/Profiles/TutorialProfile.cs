using Pelko;

namespace QXGame;

/// <summary>Which tutorials the player has seen.</summary>
public sealed class TutorialProfile
{
    /// <summary>Ids in the order in which they were shown.</summary>
    public List<int> FinishedTutorials { get; private set; } = [];

    public void Load() => FinishedTutorials = PelkoProperty.Instance.GetIntListProperty(DataPropertyKeys.FinishedTutorials);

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

    public override string ToString() => $"{{FT:[{string.Join(',', FinishedTutorials)}]}}";
}
