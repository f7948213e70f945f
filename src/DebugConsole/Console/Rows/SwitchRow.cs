using Engine;

namespace QXGame;

public sealed class SwitchRow : ConsoleRow
{
    [At("switch")] Button _switch = null!;
    [At("switch/on")] Node _on = null!;
    [At("switch/off")] Node _off = null!;

    protected override void OnWake() => _switch.AddListener(() => Act(() => Option.Write(!_on.Active)));

    protected override void Show(object? value)
    {
        _on.Active = value is true;
        _off.Active = !_on.Active;
    }
}
