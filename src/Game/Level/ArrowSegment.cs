using System.Numerics;
using Engine;

namespace QXGame;

public sealed class ArrowSegment : Component
{
    public int Id { get; }

    /// <summary>Shown by a hint before; it stays so for the rest of the level.</summary>
    public bool IsHinted { get; private set; }

    /// <summary>Beside its head, where a camera or finger should point.</summary>
    public Vector2 WorldPos => default;

    /// <summary>Whether any part of it is in view.</summary>
    public bool IsOnSight() => false;

    public void TryEscape()
    {
    }

    public void BeHinted() => IsHinted = true;

    /// <summary>Starts the ghost that points at this arrow.</summary>
    public void PlayHintAni()
    {
    }
}
