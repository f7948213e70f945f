using System.Globalization;
using Engine;

namespace QXGame;

/// <summary>Counts the coins in a label down while they are paid.</summary>
public static class CoinCountDown
{
    const int Steps = 20;
    const float Seconds = 0.6f;

    /// <param name="balance">What the player has left.</param>
    /// <param name="done">Not called when the label goes away before the end.</param>
    public static void Run(Text label, long spent, long balance, Action done)
    {
        Tween.Run(label, 0, Steps, Seconds, Show).OnComplete(done);

        void Show(Text text, float progress)
        {
            double part = Math.Round(progress) / Steps;
            text.Value = Math.Round(balance + spent * (1 - part)).ToString(CultureInfo.InvariantCulture);
        }
    }
}
