using System.Globalization;
using System.Numerics;
using Engine;
using Pelko;
using Pelko.VFX;

namespace QXGame;

/// <summary>The coins of a won level fly into the counter, which counts up to what the player has by now.</summary>
public sealed class CoinFlight : Component
{
    const int Coins = 8;
    const float FlyingSeconds = 0.8f, Seconds = (Coins - 1) * 0.1f + FlyingSeconds;

    /// <summary>How far the reward's number rises meanwhile.</summary>
    const float Rise = 144;

    const float SecondsToSound = 0.62f, SecondsAfter = 0.7f;

    public FlyingItemController controller = null!;

    /// <summary>Where the coins go.</summary>
    public Node goal = null!;

    /// <summary>The counter's number and coin.</summary>
    public Text counter = null!;
    public Node icon = null!;

    /// <summary>The reward's number.</summary>
    public Text count = null!;

    /// <summary>The reward's number comes only with the coins.</summary>
    public bool isCountNew;
    public bool vibrates = true;

    static long Balance => GameProfile.Instance.UserProfile.Coins;

    /// <summary>Shows what the player had before the reward, and the reward.</summary>
    public void Prepare(long reward)
    {
        counter.Value = Write(Balance - reward);
        count.Value = WriteReward(reward);
    }

    public static string WriteReward(long reward) => $"+{Write(reward)}";

    /// <param name="done">Called a moment after the last coin; not when the view has gone away.</param>
    public void Run(long reward, Action done)
    {
        int arrived = 0;
        long end = Balance, shown = end - reward, step = reward / Coins;
        Tween.Wait(this, SecondsToSound, static () => UIUtil.PlaySound(GlobalSettings.Instance.AudioSetting.earnCoinAudioPath));
        MoveCount();
        controller.flyingTime = FlyingSeconds;
        controller.StartFlying(Coins, goal.PointToWorld(Vector2.Zero), Ease.InCubic, Arrive, () => Tween.Wait(this, SecondsAfter, done));

        void Arrive()
        {
            shown = ++arrived == Coins ? end : shown + step;
            counter.Value = Write(shown);
            new Sequence(icon).Append(icon.ScaleTo(1.1f, 0.02f)).Loop(2, yoyo: true);
            if (vibrates && arrived % 2 == 1)
                VibrationKit.Light();
            if (arrived == Coins)
                counter.Node.Parent?.Get<Animator>()?.Play("Full");
        }
    }

    void MoveCount()
    {
        var group = count.GetOrAddComponent<CanvasGroup>();
        var rect = count.Node.Rect!;
        rect.AnchorTo(rect.AnchoredPosition + new Vector2(0, Rise), Seconds);
        var fade = new Sequence(group);
        if (isCountNew)
        {
            group.Alpha = 0;
            var scale = count.Node.LocalScale;
            count.Node.LocalScale = scale * 0.8f;
            count.Node.ScaleTo(scale, Seconds).Ease(Ease.OutQuint);
            fade.Append(group.FadeTo(1, 0.2f).Ease(Ease.OutQuint));
        }
        fade.Insert(Seconds - 0.2f, group.FadeTo(0, 0.2f).Ease(Ease.InQuint));
    }

    static string Write(long coins) => coins.ToString(CultureInfo.InvariantCulture);
}
