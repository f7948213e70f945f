namespace Engine;

public enum Ease
{
    /// <summary>The same as <see cref="OutQuad"/>.</summary>
    Default,
    Linear,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InSine, OutSine, InOutSine,
    InBack, OutBack, InOutBack,

    /// <summary>Keeps the first value until the end.</summary>
    Step,
}

public static class Easing
{
    const float Overshoot = 1.70158f;

    /// <summary>How much of the way is done after a part of the time; both run from 0 to 1, the way may overshoot.</summary>
    public static float Of(this Ease ease, float part)
    {
        if (part <= 0)
            return 0;
        if (part >= 1)
            return 1;
        return ease switch
        {
            Ease.Linear => part,
            Ease.InQuad => In(part, 2),
            Ease.InOutQuad => InOut(part, 2),
            Ease.InCubic => In(part, 3),
            Ease.OutCubic => Out(part, 3),
            Ease.InOutCubic => InOut(part, 3),
            Ease.InQuart => In(part, 4),
            Ease.OutQuart => Out(part, 4),
            Ease.InOutQuart => InOut(part, 4),
            Ease.InQuint => In(part, 5),
            Ease.OutQuint => Out(part, 5),
            Ease.InOutQuint => InOut(part, 5),
            Ease.InSine => 1 - MathF.Cos(part * MathF.PI / 2),
            Ease.OutSine => MathF.Sin(part * MathF.PI / 2),
            Ease.InOutSine => (1 - MathF.Cos(part * MathF.PI)) / 2,
            Ease.InBack => Back(part, Overshoot),
            Ease.OutBack => 1 - Back(1 - part, Overshoot),
            Ease.InOutBack when part < 0.5f => Back(2 * part, Overshoot * 1.525f) / 2,
            Ease.InOutBack => 1 - Back(2 - 2 * part, Overshoot * 1.525f) / 2,
            Ease.Step => 0,
            _ => Out(part, 2),
        };
    }

    static float In(float part, int power)
    {
        float result = part;
        for (int i = 1; i < power; i++)
            result *= part;
        return result;
    }

    static float Out(float part, int power) => 1 - In(1 - part, power);

    static float InOut(float part, int power) => part < 0.5f ? In(2 * part, power) / 2 : 1 - In(2 - 2 * part, power) / 2;

    static float Back(float part, float overshoot) => part * part * ((overshoot + 1) * part - overshoot);
}
