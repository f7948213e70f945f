using System.Numerics;

namespace Engine;

/// <summary>A few swings through a node's place, each smaller than the one before. Works beside whatever else moves the node.</summary>
sealed class Shaking
{
    readonly Node node;
    readonly Vector2[] swings;
    Vector2 offset;

    public Shaking(Node node, float seconds, float strength, int vibrato, float randomness)
    {
        this.node = node;
        swings = new Vector2[Math.Max((int)(vibrato * seconds), 1) + 2];
        float angle = Random.Shared.NextSingle() * 360;
        for (int i = 1; i < swings.Length - 1; i++)
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            swings[i] = new Vector2(cos, sin) * strength * (1 - (i - 1f) / (swings.Length - 2));
            angle += 180 + (Random.Shared.NextSingle() * 2 - 1) * randomness;
        }
    }

    public void MoveTo(float part)
    {
        float place = Math.Clamp(part, 0, 1) * (swings.Length - 1);
        int i = Math.Min((int)place, swings.Length - 2);
        var now = Vector2.Lerp(swings[i], swings[i + 1], Ease.InOutSine.Of(place - i));
        node.LocalPosition += new Vector3(now - offset, 0);
        offset = now;
    }
}
