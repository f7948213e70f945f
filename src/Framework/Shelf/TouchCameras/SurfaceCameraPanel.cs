using System.Globalization;
using Engine;

namespace TQ;

/// <summary>A window with which a tester tries out the scene's surface camera. It can be dragged away.</summary>
public sealed class SurfaceCameraPanel : Component, IDrag
{
    [At("interactable")] Button _interactable = null!;
    [At("height")] TextField _height = null!;
    [At("surface")] Button _surface = null!;
    [At("cursor")] Button _cursor = null!;
    [At("top")] Button _top = null!;

    static SurfaceTouchCamera Camera => Scene.FindComponent<SurfaceTouchCamera>()!;

    protected override void OnWake()
    {
        _interactable.AddListener(static () => Camera.interactable = !Camera.interactable);
        _surface.AddListener(MoveSurface);
        _cursor.AddListener(static () => Camera.showCursor = !Camera.showCursor);
        _top.AddListener(static () => Camera.ActiveTopDownCameraOp());
        foreach (var button in new[] { _interactable, _surface, _cursor, _top })
            button.AddListener(Show);
        Show();
    }

    void IDrag.OnDrag(PointerEvent e) => Node.Rect!.AnchoredPosition += e.Delta / Node.GetAbove<Canvas>()!.ScaleFactor;

    void MoveSurface()
    {
        if (float.TryParse(_height.Value, CultureInfo.InvariantCulture, out float height))
            Camera.surfaceCenter.Y = height;
    }

    void Show()
    {
        Write(_interactable, $"Camera Interactable:{Camera.interactable}");
        Write(_surface, "UpdateSurface");
        Write(_cursor, $"Cursor:{Camera.showCursor}");
        Write(_top, "TopDownCamera");
        _height.Value = Camera.surfaceCenter.Y.ToString("f1", CultureInfo.InvariantCulture);
    }

    static void Write(Button button, string text) => button.Node.Find<Text>("text")!.Value = text;
}
