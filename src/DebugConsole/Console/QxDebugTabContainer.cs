namespace QXGame;

/// <summary>Knows all tabs of the workbench, and which one is in front.</summary>
public sealed class QxDebugTabContainer : QxDebugBase
{
    public const string Category = "!页面切换";

    readonly Dictionary<QxDebugTab, QxDebugItemBase> _items = [];
    QxDebugTab _current;

    /// <summary>By the number of the tab.</summary>
    public static IReadOnlyList<string> TabDisplayNames { get; } =
    [
        "", "关卡", "相机", "系统", "界面", "云控", "操作", "音频", "热更", "其他", "拯救", "体验", "震动", "正反馈", "UA", "文档", "每日", "",
    ];

    /// <summary>Empty before the first tab is chosen.</summary>
    public string CurrentTabDisplayName => TabDisplayNames[(int)_current];

    /// <summary>The tab in front, if there is one.</summary>
    internal QxDebugItemBase? Current => _items.GetValueOrDefault(_current);

    /// <summary>Takes the place of an earlier item for the same tab.</summary>
    public void RegisterTab(QxDebugItemBase item) => _items[item.Tab] = item;

    /// <summary>The buttons that bring the tabs to the front.</summary>
    public IEnumerable<ConsoleOption> BuildTabOptions()
    {
        for (var tab = QxDebugTab.None + 1; tab < QxDebugTab.Count; tab++)
        {
            var chosen = tab;
            yield return new ConsoleOption(
                this, tab.ToString(), new QxDebugOptionAttribute(Category, (int)tab, TabDisplayNames[(int)tab]), () => SwitchTab(chosen, true));
        }
    }

    /// <param name="force">Also makes the rows of the present tab anew.</param>
    public void SwitchTab(QxDebugTab tab, bool force)
    {
        if (tab == _current && !force)
            return;
        _current = tab;
        OnPropertyChanged();
    }
}
