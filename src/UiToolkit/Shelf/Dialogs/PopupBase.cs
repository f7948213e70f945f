using Engine;

namespace Pelko.UI;

/// <summary>
/// Lies over the host's views until somebody takes it away. The topmost popup alone hears the keys, and the back key means its close
/// button.
/// </summary>
public abstract class PopupBase : PelkoUIBase, IKeyboard
{
    static readonly Static<List<PopupBase>> _shown = new();

    /// <summary>What the player sees of it.</summary>
    [At("panel")] public Rect panel = null!;
    [At("panel")] public Image backgroundImage = null!;

    /// <summary>Stands where reading ends.</summary>
    [At("panel/close")] public Button closeButton = null!;
    [At("panel/close/icon")] public Image closeIcon = null!;

    /// <summary>It is gone, for whatever reason.</summary>
    public event Action? Closed;

    /// <summary>The topmost last.</summary>
    static List<PopupBase> Shown => _shown.GetOrMake(static () => []);

    /// <summary>Shows what it was given, in the language and on the screen of now.</summary>
    public abstract void Open();

    protected override void OnEnable()
    {
        Shown.Add(this);
        Input.Keyboard = this;
    }

    protected override void OnDisable()
    {
        Shown.Remove(this);
        if (Input.Keyboard == this)
            Input.Keyboard = null;
    }

    protected override void OnDestroy() => Isolated.Raise(Closed);

    protected override void OnUpdate()
    {
        // A field that is left gives the keyboard to nobody, and so does a popup that goes.
        if (Shown[^1] == this)
            Input.Keyboard ??= this;
    }

    protected void PlaceCloseButton(bool isRtl)
    {
        var place = closeButton.Node.LocalPosition;
        closeButton.Node.LocalPosition = place with { X = isRtl ? -MathF.Abs(place.X) : MathF.Abs(place.X) };
    }

    void IKeyboard.OnKey(KeyPress press)
    {
        if (press.Key == Key.Escape)
            closeButton.Click();
    }
}
