using System.Globalization;
using Levels;
using TQ;

namespace QXGame;

/// <summary>The level that its makers want to try, and how. Nothing of it is saved.</summary>
public sealed class LevelTest : Singleton<LevelTest>
{
    string _testLevel = "";

    /// <summary>The number of a level, or the address of a loop level. Whatever is set here takes the place of a level from memory.</summary>
    public string TestLevel
    {
        get => _testLevel;
        set
        {
            RuntimeLevelConfig = null;
            _testLevel = value;
            TestLevelId = int.TryParse(value, CultureInfo.InvariantCulture, out int id) ? id : -1;
        }
    }

    /// <summary>-1 when <see cref="TestLevel"/> is no number.</summary>
    public int TestLevelId { get; private set; }

    /// <summary>A level that was never stored, in place of one that was.</summary>
    public LevelConfig? RuntimeLevelConfig { get; private set; }

    /// <summary>Holds for the main line too, from its next level on.</summary>
    public bool DontLoseLives { get; set; }

    /// <summary>Chooses a copy of a level from memory.</summary>
    public void SetRuntimeLevel(LevelConfig config)
    {
        ArgumentNullException.ThrowIfNull(config);
        if (config.levelId <= 0)
            throw new ArgumentException("Runtime level id must be positive", nameof(config));
        var copy = LevelFile.Copy(config);
        TestLevel = copy.levelId.ToString(CultureInfo.InvariantCulture);
        RuntimeLevelConfig = copy;
    }

    /// <param name="clearSelection">Leaves nothing chosen, instead of the stored level with the same number.</param>
    public void ClearRuntimeLevel(bool clearSelection)
    {
        if (RuntimeLevelConfig is not null && clearSelection)
            TestLevel = "";
        RuntimeLevelConfig = null;
    }
}
