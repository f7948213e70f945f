using System.Numerics;
using Engine;

namespace Pelko.UI.Base;

public interface IUIRootAnchor
{
    Canvas GetCanvas();

    CanvasScaler? GetCanvasScaler();
}

/// <summary>Knows the canvas that the toolkit's widgets lie on. The first one counts; where there is none, a widget's own root canvas gets it.</summary>
public sealed class PelkoUIRootAnchor : Component, IUIRootAnchor
{
    public const float DEFAULT_UI_DESIGN_WIDTH = 1080;
    public const float DEFAULT_UI_DESIGN_HEIGHT = 2340;

    static readonly Static<PelkoUIRootAnchor> _current = new();

    public static PelkoUIRootAnchor? Instance => _current.Value.IsAlive() ? _current.Value : null;

    /// <summary>The anchor that counts for a node.</summary>
    /// <exception cref="InvalidOperationException">The node lies on no canvas.</exception>
    public static PelkoUIRootAnchor Find(Node node)
    {
        if (Instance is { } known)
            return known;
        var canvas = node.GetAbove<Canvas>() ?? throw new InvalidOperationException("UIRootAnchor cannot be found");
        return canvas.Root.Node.Add<PelkoUIRootAnchor>();
    }

    public Canvas GetCanvas() => Get<Canvas>()!;

    public CanvasScaler? GetCanvasScaler() => Get<CanvasScaler>();

    public Vector2 GetDesignSize() => new(DEFAULT_UI_DESIGN_WIDTH, DEFAULT_UI_DESIGN_HEIGHT);

    public Vector2 GetReferenceResolution() => GetCanvasScaler()?.reference ?? GetCanvasSize();

    public float GetMatchWidthOrHeight() => GetCanvasScaler()?.match ?? 0;

    public bool IsMatchWithWidth() => GetMatchWidthOrHeight() == 0;

    public bool IsMatchWithHeight() => MathF.Abs(1 - GetMatchWidthOrHeight()) < 1e-6f;

    /// <summary>In its own units.</summary>
    public Vector2 GetCanvasSize() => new(Node.Rect!.Width, Node.Rect.Height);

    protected override void OnWake()
    {
        if (Instance is null)
            _current.Value = this;
        else
            Log.E("<PelkoUIRootAnchor> has already created an instance, skip this action.");
    }
}
