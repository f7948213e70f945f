using Engine;

namespace QXGame;

/// <summary>The arrows on the board, and the pool they come from.</summary>
public sealed class LevelSegments : Component
{
    /// <summary>By id, in the order in which they were built.</summary>
    public Dictionary<int, ArrowSegment> Segments { get; } = [];

    /// <summary>Makes arrows ahead of play.</summary>
    public Task WarmupLineAsync(int count, int perFrame) => Task.CompletedTask;

    /// <summary>Builds all arrows that remain in the present level, so many a frame; they show after <see cref="Display"/>.</summary>
    public Task InitializeAsync(int perFrame) => Task.CompletedTask;

    /// <param name="enterDone">Runs once, when every arrow has entered; never without arrows.</param>
    public void Display(bool playEnter, Action? enterDone) => enterDone?.Invoke();

    public Task ReleaseAsync(int perFrame) => Task.CompletedTask;

    public void RemoveSegment(int id)
    {
    }

    /// <summary>Takes colours and materials of the present theme.</summary>
    public void RefreshSegmentsView()
    {
    }

    /// <summary>Takes the present palette where no other look covers it.</summary>
    public void RefreshPalette()
    {
    }

    /// <summary>Builds the level's arrows as they were at first, for its picture only.</summary>
    public Task RecreateSegmentsForScreenShot(int perFrame) => Task.CompletedTask;

    public void ClearSegmentsForScreenShot()
    {
    }
}
