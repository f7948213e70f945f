using Pelko.UI;
using TQ;

namespace QXGame;

/// <summary>Lets the SDK's widgets speak the game's language.</summary>
public sealed class QXGameTranslator : ITranslator
{
    public string GetRegionCode() => App.Language.GetLanguageStr(App.Language.CurrentLanguage);

    public void SetRegionCode(string regionCode) => App.Language.ChangeLanguage(regionCode);

    public string GetText(string key) => App.Language.Translate(key);
}
