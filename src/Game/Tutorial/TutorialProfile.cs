namespace QXGame;

/// <summary>Which tutorials the player has seen.</summary>
public sealed class TutorialProfile : Progress
{
    /// <summary>Ids in the order in which they were shown.</summary>
    [Saved(DataPropertyKeys.FinishedTutorials)] public List<int> FinishedTutorials { get; private set; } = [];

    public void OnTutorialFinished(int id)
    {
        FinishedTutorials.Add(id);
        Save();
    }

    public override string ToString() => $"{{FT:[{string.Join(',', FinishedTutorials)}]}}";
}
