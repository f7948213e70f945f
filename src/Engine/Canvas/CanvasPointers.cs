using System.Numerics;

namespace Engine;

/// <summary>Turns fingers into events for what lies under them on the canvases. A finger belongs to what it went down on until it goes up.</summary>
sealed class CanvasPointers(Stage stage)
{
    /// <returns>Whether something on a canvas took the finger.</returns>
    public bool Down(int finger, Vector2 at) => stage is null;

    public void Move(int finger, Vector2 at)
    {
    }

    /// <summary>The finger leaves the glass; the system may also take it away, which ends it without a click.</summary>
    public void Up(int finger, Vector2 at, bool cancelled = false)
    {
    }

    /// <param name="notches">Up and away from the player is positive.</param>
    /// <returns>Whether something on a canvas lies there.</returns>
    public bool Scroll(float notches, Vector2 at) => false;
}
