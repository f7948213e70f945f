using Engine;

namespace QXGame;

/// <summary>A month's trophy with its name, locked until it is won.</summary>
public sealed class TrophyItem : Component
{
    [At("trophy")] MonthTrophy _imgTrophy = null!;
    [At("txt_month")] Text _txtMonth = null!;

    /// <param name="month">As yyyymm.</param>
    public void Show(int month)
    {
        _imgTrophy.Show(month, DailyChallengeDirector.Instance.IsMonthTrophyEarned(month), isLocked: true);
        _txtMonth.Term = QxTranslationKey.MonthNames[month % 100 - 1];
    }
}
