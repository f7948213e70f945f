using Engine;

namespace QXGame;

/// <summary>One star of a row. A click turns it; the row then lights every star up to it.</summary>
public sealed class UIRatingStarItem : Component
{
    [Authored] Button _btnTrigger = null!;
    [Authored] Node _objectOn = null!;
    [Authored] Node _objectOff = null!;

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

    protected override void OnWake()
    {
        _btnTrigger.AddListener(Click);
        Value = false;
    }

    void Click()
    {
        Value = !Value;
        OnClickStar?.Invoke(Id);
    }
}
