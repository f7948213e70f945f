using Engine;

namespace QXGame;

/// <summary>A month's cup in a ring of twelve stitches, of which those up to the month are lit.</summary>
public sealed class MonthTrophy : Component
{
    static readonly Color _gold = Color.Parse("#F4BB49"), _thread = Color.Parse("#8A7870");

    [At("lit")] Image _lit = null!;
    [At("cup")] Image _cup = null!;

    static DailyChallengeParams Look => GlobalSettings.Instance.UISetting.dailyChallengeParams;

    /// <param name="month">As yyyymm.</param>
    /// <param name="isLocked">How a trophy looks that was not won: locked, or yet to be filled.</param>
    public void Show(int month, bool isWon, bool isLocked = false)
    {
        int number = month % 100;
        _lit.Fill = number / 12f;
        _lit.Color = isWon ? _gold : _thread;
        _cup.Sprite = (isWon ? Look.goldTrophies : isLocked ? Look.lockTrophies : Look.grayTrophies)[number - 1];
    }
}
