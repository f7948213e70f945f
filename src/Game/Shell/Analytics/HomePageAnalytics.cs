using Levels;

namespace QXGame;

/// <summary>Tells the analytics how the home page is used. Nothing is recorded yet.</summary>
public static class HomePageAnalytics
{
    public const string SourceHomeClick = "homeclk";

    public static void LogHomeImp(int levelIndex, Level? level, bool hasProgress)
    {
    }

    public static void LogHomeClk(int levelIndex, Level? level, bool hasProgress, int remainHp)
    {
    }

    /// <summary>Says why the home page comes next.</summary>
    public static void MarkNextImpSource(string source)
    {
    }
}
