namespace QXGame;

public sealed class TextRow : FieldRow
{
    protected override string Format(object? value) => value as string ?? "";

    protected override object Parse(string text) => text;
}
