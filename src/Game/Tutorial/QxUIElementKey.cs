using Engine;
using TQ;

namespace QXGame;

/// <summary>The widgets that tutorials may point at.</summary>
public static class QxUIElementKey
{
    public const string HashBtn = "HashBtn";

    /// <summary>Each gives null while its widget isn't there.</summary>
    public static readonly IReadOnlyDictionary<string, Func<Node?>> UIElementGetterMap = new Dictionary<string, Func<Node?>>
    {
        [HashBtn] = static () => App.UI.GetUI<InGameView>()?.GetHashBtn(),
    };
}
