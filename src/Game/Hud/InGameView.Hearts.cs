using Engine;
using TQ;

namespace QXGame;

public sealed partial class InGameView
{
    /// <summary>One life: the filled heart lies over its stitched outline.</summary>
    public readonly record struct Heart(Node rootObj)
    {
        public Node onObj { get; } = rootObj.Find("on")!;

        public Node offObj { get; } = rootObj.Find("off")!;

        public Animator animator { get; } = rootObj.Get<Animator>()!;
    }

    const int HeartInterval = 100;

    /// <summary>Milliseconds until a heart that is won has grown.</summary>
    const int HeartHit = 667;

    readonly List<Heart> _hearts = [];

    void RefreshHearts()
    {
        while (_hearts.Count < _viewParams.maxLivesCount)
            _hearts.Add(new Heart(obj_star_temp.Clone(trans_hearts)));
        for (int i = 0; i < _hearts.Count; i++)
        {
            var heart = _hearts[i];
            heart.rootObj.Active = i < _viewParams.maxLivesCount;
            if (!heart.rootObj.Active)
                continue;
            heart.onObj.Active = i < _viewParams.livesCount;
            heart.animator.Play("Idle");
        }
    }

    void OnLivesCount(int lives)
    {
        int before = _viewParams.livesCount;
        _viewParams.livesCount = lives;

        // A level may show fewer hearts than a revive gives lives.
        int shown = Math.Min(_viewParams.maxLivesCount, _hearts.Count);
        for (int i = before; i < Math.Min(lives, shown); i++)
            WinHeart(_hearts[i], (i - before) * HeartInterval);
        for (int i = Math.Min(before, shown) - 1; i >= Math.Max(lives, 0); i--)
            _hearts[i].animator.Play("LoseHeart");
    }

    void WinHeart(Heart heart, int delay)
    {
        Utility.Timer.SetTimeout(delay, () =>
        {
            heart.onObj.Active = true;
            heart.animator.Play("GetHeart");
            Utility.Timer.SetTimeout(HeartHit, VibrationKit.Light, _exit.Token);
        }, _exit.Token);
    }
}
