using Engine;

namespace QXGame;

/// <summary>A row in which the tester writes. It counts when the field is left, by Enter too.</summary>
public abstract class FieldRow : ConsoleRow
{
    [At("field")] TextField _field = null!;

    /// <summary>The value's text, as it was shown last.</summary>
    protected string Shown { get; private set; } = "";

    protected override void OnWake() => _field.Left += Take;

    protected sealed override void Show(object? value)
    {
        if (_field.IsEdited)
            return;
        _field.Value = Shown = Format(value);
    }

    protected abstract string Format(object? value);

    /// <returns>Null for what means nothing; it is forgotten then.</returns>
    protected abstract object? Parse(string text);

    void Take(string text)
    {
        if (text != Shown)
            Act(() => Write(text));
    }

    void Write(string text)
    {
        if (Parse(text) is { } value)
            Option.Write(value);
    }
}
