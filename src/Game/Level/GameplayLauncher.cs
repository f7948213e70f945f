using Levels;
using TQ;

namespace QXGame;

/// <summary>Starts runs of play. Which levels follow is the business of the director that answers the run's mode.</summary>
public sealed class GameplayLauncher : Singleton<GameplayLauncher>
{
    /// <summary>Leaves wherever the player is and enters play. Not while playing: see <see cref="Switch"/>.</summary>
    public void Launch(PlayContext context) => App.ChangeProcedure<QXInGame>(context);

    /// <summary>Ends the present run of play and begins another in the same level world. Only while playing.</summary>
    public void Switch(PlayContext context)
    {
        GameEvent.LeaveGameplay.Raise();
        GameEvent.EnterGameplay.Raise(context);
    }
}
