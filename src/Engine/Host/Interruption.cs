namespace Engine;

/// <summary>Gives the frames to something else while the game stands still behind it.</summary>
sealed class Interruption(Stage stage)
{
    Func<float, bool>? _step;

    /// <summary>Whether the next frame, or the present one, is not the game's.</summary>
    public bool HasFrame => _step is not null;

    /// <summary>From the first such frame until the end of the last one.</summary>
    public bool HoldsGame { get; private set; }

    /// <exception cref="InvalidOperationException">Something has the frames already.</exception>
    public void Begin(Func<float, bool> step)
    {
        if (_step is not null)
            throw new InvalidOperationException("The game is interrupted already");
        _step = step;
    }

    /// <summary>Runs one frame in the game's place.</summary>
    public void Step(double seconds)
    {
        if (!HoldsGame)
            Hold(true);
        stage.Input.Begin();
        if (GoesOn((float)Math.Min(seconds, StageTime.LongestFrame)))
            return;
        Drop();
        Hold(false);
    }

    /// <summary>Leaves the coming frames to the game, which does not hear of it.</summary>
    public void Drop() => _step = null;

    void Hold(bool on)
    {
        stage.Input.SetCanvasOnly(on);
        HoldsGame = on;
        stage.Rest();
    }

    bool GoesOn(float seconds)
    {
        try
        {
            return _step!(seconds);
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, "What interrupted the game");
            return false;
        }
    }
}
