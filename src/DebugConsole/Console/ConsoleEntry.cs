using Engine;

namespace QXGame;

/// <summary>The corner that opens the workbench again. It turns red when an error is logged, until somebody has opened it.</summary>
public sealed class ConsoleEntry : Component
{
    const float Alpha = 0.25f, FlashSeconds = 0.6f;

    static readonly Color _calm = new(0, 0, 1, Alpha), _alarmed = new(1, 0, 0, 2 * Alpha);

    [At(".")] Image _image = null!;

    bool _isVisible = true;
    volatile bool _heardError;

    /// <summary>It answers either way, and flashes once to show where it is.</summary>
    public bool IsVisible
    {
        get => _isVisible;
        set
        {
            _isVisible = value;
            _image.Color = _calm.WithAlpha(1);
            _image.FadeTo(value ? Alpha : 0, FlashSeconds);
        }
    }

    public void Calm()
    {
        _heardError = false;
        _image.Color = _isVisible ? _calm : Color.Clear;
    }

    protected override void OnWake() => Calm();

    protected override void OnEnable() => EngineLog.Written += Hear;

    protected override void OnDisable() => EngineLog.Written -= Hear;

    protected override void OnUpdate()
    {
        if (_heardError && _isVisible)
            _image.Color = _alarmed;
    }

    /// <summary>Comes on any thread.</summary>
    void Hear(LogLevel level, string line)
    {
        if (level == LogLevel.Error)
            _heardError = true;
    }
}
