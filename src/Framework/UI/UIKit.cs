using System.Reflection;
using Engine;
using Pelko;

namespace TQ;

/// <summary>
/// Opens and closes views. There is at most one view of a class; the latest opened is the topmost, and hides those below it on
/// its own layer.
/// </summary>
public sealed class UIKit
{
    /// <summary>Room for canvases inside a view.</summary>
    const int OrderStep = 200;

    sealed record Closing(UIBase View, Action? Callback)
    {
        public bool HasEnded { get; set; }
    }

    readonly List<Type> _uiStack = [];
    readonly Dictionary<Type, UIBase> _uis = [];
    readonly Dictionary<Type, int> _uiOpenning = [];
    readonly Dictionary<Type, Closing> _uiClosing = [];
    Node? _uiRoot;
    int _openings, _sorts;

    /// <summary>Whether views leave free space at their sides; set by the game.</summary>
    public Func<bool>? IsTablet { get; set; }

    /// <summary>Draws up the sorting layers of the views.</summary>
    public void Initialize() => SortingLayers.Define(Enum.GetNames<UILayer>());

    /// <summary>The parent of all views.</summary>
    public Node GetUIRoot() => _uiRoot.IsAlive() ? _uiRoot : _uiRoot = Find("UIRoot/Root");

    /// <summary>The camera that shows the interface.</summary>
    public Camera GetUICamera() => FindOn<Camera>("UIRoot/UICamera");

    public CanvasScaler GetCanvasScaler() => FindOn<CanvasScaler>("UIRoot");

    /// <summary>
    /// Opens a view, or brings the one that is open to the top with a refresh. One that is just closing is closed first. The
    /// view fills itself later, before its first frame.
    /// </summary>
    /// <returns>Null, with the reason in the log, when the view can't be had or is being opened already.</returns>
    public T? OpenSync<T>(params object?[]? args) where T : UIBase
    {
        if (TryOpenExistUI(typeof(T), args) is { } open)
            return (T)open;
        if (!BeginOpening<T>(out var config, out int opening))
            return null;
        return OpenAfterLoad<T>(App.Res.LoadAsset<Template>(config.path, config.path), config, opening, args);
    }

    /// <summary>Like <see cref="OpenSync"/>, without holding up the frame while the template loads.</summary>
    public async Task<T?> OpenAsync<T>(params object?[]? args) where T : UIBase
    {
        if (TryOpenExistUI(typeof(T), args) is { } open)
            return (T)open;
        if (!BeginOpening<T>(out var config, out int opening))
            return null;
        Template? template;
        try
        {
            template = await App.Res.LoadAssetAsync<Template>(config.path, config.path);
        }
        catch
        {
            EndOpening(typeof(T), opening);
            throw;
        }
        return OpenAfterLoad<T>(template, config, opening, args);
    }

    /// <summary>The view of this class, open or kept hidden, or null.</summary>
    public T? GetUI<T>() where T : UIBase => (T?)Find(typeof(T));

    /// <summary>Closes a view, after its exit animation when it has one. The callback runs once the view is gone.</summary>
    public void Close<T>(Action? callback = null) where T : UIBase => Close(typeof(T), callback);

    /// <inheritdoc cref="Close{T}"/>
    public void Close(Type type, Action? callback = null)
    {
        if (_uiClosing.ContainsKey(type))
        {
            LogKit.E($"{type.FullName} 正在关闭中...");
            return;
        }
        if (Find(type) is not { } view)
            return;
        var closing = new Closing(view, callback);
        _uiClosing[type] = closing;
        if (view.Get<UIAnimationBase>() is { } animation)
            animation.PlayExitAnimation(() => EndClosing(type, closing));
        else
            EndClosing(type, closing);
    }

    /// <summary>Removes all views at once, without animations or callbacks.</summary>
    public void CloseAll()
    {
        var views = _uis.Values.ToList();
        _uiStack.Clear();
        _uis.Clear();
        _uiOpenning.Clear();
        _uiClosing.Clear();
        foreach (var view in views)
            Discard(view);
    }

    /// <summary>Tells the topmost view that is shown of the back key. The view decides what that means.</summary>
    public void CloseTop() => _uiStack.Select(Find).LastOrDefault(static view => view is { Node.Active: true })?.OnDeviceBack();

    public UIBase? GetTopUI() => _uiStack.Select(Find).LastOrDefault(static view => view is { IsActive: true });

    /// <summary>Whether any view of the layer is shown.</summary>
    public bool IsShowUIByLayer(UILayer layer) => _uis.Values.Any(view => view.Layer == layer && view.IsAlive() && view.IsActive);

    /// <summary>Whether any view of any of the layers is shown.</summary>
    public bool IsShowUIByLayers(IEnumerable<UILayer> layers) => layers.Any(IsShowUIByLayer);

    public void Update()
    {
        if (!Input.WentDown(Key.Escape))
            return;
        LogKit.I("返回键被点击");
        CloseTop();
    }

    UIBase? TryOpenExistUI(Type type, object?[]? args)
    {
        if (_uiClosing.TryGetValue(type, out var closing))
            EndClosing(type, closing);
        if (Find(type) is not { } view)
            return null;
        LogKit.I("界面已经打开中，执行OnRefresh方法");
        PutOnTop(type);
        view.SetParams(isRefresh: true, args);
        SortUIStack(isClose: false);
        return view;
    }

    bool BeginOpening<T>(out UIViewAttribute config, out int opening)
    {
        config = typeof(T).GetCustomAttribute<UIViewAttribute>()!;
        opening = ++_openings;
        if (_uiOpenning.ContainsKey(typeof(T)))
            LogKit.E("界面正在打开中，无法重复打开");
        else if (config is null)
            LogKit.I("找不到UI配置，无法打开");
        else
            return _uiOpenning.TryAdd(typeof(T), opening);
        return false;
    }

    /// <returns>False when everything was closed meanwhile.</returns>
    bool EndOpening(Type type, int opening) =>
        _uiOpenning.TryGetValue(type, out int current) && current == opening && _uiOpenning.Remove(type);

    T? OpenAfterLoad<T>(Template? template, UIViewAttribute config, int opening, object?[]? args) where T : UIBase
    {
        bool isWanted = EndOpening(typeof(T), opening);
        if (template is null || !isWanted)
        {
            LogKit.I(template is null ? $"界面打开失败：{config.path}" : "界面打开失败，已经被关闭");
            App.Res.ReleaseAsset(config.path);
            return null;
        }
        var node = template.Instantiate(GetUIRoot());
        if (node.Get<T>() is not { } view)
        {
            LogKit.E($"'{config.path}' has no {typeof(T).Name} on its root");
            node.DestroyNow();
            App.Res.ReleaseAsset(config.path);
            return null;
        }
        view.SetUIConfig(config);
        _uis[typeof(T)] = view;
        ViewCanvas.Of(view);
        view.SetParams(isRefresh: false, args);
        try
        {
            Navigator.Instance.NavigateTo(view);
        }
        catch
        {
            _uis.Remove(typeof(T));
            Discard(view);
            throw;
        }
        if (Find(typeof(T)) != view)
            return null;
        PutOnTop(typeof(T));
        SortUIStack(isClose: false);
        return view;
    }

    void PutOnTop(Type type)
    {
        _uiStack.Remove(type);
        _uiStack.Add(type);
    }

    void EndClosing(Type type, Closing closing)
    {
        if (closing.HasEnded || _uiClosing.GetValueOrDefault(type) != closing)
            return;
        closing.HasEnded = true;
        DestroyUI(type, closing.View);
        _uiClosing.Remove(type);
        _uiStack.Remove(type);
        SortUIStack(isClose: true);
        closing.Callback?.Invoke();
    }

    void DestroyUI(Type type, UIBase view)
    {
        if (view.HideWhenRemove && view.IsAlive())
        {
            view.Hide();
            return;
        }
        Discard(view);
        _uis.Remove(type);
    }

    static void Discard(UIBase view)
    {
        Isolate(view.OnExit);
        view.Node.Destroy();
        App.Res.ReleaseAsset(view.Path);
    }

    /// <summary>Runs a hook of a view whose failure must not keep others from being shown or closed.</summary>
    static void Isolate(Action hook)
    {
        try
        {
            hook();
        }
        catch (Exception failure)
        {
            LogKit.Exception(failure);
        }
    }

    /// <summary>Shows and hides the views, then orders them.</summary>
    /// <param name="isClose">Something has closed: whatever the player sees now is refreshed.</param>
    void SortUIStack(bool isClose)
    {
        int sort = ++_sorts;
        foreach (var (view, isCovered) in FindCovered())
        {
            if (isClose && !isCovered && view.IsAlive())
                Isolate(view.OnRefresh);
            // The view's hooks may open or close others: that sort knew more than this one.
            if (sort != _sorts || !view.IsAlive())
                continue;
            if (!isCovered)
                view.Node.Active = true;
            else if (view.Layer < UILayer.TopLayer)
                view.Hide();
        }
        if (sort == _sorts)
            SetCanvasOrders();
    }

    /// <summary>
    /// From the top down. A view covers the next one on its own layer; an uncovered one that lies, by its layer, under the
    /// next one covers that one too.
    /// </summary>
    List<(UIBase View, bool IsCovered)> FindCovered()
    {
        List<(UIBase, bool)> views = [];
        UIBase? above = null;
        bool isCovered = false;
        for (int i = _uiStack.Count - 1; i >= 0; i--)
        {
            if (Find(_uiStack[i]) is not { } view)
                continue;
            isCovered = above is not null && (above.Layer == view.Layer || (!isCovered && above.Layer < view.Layer));
            views.Add((view, isCovered));
            above = view;
        }
        return views;
    }

    void SetCanvasOrders()
    {
        var orders = new int[Enum.GetValues<UILayer>().Length];
        foreach (var type in _uiStack)
        {
            if (Find(type) is not { } view)
                continue;
            ViewCanvas.SetOrder(view, orders[(int)view.Layer]);
            orders[(int)view.Layer] += OrderStep;
        }
    }

    /// <summary>The live view of a class. One that was destroyed from outside is forgotten here.</summary>
    UIBase? Find(Type type)
    {
        if (!_uis.TryGetValue(type, out var view) || view.IsAlive())
            return view;
        _uis.Remove(type);
        return null;
    }

    static Node Find(string path) =>
        Scene.Find(path) ?? throw new InvalidOperationException($"The boot template has no '{path}'");

    static T FindOn<T>(string path) where T : class =>
        Find(path).Get<T>() ?? throw new InvalidOperationException($"'{path}' has no {typeof(T).Name}");
}
