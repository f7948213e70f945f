using System.Reactive.Linq;
using System.Reactive.Subjects;
using Engine;

namespace Pelko.UI;

public enum NavigationBarSize
{
    Small,
    Middle,
    Large,
}

public sealed class NavigationProps
{
    /// <summary>One for each button, with its icon while it is selected and while it is not.</summary>
    public List<PelkoButtonProps> Actions = [];
    public Color? ActiveColor;
    public Color? InactiveColor;
    public Color? BackgroundColor;
    public string BackgroundPath = "";
}

/// <summary>A bar of icons; the selected one has another colour and picture.</summary>
public sealed class NavigationBarOld : PelkoUIBase
{
    static readonly float[] _heights = [48, 64, 80];

    public Image _backgroundImage = null!;
    public List<Button> _actionButtons = [];

    /// <summary>The icon of each button.</summary>
    public List<Image> _actionImages = [];

    readonly Subject<int> _selectedButtonSubject = new();
    NavigationProps _props = new();

    /// <summary>The number of each button that is selected, when it is seen so.</summary>
    public IObservable<int> SelectedButtonObservable => _selectedButtonSubject.AsObservable();

    /// <summary>Nothing is selected yet.</summary>
    public void Init(NavigationProps props)
    {
        _props = props;
        _backgroundImage.Color = props.BackgroundColor ?? Color.Clear;
        PelkoApp.SetIconToImage(props.BackgroundPath, _backgroundImage);
        Show(selected: -1);
        for (int i = 0; i < Math.Min(props.Actions.Count, _actionButtons.Count); i++)
        {
            int index = i;
            _actionButtons[i].RemoveAllListeners();
            _actionButtons[i].AddListener(() => SetSelectedButton(index));
        }
    }

    /// <summary>A number that no button has changes nothing.</summary>
    public void SetSelectedButton(int index)
    {
        if (index < 0 || index >= _actionButtons.Count)
            return;
        Show(index);
        _selectedButtonSubject.OnNext(index);
        Log.I($"NavigationBar: 按钮 {index} 被选中");
    }

    /// <summary>What is none of the sizes changes nothing.</summary>
    public void SetSize(NavigationBarSize size)
    {
        if (Enum.IsDefined(size))
            rectFrame.SetSize(rectFrame.Width, _heights[(int)size]);
    }

    void Show(int selected)
    {
        foreach (var (i, (icon, action)) in _actionImages.Zip(_props.Actions).Index())
        {
            bool isSelected = i == selected;
            icon.Color = (isSelected ? _props.ActiveColor : _props.InactiveColor) ?? Color.White;
            if (PelkoApp.SetIconToImage(isSelected ? action.activePath : action.inactivePath, icon))
                icon.SetNativeSize();
        }
    }
}
