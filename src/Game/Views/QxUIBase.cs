using Pelko;
using TQ;

namespace QXGame;

/// <summary>A view whose content is kept clear of notches by the game's own rule.</summary>
public abstract class QxUIBase : UIBase
{
    protected override void SafeAreaResize() => Root?.GetOrAddComponent<QxSafeAreaSizer>();
}

/// <summary>What every screen and popup of the game derives from. One without behaviour of its own returns no logic.</summary>
public abstract class QxUIView : QxUIBase
{
    protected override BaseLogic? CreateLogic(object?[] args) => null;
}
