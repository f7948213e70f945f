using Engine;

namespace QXGame;

/// <summary>
/// The workbench on the screen: the buttons of the tabs and the rows of the one in front, a strip of pinned rows over the game, and a
/// corner to touch that opens the panel again. Its own camera shows it over all views.
/// </summary>
public sealed class ConsolePanel : Component, IKeyboard
{
    /// <summary>How often all options in sight are read anew, since the game goes on below them.</summary>
    const double ReadSeconds = 0.5;

    /// <summary>What the rows are made from.</summary>
    public Template heading = null!, value = null!, toggle = null!, number = null!, text = null!, color = null!, action = null!;
    public Template tab = null!;

    [At("panel")] Node _panel = null!;
    [At("panel/safe_area/btn_close")] Button _close = null!;
    [At("panel/safe_area/pinned")] Text _pinned = null!;
    [At("panel/safe_area/list/content")] Node _content = null!;
    [At("panel/safe_area/list/content/tabs")] Node _tabs = null!;
    [At("pins")] Node _pins = null!;
    [At("entry")] Button _open = null!;

    readonly List<ConsoleRow> _rows = [];
    QxDebugItemBase? _item;
    double _read;

    public ConsoleEntry Entry => _open.Get<ConsoleEntry>()!;

    static QxDebugTabContainer Tabs => QxDebug.Container;

    public void Show()
    {
        _panel.Active = true;
        Input.Keyboard = this;
        Entry.Calm();
        RefreshRows();
    }

    public void Hide()
    {
        _panel.Active = false;
        if (Input.Keyboard == this)
            Input.Keyboard = null;
    }

    protected override void OnWake()
    {
        _close.AddListener(Hide);
        _open.AddListener(Show);
        foreach (var option in Tabs.BuildTabOptions())
            tab.Instantiate(_tabs, option.Name).Get<TabButton>()!.Bind(option);
        Tabs.PropertyChanged += Fill;
        Fill();
    }

    protected override void OnDestroy()
    {
        Hide();
        Tabs.PropertyChanged -= Fill;
        Follow(null);
    }

    protected override void OnUpdate()
    {
        // A field that is left gives the keyboard to nobody.
        if (_panel.Active)
            Input.Keyboard ??= this;
        if (RealClock.Now - _read >= ReadSeconds && (_panel.Active || _pins.Children.Count > 0))
            RefreshRows();
    }

    void IKeyboard.OnKey(KeyPress press)
    {
        if (press.Key == Key.Escape)
            Hide();
    }

    /// <summary>Makes the rows of the tab in front, but for those that are pinned.</summary>
    void Fill()
    {
        foreach (var button in _tabs.GetAll<TabButton>())
            button.ShowSelected(Tabs.CurrentTabDisplayName);
        foreach (var old in _content.Children.Where(node => node != _tabs))
            old.Destroy();
        _rows.RemoveAll(row => !IsPinned(row));
        TellPins();
        Follow(Tabs.Current);
        if (_item is null)
        {
            heading.Instantiate(_content).Get<Text>()!.Value = "Choose a tab to see its options";
            return;
        }
        string? category = null;
        foreach (var option in ConsoleOption.Of(_item).Where(option => !_rows.Exists(row => row.Option.Owner == _item && row.Option.Name == option.Name)))
        {
            if (option.Declared.Category != category)
                heading.Instantiate(_content).Get<Text>()!.Value = category = option.Declared.Category;
            Add(option);
        }
    }

    void Follow(QxDebugItemBase? item)
    {
        _item?.PropertyChanged -= RefreshRows;
        _item = item;
        _item?.PropertyChanged += RefreshRows;
    }

    void Add(ConsoleOption option)
    {
        var row = TemplateFor(option).Instantiate(_content, option.Name).Get<ConsoleRow>()!;
        row.Bind(option);
        row.Acted += RefreshRows;
        row.Held += Pin;
        _rows.Add(row);
    }

    Template TemplateFor(ConsoleOption option) => option switch
    {
        { Run: not null } => action,
        { CanWrite: false } => value,
        _ when option.Type == typeof(bool) => toggle,
        _ when option.Type == typeof(string) => text,
        _ when option.Type == typeof(Color) => color,
        _ => number,
    };

    bool IsPinned(ConsoleRow row) => row.Node.Parent == _pins;

    /// <summary>Moves a row to the strip over the game, or a pinned one back.</summary>
    void Pin(ConsoleRow row)
    {
        if (IsPinned(row))
        {
            row.Node.Destroy();
            _rows.Remove(row);
            Fill();
        }
        else
        {
            row.Node.SetParent(_pins);
            TellPins();
        }
    }

    void TellPins()
    {
        int count = _rows.Count(IsPinned);
        _pinned.Value = count == 0 ? "Hold a row to pin it over the game" : $"{count} pinned over the game: hold there to take back";
    }

    void RefreshRows()
    {
        _read = RealClock.Now;
        foreach (var row in _rows.ToArray())
            row.Refresh();
    }
}
