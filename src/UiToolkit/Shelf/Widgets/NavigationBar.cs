/*
 * Builds a row of tappable items by cloning two templates inside the bar, and marks the tapped
 * one. Create fetches the bar and passes the spec to Initialize, which fills the row. A tap
 * travels from an item's button through OnTap to Select, which updates the look of the items
 * before it raises the spec's handler with the ID. Each view starts out unselected when it wakes.
 */
using Engine;

namespace Pelko.UI;

public sealed class NavigationBarItem
{
    public int ID;

    /// <summary>As it is, without translation.</summary>
    public string Title = "";

    /// <summary>The icon.</summary>
    public string Leading = "";
}

public sealed class NavigationBarSpec
{
    public Node? Container;
    public List<NavigationBarItem> Items = [];

    /// <summary>Hears the item's number with every tap.</summary>
    public Action<int>? OnItemSelected;
}

/// <summary>Leads to the pages of a program. The item that was tapped last is wider and says its name.</summary>
public sealed class NavigationBar : PelkoUIBase
{
    const string TemplatePath = "navigation/navigation_bar";

    [At("items")] public Node _itemContainer = null!;

    /// <summary>Inactive, as the divider is.</summary>
    [At("item")] public NavigationBarItemView _itemTemplate = null!;
    [At("divider")] public NavigationBarItemDivider _itemDividerTemplate = null!;

    readonly List<NavigationBarItemView> _items = [];
    Action<int>? _selectedHandler;

    /// <returns>Null when there is no such template.</returns>
    public static NavigationBar? Create(NavigationBarSpec spec)
    {
        var bar = PelkoAssetManager.GetComponent<NavigationBar>(TemplatePath, spec.Container);
        bar?.Initialize(spec);
        return bar;
    }

    /// <summary>
    /// Adds to the items already there and replaces the handler for all of them.
    /// </summary>
    public void Initialize(NavigationBarSpec spec)
    {
        _selectedHandler = spec.OnItemSelected;
        var look = PelkoTheme.Instance.Current?.navigationBarTheme;
        foreach (var item in spec.Items)
        {
            // A divider goes before each item but the bar's first, so three items get two
            // dividers.
            if (_items.Count > 0)
                Copy(_itemDividerTemplate).SetImage(look?.itemDivider);
            var view = Copy(_itemTemplate);
            view.Node.Name = $"item_{item.ID}";
            view.SetID(item.ID);
            view.SetTitle(item.Title);
            view.SetIcon(PelkoApp.LoadSprite(item.Leading));
            view.SetBackground(look?.selectedBackground);
            view.OnTap = Select;
            _items.Add(view);
        }
        // Runs after the loop, when the row has all its children to lay out.
        _itemContainer.Get<FlexibleRow>()?.LayoutChildren();
    }

    T Copy<T>(T template) where T : Component
    {
        // The templates are inactive, so a copy has to be switched on to be seen.
        var copy = template.Node.Clone(_itemContainer);
        copy.Active = true;
        return copy.Get<T>()!;
    }

    /// <summary>
    /// Compares IDs, not positions: items that share an ID are selected together.
    /// </summary>
    void Select(int id)
    {
        foreach (var item in _items)
            item.SetSelected(item.ID == id);
        Isolated.Raise(_selectedHandler, id);
    }
}

/// <summary>One item of a <see cref="NavigationBar"/>.</summary>
public sealed class NavigationBarItemView : PelkoUIBase
{
    const float SelectedWeight = 1.5f;

    [At("background")] public Image _background = null!;
    [At("content/icon")] public Image _icon = null!;
    [At("content/title")] public Text _txtTitle = null!;
    [At(".")] public Button _button = null!;
    [At(".")] public FlexChild _flexChild = null!;
    [At("content")] public FlexibleColumn _flexColumn = null!;

    /// <summary>
    /// The unselected weight, read once on waking. SetSelected multiplies this and not the current
    /// weight, so repeated selection doesn't add up: 2 becomes 3 when selected and 2 again
    /// afterwards.
    /// </summary>
    float _weight;

    public Action<int>? OnTap { get; set; }

    public int ID { get; private set; }

    public void SetID(int id) => ID = id;

    public void SetTitle(string title) => _txtTitle.Value = title;

    public void SetIcon(Sprite? sprite) => _icon.Sprite = sprite;

    public void SetBackground(Sprite? sprite) => _background.Sprite = sprite;

    public void SetSelected(bool selected)
    {
        _background.Node.Active = _txtTitle.Node.Active = selected;
        _flexChild.Weight = _weight * (selected ? SelectedWeight : 1);
        // The title has just appeared or vanished, so the column is laid out anew.
        _flexColumn.LayoutChildren();
    }

    protected override void OnWake()
    {
        // OnTap and ID are read at the tap, so they may be set after this listener is added.
        _button.AddListener(() => OnTap?.Invoke(ID));
        // Must come before SetSelected, which would otherwise write a weight of 0.
        _weight = _flexChild.Weight;
        SetSelected(false);
    }
}

/// <summary>Stands between two items of a <see cref="NavigationBar"/>.</summary>
public sealed class NavigationBarItemDivider : Component
{
    public void SetImage(Sprite? sprite) => Get<Image>()!.Sprite = sprite;
}
