using Engine;

namespace Pelko.UI;

/// <summary>What an <see cref="AppBar"/> shows. Colours are always applied, so that one left out is transparent.</summary>
public sealed class AppBarProps
{
    /// <summary>As it is, without translation. Null leaves the template's.</summary>
    public string? Title;
    public Color TitleColor;
    public Color BackgroundColor;
    public string BackgroundPath = "";

    /// <summary>Its leading path is the icon of the button at the bar's begin.</summary>
    public PelkoButtonProps? LeadingAction;

    /// <summary>Null for the icon's own colours.</summary>
    public Color? LeadingActionColor;

    /// <summary>Icons at the bar's end, at most as many as it has buttons.</summary>
    public List<PelkoButtonProps> Actions = [];
}

/// <summary>What the buttons of an <see cref="AppBar"/> do. One that does nothing is not seen.</summary>
public sealed class AppBarRequest
{
    public Action? LeadingAction;
    public Action[] Actions = [];
}

/// <summary>The title bar of a page, with a button that leads back and others at its end.</summary>
public sealed class AppBar : PelkoUIBase
{
    const float LeadingPlace = 80;

    [At("title")] public Text txtTitle = null!;
    [At(".")] public Image backgroundImage = null!;
    [At("leading")] public Button btnLeading = null!;
    [At("leading/icon")] public Image imgLeading = null!;
    [At("actions")] public RowLayout actionsGroup = null!;
    public Button[] btnActions = [];

    /// <summary>The icon of each button.</summary>
    public Image[] imgActions = [];
    public bool isRTL;

    public void Init(AppBarProps props, AppBarRequest? request = null)
    {
        txtTitle.Value = props.Title ?? txtTitle.Value;
        txtTitle.Color = props.TitleColor;
        backgroundImage.Sprite = PelkoApp.LoadSprite(props.BackgroundPath);
        backgroundImage.Color = props.BackgroundColor;
        Show(btnLeading, imgLeading, props.LeadingAction, request?.LeadingAction, props.LeadingActionColor);
        actionsGroup.Node.Active = props.Actions.Count > 0;
        for (int i = 0; i < props.Actions.Count; i++)
            Show(btnActions[i], imgActions[i], props.Actions[i], request?.Actions.ElementAtOrDefault(i));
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

    static void Put(Rect frame, float side, float place)
    {
        (frame.AnchorMin, frame.AnchorMax) = (frame.AnchorMin with { X = side }, frame.AnchorMax with { X = side });
        frame.AnchoredPosition = frame.AnchoredPosition with { X = place };
    }

    static void Show(Button button, Image icon, PelkoButtonProps? props, Action? click, Color? color = null)
    {
        button.interactable = click is not null;
        icon.Color = click is null ? Color.Clear : color ?? Color.White;
        if (click is null)
            return;
        PelkoApp.SetIconToImage(props?.leadingPath, icon);
        button.AddListener(click);
    }
}
