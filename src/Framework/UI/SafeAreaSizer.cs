using Engine;

namespace TQ;

/// <summary>Measures once, when it wakes, what the screen's notches and bars take, and fits every active <see cref="AdaptComp"/> below.</summary>
public class SafeAreaSizer : Component
{
    const float TabletPadding = 0.15399998f;

    static readonly Static<Node> _uiRoot = new();

    /// <summary>The node of the root canvas.</summary>
    public static Node UIRoot => _uiRoot.Value.IsAlive()
        ? _uiRoot.Value
        : _uiRoot.Value = Scene.Find("UIRoot") ?? throw new InvalidOperationException("The boot template has no 'UIRoot'");

    /// <summary>What to keep free, in canvas units.</summary>
    public float TopVal { get; set; }

    /// <inheritdoc cref="TopVal"/>
    public float BottomVal { get; set; }

    /// <summary>What to keep free at each side; 0 unless the device is a tablet.</summary>
    public float Padding { get; set; }

    /// <summary>Names the sizer in the log.</summary>
    protected virtual string _tag => "[SafeAreaSizer]";

    public static float CalTabletPadding(float width) => width * TabletPadding * 0.5f;

    public float GetTopVal() => TopVal;

    public float GetBottomVal() => BottomVal;

    protected override void OnWake()
    {
        var safe = Screen.SafeArea;
        TopVal = Screen.Height - safe.Height - safe.Y;
        BottomVal = safe.Y;
        LogKit.I($"{_tag} 原始值 TopVal: {TopVal}, BottomVal: {BottomVal}");
        var root = UIRoot.Rect!;
        TopVal = CorrectTop(TopVal * root.Height / Screen.Height);
        BottomVal *= root.Height / Screen.Height;
        LogKit.I($"{_tag} 纠正值 TopVal: {TopVal}, BottomVal: {BottomVal}");
        if (App.UI.IsTablet())
            Padding = GetTabletPadding(root.Width);
        foreach (var target in Node.GetAll<AdaptComp>(withInactive: false))
            target.Adapt(TopVal, BottomVal, Padding, Padding);
    }

    /// <summary>What to keep free at the top, given what the notch takes.</summary>
    protected virtual float CorrectTop(float top) => top;

    /// <summary>What to keep free at each side of a tablet's canvas of this width.</summary>
    protected virtual float GetTabletPadding(float width) => CalTabletPadding(width);
}
