using Engine;

namespace TQ;

/// <summary>The part of a slider that stands for one multiplier.</summary>
public sealed class SlideValue
{
    public int multiplier;
    public float minInclude, maxExclude;
}

/// <summary>Lets a slider run to and fro; where it is stopped decides how much a reward is multiplied.</summary>
public sealed class MultiplierSlider : Component
{
    public Slider slider = null!;

    /// <summary>Seconds from one end to the other.</summary>
    public float slideTime = 1;

    /// <summary>The first that fits counts.</summary>
    public List<SlideValue> slideValues = [];

    /// <summary>Where none of them fits.</summary>
    public int defaultMultiplier = 1;

    Tween _sliding;

    /// <param name="onUpdate">Gets the multiplier each time the slider has moved.</param>
    public void Play(Action<int> onUpdate)
    {
        Stop();
        _sliding = Tween.Run(slider, 0, 1, slideTime, static (slider, value) => slider.Value = value)
            .Ease(Ease.InOutCubic).Loop(-1, yoyo: true).OnStep(() => onUpdate(GetMultiplier()));
    }

    public void Stop() => _sliding.Kill();

    public int GetMultiplier() => GetMultiplier(slider.Value);

    public int GetMultiplier(float value) =>
        slideValues.Find(part => part.minInclude <= value && value < part.maxExclude)?.multiplier ?? defaultMultiplier;

    protected override void OnDisable() => Stop();
}
