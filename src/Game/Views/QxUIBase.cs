using Pelko;
using TQ;

namespace QXGame;

/// <summary>A view whose content is kept clear of notches by the game's own rule.</summary>
public abstract class QxUIBase : UIBase
{
    protected override void SafeAreaResize() => Root?.GetOrAddComponent<QxSafeAreaSizer>();
}

/// <summary>What every screen and popup of the game derives from. Those with a logic of their own override <see cref="CreateLogic"/>.</summary>
public abstract class QxUIView : QxUIBase
{
    object?[]? _taken;

    protected override BaseLogic? CreateLogic(object?[] args) => null;

    /// <returns>Whether the view was opened since the last call. When another one above it goes away, it is only uncovered.</returns>
    protected bool TakeOpening()
    {
        bool isNew = _taken != _args;
        _taken = _args;
        return isNew;
    }
}
