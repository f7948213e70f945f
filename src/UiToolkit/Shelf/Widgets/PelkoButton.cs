using System.Numerics;
using Engine;

namespace Pelko.UI;

public sealed class PelkoButtonProps
{
    /// <summary>For owners that show which of several buttons is chosen.</summary>
    public string activePath = "";

    /// <inheritdoc cref="activePath"/>
    public string inactivePath = "";
    public string leadingPath = "";
    public string actionKey = "";
    public string trailingPath = "";
    public string infoKey = "";
    public string styleCode = "";
}

/// <summary>
/// A button that shows up to four parts in a row: an icon, what it does, a second icon, what it costs. Parts without content are hidden,
/// and what is too wide shrinks.
/// </summary>
public sealed class PelkoButton : PelkoUIBase
{
    const float FIRST_GAP = 24, NORMAL_GAP = 8;
    const float WIDTH_THRESHOLD = 540, LARGE_PADDING = 28, SMALL_PADDING = 16;
    const string DEFAULT_STYLECODE = "Default:Primary";

    /// <summary>How much of the row each half may take when there are both.</summary>
    const float FirstShare = 0.6f / 1.1f, SecondShare = 0.5f / 1.1f;

    [At(".")] public Image backgroundImage = null!;
    [At(".")] public Button button = null!;
    [At("group")] public RowLayout layoutGroup = null!;
    [At("group/leading")] public Image leadingImage = null!;
    [At("group/before_action")] public Rect beforeActionGap = null!;

    /// <summary>Becomes as large as the text in it.</summary>
    [At("group/action")] public Rect actionRectFrame = null!;
    [At("group/action/text")] public Text actionText = null!;
    [At("group/before_trailing")] public Rect beforeTrailingGap = null!;
    [At("group/trailing")] public Image trailingImage = null!;
    [At("group/before_info")] public Rect beforeInfoGap = null!;

    /// <inheritdoc cref="actionRectFrame"/>
    [At("group/info")] public Rect infoRectFrame = null!;
    [At("group/info/text")] public Text infoText = null!;
    [Optional] public string leadingImagePath = "";
    [Optional] public string actionKey = "";
    [Optional] public string trailingImagePath = "";
    [Optional] public string infoKey = "";

    Vector2 _leadingSize, _trailingSize;
    bool _isInitialized;

    /// <summary>What a click does. Listeners are isolated from each other.</summary>
    public Action? OnClick { get; set; }

    Node[] Parts => [leadingImage.Node, actionRectFrame.Node, trailingImage.Node, infoRectFrame.Node];

    /// <summary>From now on the button shows only what <see cref="Refresh"/> makes of the given values. Without any, or without a style, it keeps its own.</summary>
    public void Init(PelkoButtonProps? props)
    {
        _isInitialized = true;
        if (props is null)
            return;
        styleCode = props.styleCode == "" ? styleCode : props.styleCode;
        (leadingImagePath, actionKey, trailingImagePath, infoKey) = (props.leadingPath, props.actionKey, props.trailingPath, props.infoKey);
    }

    public void Refresh()
    {
        if (PelkoTheme.FindStyle(styleCode, static (theme, id) => theme.GetButtonStyle(id)) is { } style)
            ApplyStyle(style);
        Show(leadingImage, leadingImagePath);
        Show(actionText, actionRectFrame, actionKey);
        Show(trailingImage, trailingImagePath);
        Show(infoText, infoRectFrame, infoKey);
        Fit();
    }

    /// <summary>Whether the parts stand from the right.</summary>
    public void SetRtl(bool isRtl)
    {
        layoutGroup.reversed = isRtl;
        layoutGroup.Node.Rect!.Rebuild();
    }

    public void SetLeadingVisible(bool visible) => SetVisible(leadingImage.Node, visible);

    public void SetActionVisible(bool visible) => SetVisible(actionRectFrame.Node, visible);

    public void SetTrailingVisible(bool visible) => SetVisible(trailingImage.Node, visible);

    public void SetInfoVisible(bool visible) => SetVisible(infoRectFrame.Node, visible);

    public void ApplyStyle(PelkoButtonStyle style)
    {
        backgroundImage.Sprite = PelkoApp.LoadSprite(style.activeDecorator.backgroundImagePath);
        backgroundImage.Color = style.activeDecorator.backgroundColor;
    }

    protected override void OnWake()
    {
        button.AddListener(() => Isolated.Raise(OnClick));
        (_leadingSize, _trailingSize) = (SizeOf(leadingImage), SizeOf(trailingImage));
    }

    protected override void OnStart()
    {
        if (_isInitialized)
            return;
        styleCode = styleCode == "" ? DEFAULT_STYLECODE : styleCode;
        Refresh();
    }

    static Vector2 SizeOf(Image icon) => new(icon.Node.Rect!.Width, icon.Node.Rect.Height);

    void Show(Image icon, string path)
    {
        var sprite = PelkoApp.LoadSprite(path);
        icon.Sprite = sprite ?? icon.Sprite;
        SetVisible(icon.Node, sprite is not null);
    }

    void Show(Text text, Rect part, string key)
    {
        text.Value = key == "" ? "" : PelkoApp.GetText(key) ?? "";
        SetVisible(part.Node, text.Value != "");
    }

    void SetVisible(Node part, bool visible)
    {
        part.Active = visible;
        Rect[] gaps = [beforeActionGap, beforeTrailingGap, beforeInfoGap];
        for (int i = 0; i < gaps.Length; i++)
        {
            float width = GetMargin(i + 1);
            gaps[i].Node.Active = width > 0;
            gaps[i].SetSize(width, gaps[i].Height);
        }
    }

    /// <summary>The gap before a part but the first, which it has only when the part before it is seen too.</summary>
    float GetMargin(int index)
    {
        var parts = Parts;
        if (!parts[index].Active || !parts[index - 1].Active)
            return 0;
        return Array.FindIndex(parts, static part => part.Active) == index - 1 ? FIRST_GAP : NORMAL_GAP;
    }

    void Fit()
    {
        float width = rectFrame.Width, padding = width > WIDTH_THRESHOLD ? LARGE_PADDING : SMALL_PADDING;
        float room = MathF.Max(width - 2 * padding, 0);
        var parts = Parts;
        bool hasFirst = parts[0].Active || parts[1].Active, hasSecond = parts[2].Active || parts[3].Active;
        Fit(leadingImage, _leadingSize, actionText, actionRectFrame, hasSecond ? room * FirstShare - FIRST_GAP : room - GetMargin(1));
        Fit(trailingImage, _trailingSize, infoText, infoRectFrame, hasFirst ? room * SecondShare - FIRST_GAP : room - GetMargin(3));
    }

    /// <summary>Scales an icon and the text after it down to the room that they have together.</summary>
    static void Fit(Image icon, Vector2 iconSize, Text text, Rect part, float room)
    {
        float wanted = (icon.Node.Active ? iconSize.X : 0) + text.PreferredSize.X;
        float scale = wanted > room ? MathF.Max(room, 0) / wanted : 1;
        icon.Node.Rect!.SetSize(iconSize.X * scale, iconSize.Y * scale);
        text.Node.LocalScale = new Vector2(scale);
        part.SetSize(text.Node.Rect!.Width * scale, text.Node.Rect.Height * scale);
    }
}
