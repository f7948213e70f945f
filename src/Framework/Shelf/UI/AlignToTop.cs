using System.Numerics;
using Engine;

namespace TQ;

/// <summary>Keeps the upper edge of a sprite in the world at a fixed distance below the screen's.</summary>
public sealed class AlignToTop : Component
{
    const float ReferenceWidth = 1080;

    /// <summary>In pixels of a screen that is 1080 wide.</summary>
    public float distanceFromTop = 100;

    SpriteRenderer? _spriteRenderer;
    Camera? _mainCamera;

    public void Align()
    {
        if (!_spriteRenderer.IsAlive() || !_mainCamera.IsAlive())
            return;
        float half = _spriteRenderer.Size.Y * MathF.Abs(Node.WorldScale.Y) / 2;
        var place = Node.Position;
        var screen = _mainCamera.WorldToScreen(new Vector2(place.X, place.Y + half));
        screen.Y = Screen.Height - distanceFromTop * Screen.Width / ReferenceWidth;
        Node.Position = place with { Y = _mainCamera.ScreenToWorld(screen).Y - half };
    }

    protected override void OnStart()
    {
        _spriteRenderer = Get<SpriteRenderer>();
        _mainCamera = Scene.Roots.SelectMany(root => root.GetAll<Camera>(withInactive: false))
            .FirstOrDefault(camera => camera.Layers.Contains(Node.Layer));
        if (_spriteRenderer is null || _mainCamera is null)
            LogKit.E("SpriteRenderer or Camera not found!");
        Align();
    }

    protected override void OnUpdate() => Align();
}
