using System.Numerics;
using Engine;

namespace Pelko.VFX;

/// <summary>One of the things that a <see cref="FlyingItemController"/> sends, or the template of them.</summary>
public abstract class FlyingItemBase : Component
{
    /// <summary>How much less the scatter counts at each of the last points of the way.</summary>
    const float Convergence = 0.35f;

    const float TrailFadeSeconds = 0.2f;

    /// <summary>What is seen of it, and flies.</summary>
    public Node itemObj = null!;

    /// <summary>What it leaves behind.</summary>
    [Optional] public CanvasGroup? fxTrial;

    /// <summary>Seconds from its arrival until it can fly again.</summary>
    public const float AliveTime = TrailFadeSeconds;

    /// <summary>How many seconds its present flight takes.</summary>
    protected float FlyingTime { get; private set; }

    /// <param name="path">Places in the world. The last is met exactly, the others by the offset beside, which shrinks towards the end.</param>
    public void FlyTo(Vector2[] path, Vector2 offset, Ease ease, float flyingTime, Action arrived)
    {
        float part = 1;
        for (int i = 0; i < path.Length - 1; i++)
        {
            if (i >= path.Length - 3)
                part -= Convergence;
            path[i] += offset *= part;
        }
        itemObj.Position = new Vector3(path[0], 0);
        itemObj.LocalScale = Vector2.One;
        fxTrial?.Alpha = 1;
        Node.Active = itemObj.Active = true;
        FlyingTime = flyingTime;
        OnMoveStart();
        new Sequence(this)
            .Append(OnItemMoving(path, ease))
            .OnComplete(() =>
            {
                OnMoveEnd();
                arrived();
            });
    }

    /// <summary>Once, before its first flight.</summary>
    protected virtual void Init() { }

    protected virtual void OnMoveStart() { }

    /// <summary>Its flight, from the first of these places in the world, where it is already. It has arrived when this ends.</summary>
    protected virtual Tween OnItemMoving(Vector2[] path, Ease ease) =>
        itemObj.FollowPath(path.AsSpan(1), FlyingTime).Ease(ease);

    /// <summary>Takes it out of sight; what it leaves behind goes a little later.</summary>
    protected virtual void OnMoveEnd()
    {
        itemObj.Active = false;
        fxTrial?.FadeTo(0, TrailFadeSeconds);
    }

    protected sealed override void OnWake() => Init();
}

/// <summary>Shrinks as it drops into a counter.</summary>
public sealed class FlyingCoin : FlyingItemBase
{
    const float FallsFrom = 0.857f;

    public float maxScale = 0.72f;

    protected override void OnMoveStart() =>
        new Sequence(itemObj).Insert(FlyingTime * FallsFrom, itemObj.ScaleTo(maxScale, FlyingTime * (1 - FallsFrom)));
}

/// <summary>Begins with its animator's state "Appear".</summary>
public sealed class FlyingStar : FlyingItemBase
{
    protected override void OnMoveStart() => Get<Animator>()!.Play("Appear");
}
