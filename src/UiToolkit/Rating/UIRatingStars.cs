using Engine;

namespace Pelko.UI;

/// <summary>A row of stars that the player rates with. While the component is not enabled, it keeps its rating whatever is clicked.</summary>
public sealed class UIRatingStars : Component
{
    [Authored] RowLayout _layout = null!;

    UIRatingStarItem[] _stars = [];
    int _value;

    /// <summary>Hears every rating, also one from code.</summary>
    public Action<int>? OnValueChanged { get; set; }

    /// <summary>How many stars are lit.</summary>
    public int Value
    {
        get => _value;
        set
        {
            if (Enabled)
            {
                _value = value;
                OnValueChanged?.Invoke(value);
            }
            foreach (var star in _stars)
                star.Value = star.Id <= _value;
        }
    }

    /// <summary>Lays the stars out from the right.</summary>
    public bool IsRTL
    {
        get => _layout.reversed;
        set
        {
            _layout.reversed = value;
            _layout.Node.Rect!.Rebuild();
        }
    }

    public void SetStarsImg(Sprite? on, Sprite? off)
    {
        foreach (var star in _stars)
            star.SetStarImage(on, off);
    }

    public void SetStartsImageColor(Color on, Color off)
    {
        foreach (var star in _stars)
            star.SetStarImageColor(on, off);
    }

    protected override void OnWake()
    {
        _stars = [.. Node.GetAll<UIRatingStarItem>()];
        foreach (var star in _stars)
            star.OnClickStar = id => Value = id;
    }
}
