using System.Globalization;
using System.Numerics;
using Engine;

namespace QXGame;

/// <summary>A number to write, or to change step by step. It is reckoned in decimals, so that ten steps of 0.1 make 1.</summary>
public sealed class NumberRow : FieldRow
{
    /// <summary>How far a number moves up for the range below it.</summary>
    const float RangeRoom = 10;

    [At("less")] StepButton _less = null!;
    [At("more")] StepButton _more = null!;
    [At("field/text")] Rect _number = null!;
    [At("field/range")] Text _range = null!;

    bool IsWhole => Option.Type != typeof(float) && Option.Type != typeof(double);

    protected override void OnWake()
    {
        base.OnWake();
        _less.Stepped += () => Add(-1);
        _more.Stepped += () => Add(1);
    }

    protected override string Format(object? value)
    {
        var (min, max) = (Option.Declared.Min, Option.Declared.Max);
        string range = double.IsFinite(min) && double.IsFinite(max) ? string.Create(CultureInfo.InvariantCulture, $"{min}-{max} ") : "";
        _range.Value = (range + Option.Declared.Hint).TrimEnd();
        _number.AnchoredPosition = new Vector2(0, _range.Value == "" ? 0 : RangeRoom);
        return Convert.ToDecimal(value, CultureInfo.InvariantCulture).ToString("0.##########", CultureInfo.InvariantCulture);
    }

    protected override object? Parse(string text) =>
        decimal.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out decimal number) ? Fit(number) : null;

    void Add(int steps)
    {
        double step = Option.Declared.Step;
        if (step == 0)
            step = IsWhole ? 1 : 0.1;
        if (Shown != "")
            Act(() => Option.Write(Fit(decimal.Parse(Shown, CultureInfo.InvariantCulture) + steps * (decimal)step)));
    }

    object Fit(decimal number)
    {
        var (min, max) = (Option.Declared.Min, Option.Declared.Max);
        if (double.IsFinite(min))
            number = Math.Max(number, (decimal)min);
        if (double.IsFinite(max))
            number = Math.Min(number, (decimal)max);
        return Convert.ChangeType(number, Option.Type!, CultureInfo.InvariantCulture);
    }
}
