using System.Numerics;

namespace Engine;

/// <summary>A few swings through a node's place, each smaller than the one before. Works beside whatever else moves the node.</summary>
sealed class Shaking
{
    readonly Node _node;
    readonly Vector2[] _swings;
    Vector2 _offset;

    public Shaking(Node node, float seconds, float strength, int vibrato, float randomness)
    {
        _node = node;
        _swings = new Vector2[Math.Max((int)(vibrato * seconds), 1) + 2];
        float angle = Random.Shared.NextSingle() * 360;
        for (int i = 1; i < _swings.Length - 1; i++)
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            _swings[i] = new Vector2(cos, sin) * strength * (1 - (i - 1f) / (_swings.Length - 2));
            angle += 180 + (Random.Shared.NextSingle() * 2 - 1) * randomness;
        }
    }

    public void MoveTo(float part)
    {
        float place = Math.Clamp(part, 0, 1) * (_swings.Length - 1);
        int i = Math.Min((int)place, _swings.Length - 2);
        var now = Vector2.Lerp(_swings[i], _swings[i + 1], Ease.InOutSine.Of(place - i));
        _node.LocalPosition += new Vector3(now - _offset, 0);
        _offset = now;
    }
}
