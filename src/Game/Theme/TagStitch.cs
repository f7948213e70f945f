using Engine;

namespace QXGame;

/// <summary>Keeps the stitches of a tag in the colour of its text, half as strong.</summary>
public sealed class TagStitch : Component
{
    Image _stitch = null!;
    Text? _text;

    protected override void OnWake() => _stitch = Get<Image>()!;

    protected override void OnLateUpdate()
    {
        _text ??= Node.Parent?.Parent?.GetAll<Text>().FirstOrDefault();
        if (_text is not null)
            _stitch.Color = _text.Color with { A = _text.Color.A / 2 };
    }
}
