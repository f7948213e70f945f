using System.Numerics;
using Engine;

namespace Pelko.UI;

public enum AppBarSize
{
    Small,
    Middle,
    Large,
}

public enum LeadActionType
{
    None,
    Back,
    Close,
}

/// <summary>What an <see cref="AppBar"/> shows. Colours are always applied, so that one left out is transparent.</summary>
public sealed class AppBarProps
{
    /// <summary>As it is, without translation.</summary>
    public string? Title { get; set; }

    public Color TitleColor { get; set; }

    public Color BackgroundColor { get; set; }

    public string BackgroundPath { get; set; } = "";

    /// <summary>Its leading path is the icon of the button at the bar's begin.</summary>
    public PelkoButtonProps? LeadingAction { get; set; }

    public Color? LeadingActionColor { get; set; }

    /// <summary>Icons at the bar's end, at most as many as it has buttons.</summary>
    public List<PelkoButtonProps>? Actions { get; set; }

    public AppBarSize Size { get; set; }

    public bool Subpage { get; set; }
}

/// <summary>What the buttons of an <see cref="AppBar"/> do. One that does nothing is not seen.</summary>
public sealed class AppBarRequest
{
    public LeadActionType LeadingActionType;
    public Action? LeadingAction;
    public Action[]? Actions;
}

/// <summary>The title bar of a page, with a button that leads back and others at its end.</summary>
public sealed class AppBar : PelkoUIBase
{
    const float LeadingPlace = 80;

    [At("title")] public Text txtTitle = null!;
    [At(".")] public Image? backgroundImage;
    [At("leading")] public Button btnLeading = null!;
    [At("leading/icon")] public Image? imgLeading;
    [At("actions")] public RowLayout actionsGroup = null!;
    public Button[]? btnActions;

    /// <summary>The icon of each button.</summary>
    public Image[]? imgActions;
    public bool isRTL;

    /// <returns>Ends when everything is shown, or with what went wrong on the way.</returns>
    public async Task Init(AppBarProps props, AppBarRequest? request = null)
    {
        SetTitleText(props.Title);
        SetTitleTextColor(props.TitleColor);
        SetBackgroundImage(await AssetUtils.Instance.LoadSprite(props.BackgroundPath));
        SetBackgroundColor(props.BackgroundColor);
        await Show(btnLeading, imgLeading, props.LeadingAction, request?.LeadingAction);
        if (request?.LeadingAction is not null)
            SetBtnLeadingImageColor(props.LeadingActionColor);
        int count = props.Actions?.Count ?? 0;
        actionsGroup.Node.Active = count > 0;
        for (int i = 0; i < count; i++)
            await Show(btnActions![i], imgActions![i], props.Actions![i], request?.Actions?.ElementAtOrDefault(i));
    }

    /// <summary>Puts the leading button to the side where reading begins, and the others to its end.</summary>
    /// <returns>1 from left to right, -1 from right to left.</returns>
    public float UpdateLayout()
    {
        float direction = isRTL ? -1 : 1, begin = isRTL ? 1 : 0;
        Put(btnLeading.Node.Rect!, begin, direction * LeadingPlace);
        btnLeading.Node.LocalScale = new(direction, 1);
        var end = actionsGroup.Node.Rect!;
        Put(end, 1 - begin, -direction * MathF.Abs(end.AnchoredPosition.X));
        end.Pivot = end.Pivot with { X = 1 - begin };
        (actionsGroup.align, actionsGroup.reversed) = (isRTL ? TextAlign.Left : TextAlign.Right, isRTL);
        end.Rebuild();
        return direction;
    }

    /// <summary>Moves the bar down.</summary>
    public void SetSafeOffset(float offset) => rectFrame.AnchoredPosition -= new Vector2(0, offset);

    public void SetBannerWidth(float width) => rectFrame.SetSize(width, rectFrame.Height);

    // What is not given, or not there, stays as it is.

    public void SetTitleText(string? title) => txtTitle.Value = title ?? txtTitle.Value;

    public void SetTitleTextColor(Color? color) => Tint(txtTitle, color);

    public Node GetTitleTextObj() => txtTitle.Node;

    /// <param name="sprite">Null for a plain background.</param>
    public void SetBackgroundImage(Sprite? sprite) => backgroundImage?.Sprite = sprite;

    public void SetBackgroundColor(Color? color) => Tint(backgroundImage, color);

    public void SetBtnLeadingImage(Sprite? sprite) => Show(imgLeading, sprite);

    public void SetBtnLeadingImageColor(Color? color) => Tint(imgLeading, color);

    public void SetBtnActionsImage(Sprite? sprite, int index) => Show(imgActions?.ElementAtOrDefault(index), sprite);

    public void SetBtnActionsImageColor(Color color, int index) => Tint(imgActions?.ElementAtOrDefault(index), color);

    protected override void OnDestroy() => btnLeading.RemoveAllListeners();

    static void Put(Rect frame, float side, float place)
    {
        (frame.AnchorMin, frame.AnchorMax) = (frame.AnchorMin with { X = side }, frame.AnchorMax with { X = side });
        frame.AnchoredPosition = frame.AnchoredPosition with { X = place };
    }

    static async Task Show(Button button, Image? icon, PelkoButtonProps? props, Action? click)
    {
        button.interactable = click is not null;
        Tint(icon, Color.Clear);
        if (click is null)
            return;
        Show(icon, props is null ? null : await AssetUtils.Instance.LoadSprite(props.leadingPath));
        Tint(icon, Color.White);
        button.AddListener(click);
    }

    static void Show(Image? icon, Sprite? sprite) => icon?.Sprite = sprite ?? icon.Sprite;

    static void Tint(Graphic? graphic, Color? color) => graphic?.Color = color ?? graphic.Color;
}
