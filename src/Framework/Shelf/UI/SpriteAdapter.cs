using System.Numerics;
using Engine;

namespace TQ;

/// <summary>How a sprite fills a camera's view.</summary>
public enum EFillModel
{
    /// <summary>All of the sprite is seen.</summary>
    ShowAll,

    /// <summary>All of the view is filled.</summary>
    Full,
    WithHeight,
    WithWidth,

    /// <summary>The sprite's middle 90 % are as wide as the view.</summary>
    Show90Percent,
}

public sealed class SpriteInfo
{
    public SpriteRenderer Value = null!;
    public EFillModel Model;
}

/// <summary>Lies beside a camera and scales sprites in the world to its view.</summary>
public sealed class SpriteAdapter : Component
{
    /// <summary>Doing it twice changes nothing more.</summary>
    public void AdaptSpriteRender(SpriteInfo info)
    {
        var sprite = info.Value;
        var view = Get<Camera>()!.View;
        var bounds = sprite.Size * Vector2.Abs(sprite.Node.WorldScale);
        float byWidth = view.Width / bounds.X, byHeight = view.Height / bounds.Y;
        sprite.Node.LocalScale *= info.Model switch
        {
            EFillModel.WithHeight => byHeight,
            EFillModel.WithWidth => byWidth,
            EFillModel.Show90Percent => byWidth / 0.9f,
            EFillModel.Full => MathF.Max(byWidth, byHeight),
            _ => MathF.Min(byWidth, byHeight),
        };
    }
}
