using System.Numerics;
using Engine;

namespace Pelko.UI;

/// <summary>A popup with a title, a text and buttons. It stands in the safe area and shrinks where that is too small.</summary>
public abstract class DialogBase : PopupBase
{
    [At("panel/title")] public AutoSizeText title = null!;
    [At("panel/summary")] public AutoSizeText desc = null!;
    [At("panel/operation")] public DialogOperation operation = null!;

    /// <summary>Their clicks answer. They may be buttons of the row.</summary>
    public PelkoButton primaryButton = null!, secondaryButton = null!;

    Vector2 _scale;
    bool _isInitialized;

    public sealed override void Open() => Refresh();

    public virtual void Refresh()
    {
        title.Refresh();
        desc.Refresh();
        operation.Refresh();
        PlaceCloseButton(PelkoUIRoot.Instance.IsRtl);
        Fit();
    }

    /// <summary>Gives the close button another picture.</summary>
    public void ApplyStyle(DialogTheme style)
    {
        if (PelkoApp.SetIconToImage(style.closeIconStyle.imagePath, closeIcon))
            closeIcon.Color = style.closeIconStyle.imageColor;
    }

    /// <summary>Properties that are not given leave what the template says.</summary>
    protected void Init(AutoSizeTextProps? titleProps, AutoSizeTextProps? summaryProps, PelkoButtonProps? primary, PelkoButtonProps? secondary)
    {
        _isInitialized = true;
        title.Init(titleProps);
        desc.Init(summaryProps);
        operation.Init(primary, secondary);
    }

    protected void OnClick(Action primary, Action secondary, Action close)
    {
        primaryButton.OnClick += primary;
        secondaryButton.OnClick += secondary;
        closeButton.AddListener(close);
    }

    protected override void OnWake() => _scale = panel.Node.LocalScale;

    protected override void OnStart()
    {
        if (!_isInitialized)
            Refresh();
    }

    /// <summary>Leaves the lower edge free, where games show banners.</summary>
    void Fit()
    {
        float high = UIUtils.GetCanvasSize(Node).Y, unit = high / Screen.Height;
        float width = Screen.SafeArea.Width * unit, height = Screen.SafeArea.Height * unit - UIDialogViewDefine.SCREEN_HEIGHT_DIFFERENCE;
        rectFrame.SetSize(width, height);
        rectFrame.AnchoredPosition = new(0, Screen.SafeArea.Y * unit + UIDialogViewDefine.SCREEN_HEIGHT_DIFFERENCE + (height - high) / 2);
        float across = width - UIDialogViewDefine.VIEW_LEFT_SIDE - UIDialogViewDefine.VIEW_RIGHT_SIDE;
        float down = height - UIDialogViewDefine.VIEW_TOP_SIDE - UIDialogViewDefine.VIEW_BOTTOM_SIDE;
        panel.Rebuild();
        panel.Node.LocalScale = _scale * (panel.Width > across ? across / panel.Width : MathF.Min(down / panel.Height, 1));
    }
}
