using Engine;

namespace TQ;

/// <summary>Counts frames over a window of real time. An idle game draws no pictures, so frames count whether drawn or not.</summary>
public sealed class FrameMeter(double seconds)
{
    double _since = RealClock.Now;
    long _frame = Clock.Frame;

    /// <summary>Frames a second in the window that ended last; 0 before.</summary>
    public float Rate { get; private set; }

    /// <summary>To be called in every frame.</summary>
    /// <returns>Whether a window has just ended.</returns>
    public bool Tick()
    {
        double now = RealClock.Now;
        if (now <= _since + seconds)
            return false;
        Rate = (float)((Clock.Frame - _frame) / (now - _since));
        (_since, _frame) = (now, Clock.Frame);
        return true;
    }
}
