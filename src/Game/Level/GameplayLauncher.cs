using Levels;
using TQ;

namespace QXGame;

/// <summary>Starts runs of play. Which levels follow is the business of the director that answers the run's mode.</summary>
public sealed class GameplayLauncher : Singleton<GameplayLauncher>
{
    /// <summary>Enters play from wherever else the player is.</summary>
    public void Launch(PlayContext context) => App.ChangeProcedure<QXInGame>(context);

    /// <summary>Ends the present run of play and begins another in the same level world. Only while playing.</summary>
    public void Switch(PlayContext context)
    {
        GameEvent.LeaveGameplay.Raise();
        GameEvent.EnterGameplay.Raise(context);
    }
}
