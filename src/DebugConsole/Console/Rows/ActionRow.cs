using Engine;

namespace QXGame;

/// <summary>A button as wide as the page. It lights up when its work is done, which often can't be seen elsewhere.</summary>
public sealed class ActionRow : ConsoleRow
{
    const float Light = 0.6f, LightSeconds = 0.5f;

    [At(".")] Button _button = null!;
    [At("flash")] Image _flash = null!;

    protected override void OnWake() => _button.AddListener(() => Act(Run));

    protected override void Show(object? value) { }

    void Run()
    {
        Option.Run!();
        _flash.Color = _flash.Color.WithAlpha(Light);
        _flash.FadeTo(0, LightSeconds);
    }
}
