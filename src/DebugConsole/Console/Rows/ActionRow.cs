using Engine;

namespace QXGame;

/// <summary>A button as wide as the page.</summary>
public sealed class ActionRow : ConsoleRow
{
    [At(".")] Button _button = null!;

    protected override void OnWake() => _button.AddListener(() => Act(Option.Run!));

    protected override void Show(object? value) { }
}
