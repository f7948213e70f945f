using Engine;

namespace Pelko.UI;

/// <summary>
/// Lies over the host's views until somebody takes it away. While it is shown, it alone hears the keys, and the back key means its close
/// button.
/// </summary>
public abstract class PopupBase : PelkoUIBase, IKeyboard
{
    /// <summary>Stands where reading ends.</summary>
    public Button? closeButton;

    /// <summary>It is gone, for whatever reason.</summary>
    public event Action? Closed;

    /// <summary>Shows what it was given, in the language and on the screen of now.</summary>
    public abstract void Open();

    public void Dispose() => Node.Destroy();

    protected override void OnEnable() => Input.Keyboard = this;

    protected override void OnDisable()
    {
        if (Input.Keyboard == this)
            Input.Keyboard = null;
    }

    protected override void OnDestroy() => Isolated.Raise(Closed);

    /// <summary>A field that is left gives the keyboard to nobody.</summary>
    protected override void OnUpdate() => Input.Keyboard ??= this;

    protected void PlaceCloseButton(bool isRtl)
    {
        if (closeButton?.Node is { } button)
            button.LocalPosition = button.LocalPosition with { X = MathF.Abs(button.LocalPosition.X) * (isRtl ? -1 : 1) };
    }

    void IKeyboard.OnKey(KeyPress press)
    {
        if (press.Key == Key.Escape)
            closeButton?.Click();
    }
}
