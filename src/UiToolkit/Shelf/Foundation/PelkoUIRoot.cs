using Engine;

namespace Pelko.UI;

/// <summary>
/// Where a host that has places of its own for dialogs and effects tells them, on a node of its interface. Without such a node there is
/// a root with none of them, and what is asked of them does nothing.
/// </summary>
public sealed class PelkoUIRoot : Component
{
    static readonly Static<PelkoUIRoot> _current = new();

    public Node? Root;
    public Node? Mask;
    public Node? ContentNode;
    public Node? PopUpNode;
    public Node? FxNode;
    public Canvas? PelkoCanvas;
    public Camera? PelkoCamera;

    bool? _isRtl;

    /// <summary>The first that woke, or one that is made now.</summary>
    public static PelkoUIRoot Instance => _current.Value is { } root && root.IsAlive() ? root : _current.Value = new Node("PelkoUIRoot").Add<PelkoUIRoot>();

    /// <summary>Whether widgets lay themselves out from the right: as the language is read, until the host says otherwise.</summary>
    public bool IsRtl
    {
        get => _isRtl ?? Localization.IsRightToLeft;
        set => _isRtl = value;
    }

    /// <summary>Mirrors an arrow or the like in what is laid out from the right.</summary>
    public static void Turn(Node icon, bool isRtl) => icon.LocalScale = new(isRtl ? -1 : 1, 1);

    /// <summary>Shows the mask when a popup is there.</summary>
    public void AddToPopUp()
    {
        if (PopUpNode?.Children.Count > 0)
            ShowMask();
    }

    /// <summary>Hides the mask when no popup is left but the one that is leaving.</summary>
    public void RemoveFromPopUp()
    {
        if (PopUpNode?.Children.Count < 2)
            HideMask();
    }

    public void ShowMask() => Mask?.Active = true;

    public void HideMask() => Mask?.Active = false;

    public void UpdateMaskColor(Color color) => Mask?.Get<Image>()?.Color = color;

    /// <summary>Keeps the height of the design on tablets, its width on phones.</summary>
    public void Init(CanvasScaler canvasScaler) => canvasScaler.Match = UIUtils.GetDeviceType() == DeviceType.Pad ? 1 : 0;

    protected override void OnWake()
    {
        if (!_current.Value.IsAlive())
            _current.Value = this;
    }
}
