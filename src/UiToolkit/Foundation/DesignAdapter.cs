using System.Numerics;
using Engine;

namespace Pelko.UI.Base;

/// <summary>Scales a rectangle and its row or column from the design to the canvas, each time that its node is enabled.</summary>
public sealed class DesignAdapter : Component
{
    const string TAG = "[UI][DesignAdapter]";

    public AspectMethod widthAspectMethod;
    public AspectMethod heightAspectMethod;

    /// <summary>For what a layout leaves free between and beside its children.</summary>
    public AspectMethod layoutHAspectMethod;

    /// <summary>For what a layout leaves free between, above and below its children.</summary>
    public AspectMethod layoutVAspectMethod;
    public bool enableDebugLog;

    DesignMetrics? _designMetrics;
    float _originLayoutSpacing;
    Vector4 _originLayoutPadding;

    public Action? OnLayoutUpdated { get; set; }

    public Rect RectFrame => Node.Rect!;

    /// <summary>The authored width and height.</summary>
    public Vector2 OriginalSize { get; private set; }

    /// <summary>Of the canvas that the node lies on, in its own units; zero when it lies on none.</summary>
    public Vector2 CanvasSize => Initialize()?.CanvasSize ?? Vector2.Zero;

    public void UpdateLayout()
    {
        if (Initialize() is not { } metrics)
            return;
        var size = new Vector2(
            metrics.CalculateAdaptedValue(OriginalSize.X, widthAspectMethod), metrics.CalculateAdaptedValue(OriginalSize.Y, heightAspectMethod));
        bool fillsParent = RectFrame.AnchorMin == Vector2.Zero && RectFrame.AnchorMax == Vector2.One;
        if (size != OriginalSize && !fillsParent)
            RectFrame.SizeDelta = size;
        if (Get<LineLayout>() is { } layout)
            Adapt(layout, metrics);
        if (enableDebugLog)
            Log.D($"{TAG} [{Node.Name}] {OriginalSize} became {RectFrame.Width} x {RectFrame.Height} on {metrics.CanvasSize}");
        OnLayoutUpdated?.Invoke();
    }

    public void ResetToOriginal() => _designMetrics?.ResetToOriginal();

    protected override void OnEnable() => UpdateLayout();

    void Adapt(LineLayout layout, DesignMetrics metrics)
    {
        float across = metrics.CalculateAdaptedValue(1, layoutHAspectMethod), down = metrics.CalculateAdaptedValue(1, layoutVAspectMethod);
        layout.spacing = _originLayoutSpacing * (layout is RowLayout ? across : down);
        layout.padding = Vector4.Truncate(_originLayoutPadding * new Vector4(across, down, across, down));
        RectFrame.Rebuild();
    }

    /// <summary>Notes what was authored, the first time.</summary>
    DesignMetrics? Initialize()
    {
        if (_designMetrics is not null)
            return _designMetrics;
        try
        {
            _designMetrics = DesignMetrics.Create(this);
        }
        catch (InvalidOperationException fault)
        {
            Log.E($"{TAG} [{Node.Name}] Initialization failed: {fault.Message}");
            return null;
        }
        OriginalSize = new Vector2(RectFrame.Width, RectFrame.Height);
        if (Get<LineLayout>() is { } layout)
            (_originLayoutSpacing, _originLayoutPadding) = (layout.spacing, layout.padding);
        return _designMetrics;
    }
}
