using Engine;

namespace Pelko.UI;

/// <summary>One star of a row. A click turns it; the row then lights every star up to it.</summary>
public sealed class UIRatingStarItem : Component
{
    [Authored] Button _btnTrigger = null!;
    [Authored] Node _objectOn = null!;
    [Authored] Node _objectOff = null!;
    [At("on")] Image? _startOnImg = null;
    [At("off")] Image? _startOffImg = null;

    /// <summary>The star's number, from 1.</summary>
    public int Id;

    bool _value;

    /// <summary>Hears the star's number.</summary>
    public Action<int>? OnClickStar { get; set; }

    /// <summary>Hears the new state, before it is shown.</summary>
    public Action<bool>? OnValueChanged { get; set; }

    /// <summary>Whether it is lit.</summary>
    public bool Value
    {
        get => _value;
        set
        {
            if (_value != value)
                OnValueChanged?.Invoke(value);
            _value = value;
            _objectOn.Active = value;
            _objectOff.Active = !value;
        }
    }

    /// <summary>Puts the star out.</summary>
    /// <param name="autoHideTrigger">Makes the picture of what takes the clicks transparent.</param>
    public void Init(bool autoHideTrigger)
    {
        Value = false;
        if (autoHideTrigger)
            _btnTrigger.Get<Image>()?.Color = Color.White.WithAlpha(0);
    }

    /// <summary>Null leaves a side as it is.</summary>
    public void SetStarImage(Sprite? on, Sprite? off)
    {
        _startOnImg?.Sprite = on ?? _startOnImg.Sprite;
        _startOffImg?.Sprite = off ?? _startOffImg.Sprite;
    }

    public void SetStarImageColor(Color on, Color off)
    {
        _startOnImg?.Color = on;
        _startOffImg?.Color = off;
    }

    protected override void OnWake()
    {
        _btnTrigger.AddListener(Click);
        Init(autoHideTrigger: true);
    }

    void Click()
    {
        Value = !Value;
        OnClickStar?.Invoke(Id);
    }
}
