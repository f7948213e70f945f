using SkiaSharp;

namespace Engine;

/// <summary>
/// A text that the player writes. A click gives it the keyboard; Enter, Escape and a touch elsewhere take it back, and Tab gives
/// it to the canvas's next field. Put it on the graphic that takes the touches, and its text on a node below, whose rectangle
/// shows as much as it holds.
/// </summary>
public sealed partial class TextField : Component, IPointerClick
{
    /// <summary>Shows what is written, letter by letter: markup means nothing here.</summary>
    [At("text")] public Text text = null!;

    /// <summary>Its node is there while nothing is written.</summary>
    [Optional] public Text? placeholder;

    /// <summary>A single line moves with the caret, and Enter submits it. Several wrap, and Enter begins a new one until there are so many.</summary>
    public int lines = 1;

    /// <summary>How many characters the player can write. What code sets may be longer.</summary>
    public int most = 10_000;
    public Color caretColor = Color.White;

    internal const float CaretWidth = 4;

    string? _value;
    Editing? _editing;

    /// <summary>Enter was pressed, and the field has been left.</summary>
    public event Action<string>? Submitted;

    /// <summary>The player writes elsewhere now, or not at all.</summary>
    public event Action<string>? Left;

    /// <summary>What is written, without what an input method has not finished.</summary>
    public string Value
    {
        get => _value ??= text.Value.ReplaceLineEndings("\n");
        set
        {
            _value = (value ?? "").ReplaceLineEndings("\n");
            Show();
        }
    }

    public Color CaretColor
    {
        get => caretColor;
        set => Set(ref caretColor, value);
    }

    /// <summary>Whether the player writes here now.</summary>
    public bool IsEdited => _editing is not null;

    /// <summary>How far the text is moved so that the caret can be seen, y down.</summary>
    internal SKPoint Scroll => _editing?.Scroll ?? default;

    /// <summary>
    /// Gives it the keyboard. A single line is selected, so that typing replaces it. Nothing happens before the field takes part in
    /// the scene.
    /// </summary>
    public void Activate()
    {
        if (IsEdited || !IsActive)
            return;
        _editing = Node.Add<Editing>();
        Input.Keyboard = _editing;
    }

    /// <summary>Takes the keyboard away.</summary>
    public void Leave()
    {
        if (IsEdited)
            Input.Keyboard = null;
    }

    protected internal override void OnWake() => Show();

    protected internal override void OnDisable() => Leave();

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (IsEdited || !CanvasGroup.LetsAnswer(Node))
            return;
        Activate();
        if (lines > 1)
            _editing?.PutCaret(e.Position);
    }

    /// <summary>Paints caret and selection below the letters.</summary>
    /// <param name="start">The top left of the text's rectangle, scrolled.</param>
    internal void PaintMarks(SKCanvas canvas, SKPoint start, Color tint) => _editing?.Paint(canvas, start, tint);

    void Show()
    {
        var shown = _editing?.AddComposed(Value) ?? Value;
        (text.Field, text.wraps) = (this, lines > 1);
        text.Value = shown;
        if (placeholder.IsAlive())
            placeholder.Node.Active = shown == "";
        _editing?.Refresh();
    }

    /// <summary>What of a typed or pasted text can stand beside the rest. A line break that is one too many becomes a blank.</summary>
    string Fit(string typed, string rest)
    {
        int breaks = lines - 1 - rest.Count('\n'), room = most - TextSteps.Count(rest), end = 0;
        typed = typed.ReplaceLineEndings("\n");
        if (breaks <= 0)
            typed = typed.TrimEnd('\n');
        while (end < typed.Length && room-- > 0)
            end = TextSteps.Next(typed, end);
        return string.Concat(typed.Take(end).Select(letter => char.IsControl(letter) && !(letter == '\n' && breaks-- > 0) ? ' ' : letter));
    }
}
