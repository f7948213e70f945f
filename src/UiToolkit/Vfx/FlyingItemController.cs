using System.Numerics;
using Engine;

namespace Pelko.VFX;

/// <summary>Sends coins or stars one after the other along a curve to a place where they are counted.</summary>
public class FlyingItemController : Component
{
    const float SecondsBetween = 0.1f;

    /// <summary>Where all begin; without one, here.</summary>
    [Optional] public Node? startObject;

    /// <summary>Where those that start by themselves fly to.</summary>
    [Optional] public Node? endObject;
    public bool autoStart;

    /// <summary>Its children are places on the way.</summary>
    [Optional] public Node? pathNode;

    /// <summary>Inactive.</summary>
    public FlyingItemBase itemTemplate = null!;
    public int itemNum = 5;

    /// <summary>The most that fly at once.</summary>
    public int maxItemNum = 20;
    public float flyingTime = 1.4f;

    /// <summary>How far from the start they may begin, on both axes.</summary>
    public float separateRange = 50;
    public Ease itemEase;

    /// <summary>One of the places on the way, which moves by up to <see cref="pathPointRandomRange"/> for each item.</summary>
    [Optional] public Node? pathPoint;
    public float pathPointRandomRange;

    readonly Queue<FlyingItemBase> _pool = new();

    /// <summary>Calls back after some seconds of play, unless it is destroyed before.</summary>
    public void Delay(float seconds, Action callback) => Tween.Wait(this, seconds, callback);

    protected override void OnStart()
    {
        if (autoStart)
            PlayAuto();
    }

    public void PlayAuto()
    {
        if (endObject is null)
            throw new InvalidOperationException("[VFX] --- 自动启动, 无法找到终点目标!");
        StartFlying(itemNum, Flat(endObject), itemEase);
    }

    /// <param name="endPoint">In the world.</param>
    /// <param name="onComplete">Called with the last arrival; never without items.</param>
    /// <returns>Itself.</returns>
    public virtual FlyingItemController StartFlying(int count, Vector2 endPoint, Ease ease, Action? onEachFinished = null, Action? onComplete = null)
    {
        count = Math.Min(count, maxItemNum);
        int finished = 0;
        var start = new Sequence(this);
        for (int i = 0; i < count; i++)
            start.CallAt(i * SecondsBetween, Launch);
        return this;

        void Launch()
        {
            var item = _pool.Count > 0 ? _pool.Dequeue() : itemTemplate.Node.Clone(itemTemplate.Node.Parent!).Get<FlyingItemBase>()!;
            item.FlyTo(LayPath(endPoint), Scatter(separateRange), ease, flyingTime, () =>
            {
                Tween.Wait(item, FlyingItemBase.AliveTime, () =>
                {
                    item.Node.Active = false;
                    _pool.Enqueue(item);
                });
                onEachFinished?.Invoke();
                if (++finished == count)
                    onComplete?.Invoke();
            });
        }
    }

    Vector2[] LayPath(Vector2 endPoint) =>
    [
        Flat(startObject ?? Node),
        .. (pathNode?.Children ?? []).Select(point => Flat(point) + (point == pathPoint ? Scatter(pathPointRandomRange) : Vector2.Zero)),
        endPoint,
    ];

    static Vector2 Scatter(float range) => (new Vector2(Random.Shared.NextSingle(), Random.Shared.NextSingle()) * 2 - Vector2.One) * range;

    static Vector2 Flat(Node node) => new(node.Position.X, node.Position.Y);
}
