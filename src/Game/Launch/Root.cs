using Engine;
using TQ;

namespace QXGame;

/// <summary>Stands in the game's root template and sets the game going.</summary>
public sealed class Root : Component
{
    protected override void OnStart() => App.ChangeProcedure<QXLauncher>();
}
