/*
 * Shows a row of icon buttons of which one is selected, and tells observers which. Init must come
 * first: it keeps the props, loads the pictures and ties each button to SetSelectedButton, which
 * has nothing to work with before. Clicks and calls from outside thus take the same way through
 * Select, which redraws the icons one by one and then publishes the number. Setters given null
 * leave the present value alone.
 */
using System.Numerics;
using System.Reactive.Linq;
using System.Reactive.Subjects;
using Engine;

namespace Pelko.UI;

/// <summary>
/// The values serve as indices into _heights, so both must keep the same order and length.
/// </summary>
public enum NavigationBarSize
{
    Small,
    Middle,
    Large,
}

public sealed class NavigationProps
{
    /// <summary>One for each button, with its icon while it is selected and while it is not.</summary>
    public List<PelkoButtonProps>? Actions;
    public Color? ActiveColor;
    public Color? InactiveColor;

    /// <summary>Counts for <see cref="NavigationBarOld.SetSize"/>.</summary>
    public NavigationBarSize Size;
    public Color? BackgroundColor;
    public string BackgroundPath = "";
}

/// <summary>Holds nothing yet.</summary>
public sealed class NavigationBarRequest;

/// <summary>A bar of icons; the selected one has another colour and picture.</summary>
public sealed class NavigationBarOld : PelkoUIBase
{
    static readonly float[] _heights = [48, 64, 80];

    public Image _backgroundImage = null!;
    public List<Button> _actionButtons = [];

    /// <summary>The icon of each button.</summary>
    public List<Image> _actionImages = [];

    /// <summary>
    /// A plain subject doesn't replay: whoever subscribes after a selection hears only of the next
    /// one.
    /// </summary>
    readonly Subject<int> _selectedButtonSubject = new();
    NavigationProps? _props;

    /// <summary>The number of each button that is selected, when it is seen so.</summary>
    public IObservable<int> SelectedButtonObservable => _selectedButtonSubject.AsObservable();

    /// <exception cref="NullReferenceException">There are no actions.</exception>
    public async Task Init(NavigationProps props, NavigationBarRequest? request = null)
    {
        _props = props;
        // Hides the background while its picture loads. Without a BackgroundColor it stays clear,
        // because null changes nothing.
        SetBackgroundColor(Color.Clear);
        if (props.BackgroundPath != "")
            SetBackgroundImage(await AssetUtils.Instance.LoadSprite(props.BackgroundPath));
        SetBackgroundColor(props.BackgroundColor);
        if (props.Actions is not { } actions)
            throw new NullReferenceException("NavigationBar: props.Actions 为 null");
        for (int i = 0; i < Math.Min(actions.Count, _actionButtons.Count); i++)
        {
            // A for loop has one variable for all rounds. Without this copy, with three actions
            // and three buttons, each click would pass 3, which SetSelectedButton ignores.
            int index = i;
            await Show(i, props.InactiveColor ?? Color.White, actions[i].inactivePath);
            // Keeps a second Init from making one click select twice; it also drops listeners that
            // others have added.
            _actionButtons[i].RemoveAllListeners();
            _actionButtons[i].AddListener(() => SetSelectedButton(index));
        }
        foreach (var button in _actionButtons)
            button.Node.Active = true;
    }

    /// <summary>A number that no button has changes nothing.</summary>
    public void SetSelectedButton(int index)
    {
        if (_props?.Actions is null)
            Log.E("SetSelectedButton: _props 为 null");
        else if (index >= 0 && index < _actionButtons.Count)
            Select(index, _props, _props.Actions).Forget();
    }

    /// <summary>Moves the bar down.</summary>
    public void SetSafeOffset(float offsetY) => rectFrame.AnchoredPosition -= new Vector2(0, offsetY);

    public void SetSize(NavigationBarSize size)
    {
        // Keeps undefined values from indexing past _heights; they leave the size as it is.
        // Middle, for example, gives 64.
        if (Enum.IsDefined(size))
            rectFrame.SetSize(rectFrame.Width, _heights[(int)size]);
    }

    public void SetWidth(float width) => rectFrame.SetSize(width, rectFrame.Height);

    public void SetBackgroundImage(Sprite? sprite) => _backgroundImage.Sprite = sprite ?? _backgroundImage.Sprite;

    public void SetBackgroundColor(Color? color) => _backgroundImage.Color = color ?? _backgroundImage.Color;

    protected override void OnDestroy()
    {
        foreach (var button in _actionButtons)
            button.RemoveAllListeners();
    }

    async Task Select(int index, NavigationProps props, List<PelkoButtonProps> actions)
    {
        for (int i = 0; i < Math.Min(actions.Count, _actionButtons.Count); i++)
        {
            bool isSelected = i == index;
            await Show(i, isSelected ? props.ActiveColor : props.InactiveColor, isSelected ? actions[i].activePath : actions[i].inactivePath);
        }
        // Comes after the last icon has been awaited, so observers find the bar redrawn; if a load
        // throws, they hear nothing.
        _selectedButtonSubject.OnNext(index);
        Log.I($"NavigationBar: 按钮 {index} 被选中");
    }

    async Task Show(int index, Color? color, string path)
    {
        if (_actionImages.ElementAtOrDefault(index) is not { } icon)
        {
            Log.W($"SetSelectedButton: 按钮 {index} 的 _actionImages[i] 为 null");
            return;
        }
        var sprite = await AssetUtils.Instance.LoadSprite(path);
        // Waits for the load so that colour and picture change together. If there is no picture,
        // the colour still changes and the old picture stays.
        icon.Color = color ?? icon.Color;
        if (sprite is null)
            return;
        icon.Sprite = sprite;
        // Must follow the new sprite, whose size it takes; the two pictures of a button may differ
        // in size.
        icon.SetNativeSize();
    }
}
