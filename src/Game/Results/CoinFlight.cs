using System.Globalization;
using System.Numerics;
using Engine;
using Pelko;
using Pelko.VFX;
using TQ;

namespace QXGame;

/// <summary>The coins of a won level fly into the counter, which counts up to what the player has by now.</summary>
public sealed class CoinFlight
{
    const int Coins = 8;
    const float FlyingSeconds = 0.8f, Seconds = (Coins - 1) * 0.1f + FlyingSeconds;

    /// <summary>How far the reward's number rises meanwhile.</summary>
    const float Rise = 144;

    const int MillisecondsToSound = 620, MillisecondsAfter = 700;

    public required FlyingItemController Controller { get; init; }

    /// <summary>Where the coins go.</summary>
    public required Node Goal { get; init; }

    /// <summary>The counter's number and coin.</summary>
    public required Text Counter { get; init; }
    public required Node Icon { get; init; }

    /// <summary>The reward's number.</summary>
    public required Text Count { get; init; }

    /// <summary>Whether the number has been seen before; else it comes with the coins.</summary>
    public bool IsCountSeen { get; init; } = true;
    public bool Vibrates { get; init; } = true;

    static long Balance => GameProfile.Instance.UserProfile.Coins;

    /// <summary>Shows what the player had before the reward, and the reward.</summary>
    public void Prepare(long reward)
    {
        Counter.Value = Write(Balance - reward);
        Count.Value = WriteReward(reward);
    }

    public static string WriteReward(long reward) => $"+{Write(reward)}";

    /// <param name="done">Called a moment after the last coin; not when the counter has gone away.</param>
    public void Run(long reward, Action done)
    {
        int arrived = 0;
        long end = Balance, shown = end - reward, step = reward / Coins;
        Utility.Timer.SetTimeout(MillisecondsToSound, static () => UIUtil.PlaySound(GlobalSettings.Instance.AudioSetting.earnCoinAudioPath));
        MoveCount();
        Controller.flyingTime = FlyingSeconds;
        Controller.StartFlying(Coins, Goal.PointToWorld(Vector2.Zero), Ease.InCubic, Arrive, () => Tween.Wait(Counter, MillisecondsAfter / 1000f, done));

        void Arrive()
        {
            shown = ++arrived == Coins ? end : shown + step;
            Counter.Value = Write(shown);
            new Sequence(Icon).Append(Icon.ScaleTo(1.1f, 0.02f)).Loop(2, yoyo: true);
            if (Vibrates && arrived % 2 == 1)
                VibrationKit.Light();
            if (arrived == Coins)
                Counter.Node.Parent?.Get<Animator>()?.Play("Full");
        }
    }

    void MoveCount()
    {
        var group = Count.GetOrAddComponent<CanvasGroup>();
        var rect = Count.Node.Rect!;
        rect.AnchorTo(rect.AnchoredPosition + new Vector2(0, Rise), Seconds);
        var fade = new Sequence(group);
        if (!IsCountSeen)
        {
            group.Alpha = 0;
            Count.Node.LocalScale = new Vector2(0.8f);
            Count.Node.ScaleTo(1, Seconds).Ease(Ease.OutQuint);
            fade.Append(group.FadeTo(1, 0.2f).Ease(Ease.OutQuint));
        }
        fade.Insert(Seconds - 0.2f, group.FadeTo(0, 0.2f).Ease(Ease.InQuint));
    }

    static string Write(long coins) => coins.ToString(CultureInfo.InvariantCulture);
}
