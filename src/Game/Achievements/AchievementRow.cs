using System.Globalization;
using Engine;
using Pelko;

namespace QXGame;

/// <summary>Says what an achievement is and what it is worth. Its disc shows the target, or the picture that bears the achievement's name.</summary>
public sealed class AchievementRow : Component
{
    const string Keys = "achievements/";

    /// <summary>What takes the colour of the achievement's group.</summary>
    [Optional] public Graphic? disc, thread;

    [At("title")] Text _title = null!;
    [At("text")] Text _text = null!;
    [At("points")] Text _points = null!;
    [At("disc/target")] Text _target = null!;

    /// <param name="isLinked">A thread comes from the achievement above.</param>
    public void Show(Achievement achievement, Color color, bool isLinked)
    {
        _title.Term = Keys + achievement.Id;
        _text.Value = Describe(achievement);
        _points.Value = Write(achievement.DefaultPoints);
        _target.Value = Write(achievement.Target);
        if (disc is not null)
            disc.Color = color;
        if (thread is not null)
            (thread.Color, thread.Enabled) = (color, isLinked);
        if (_target.Node.Parent!.Find(achievement.Id) is { } picture)
            (picture.Active, _target.Node.Active) = (true, false);
    }

    public static string Describe(Achievement achievement) => achievement.IsIncremental
        ? string.Format(CultureInfo.InvariantCulture, Localization.Translate(Keys + achievement.GroupId), achievement.Target.ToString("N0", CultureInfo.InvariantCulture))
        : Localization.Translate($"{Keys}{achievement.Id}_text");

    static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}
