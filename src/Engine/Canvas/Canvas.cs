using System.Numerics;

namespace Engine;

/// <summary>
/// The root of an interface, or with <see cref="overrideSorting"/> a part of one that is drawn and hit in an order of its own.
/// A root canvas fills its camera's picture, and sets the camera so that one canvas unit is one unit of the world. A canvas
/// whose node has no rectangle fills its parent. While it is disabled, nothing on it is drawn or takes touches.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>The camera that shows a root canvas; nested ones take their parent's.</summary>
    [Optional] public Camera? camera;
    public bool overrideSorting;
    [Optional] public string sortingLayer = SortingLayers.Default;
    public int sortingOrder;

    /// <summary>Whether the graphics of this canvas take touches.</summary>
    public bool takesTouches = true;

    /// <inheritdoc cref="camera"/>
    public Camera? Camera
    {
        get => Root.camera;
        set
        {
            camera = value;
            FitCamera();
            Node.stage.OrderChanged();
        }
    }

    /// <summary>Has no canvas above it.</summary>
    public bool IsRoot => Node.Parent?.GetAbove<Canvas>() is null;

    /// <summary>The topmost canvas above this one, or itself.</summary>
    public Canvas Root => Node.Parent?.GetAbove<Canvas>()?.Root ?? this;

    public bool OverrideSorting
    {
        get => overrideSorting;
        set => SetOrder(ref overrideSorting, value);
    }

    public string SortingLayer
    {
        get => sortingLayer;
        set => SetOrder(ref sortingLayer, value);
    }

    public int SortingOrder
    {
        get => sortingOrder;
        set => SetOrder(ref sortingOrder, value);
    }

    /// <summary>Virtual pixels for one canvas unit.</summary>
    public float ScaleFactor => Root.Node.Get<CanvasScaler>()?.GetFactor(ScreenSize) ?? 1;

    /// <summary>Width and height of a root canvas in its own units, rounded so that the reference size comes out whole.</summary>
    internal Vector2 Units
    {
        get
        {
            var units = ScreenSize / ScaleFactor;
            return new Vector2(MathF.Round(units.X, 2), MathF.Round(units.Y, 2));
        }
    }

    Vector2 ScreenSize
    {
        get
        {
            var screen = Node.stage.Settings.Screen;
            return new Vector2(screen.Width, screen.Height);
        }
    }

    /// <summary>The world's point under a point of the virtual screen, as a root canvas shows it.</summary>
    internal Vector2 ScreenToWorld(Vector2 screen) =>
        camera.IsAlive() ? camera.ScreenToWorld(screen) : Node.PointToWorld((screen - ScreenSize / 2) / ScaleFactor);

    /// <summary>Where a root canvas shows a point of the world on the virtual screen.</summary>
    internal Vector2 WorldToScreen(Vector2 world) =>
        camera.IsAlive() ? camera.WorldToScreen(world) : Node.PointFromWorld(world) * ScaleFactor + ScreenSize / 2;

    protected internal override void OnWake()
    {
        if (Node.Rect is not null)
            return;
        var rect = Node.Add<Rect>();
        rect.anchors = new Vector4(0, 0, 1, 1);
        rect.Rebuild();
    }

    protected internal override void OnEnable() => FitCamera();

    internal void FitCamera()
    {
        if (!IsRoot || !camera.IsAlive())
            return;
        camera.Size = Units.Y / 2 * Node.WorldScale.Y;
        if (!Node.IsAtOrAbove(camera.Node))
            Node.Position = new Vector3(camera.Node.Position.X, camera.Node.Position.Y, Node.Position.Z);
    }
}
