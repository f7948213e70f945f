/*
 * Supplies the views that tests open, from plain ones in each layer to ones that throw, and a
 * record of what happens to them. Write makes a template for each concrete view class, named after
 * the class, and the UIView attribute leads to it by the same name. ToldView and ToldLogic report
 * their life cycle through TestViews.Tell, so a test can compare the order of the lines. The
 * record is static and shared, which is why Write empties it first.
 */
using TQ;

namespace Framework.Tests;

/// <summary>Views that the tests open, and what they tell of their lives.</summary>
static class TestViews
{
    /// <summary>
    /// Assets are written under this path; the UI constant in PlainView is the same folder as an
    /// address, with "Assets/" before it. Both have to change together.
    /// </summary>
    const string Folder = "QXGame/Bundles/UI/";

    public static List<string> Told { get; } = [];

    public static void Tell(string what) => Told.Add(what);

    /// <summary>Writes a template for each view class of this assembly.</summary>
    public static void Write(Action<string, string> asset)
    {
        Told.Clear();
        // The templates name the view classes as components, so this assembly must be registered
        // before they are parsed.
        Engine.Template.Register(typeof(TestViews).Assembly);
        // Abstract bases are left out, as they can't be created. A new view class gets its
        // template without further work here.
        foreach (var type in typeof(TestViews).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(UIBase)) && !type.IsAbstract))
        {
            string animation = type.IsSubclassOf(typeof(AnimatedView)) ? "<UIAnimationBase/>" : "";
            asset($"{Folder}{type.Name}.xml", $"""
                <Node name="{type.Name}">
                  <{type.Name}/> {animation}
                  <Node name="root"> <Rect anchors="0 0 1 1"/> <Node name="effects"> <Canvas sortingOrder="5"/> </Node> </Node>
                </Node>
                """);
        }
    }
}

public abstract class PlainView : UIView
{
    protected const string UI = "Assets/QXGame/Bundles/UI/";

    /// <summary>
    /// Null means a view without logic; ToldView overrides this to supply one.
    /// </summary>
    protected override BaseLogic? CreateLogic(object?[] args) => null;
}

[UIView(UILayer.BaseLayer, UI + nameof(BaseA))] public sealed class BaseA : PlainView;

[UIView(UILayer.BaseLayer, UI + nameof(OtherBase))] public sealed class OtherBase : PlainView;

[UIView(UILayer.PopupLayer, UI + nameof(PopupP))] public sealed class PopupP : PlainView;

[UIView(UILayer.PopupLayer, UI + nameof(OtherPopup))] public sealed class OtherPopup : PlainView;

[UIView(UILayer.TopLayer, UI + nameof(TopT))] public sealed class TopT : PlainView;

[UIView(UILayer.TopLayer, UI + nameof(OtherTop))] public sealed class OtherTop : PlainView;

[UIView(UILayer.NotifyLayer, UI + nameof(NotifyN))] public sealed class NotifyN : PlainView;

[UIView(UILayer.NotifyLayer, UI + nameof(OtherNotify))] public sealed class OtherNotify : PlainView;

/// <summary>
/// Differs from the other plain views by hideWhenRemove, which asks for hiding in place of removal.
/// </summary>
[UIView(UILayer.PopupLayer, UI + nameof(KeptView), hideWhenRemove: true)] public sealed class KeptView : PlainView;

public abstract class AnimatedView : PlainView
{
    /// <summary>
    /// Answers "ping" with its path, which shows whether the view still listens. The view passes
    /// itself as the owner of the listener.
    /// </summary>
    protected override void AddEvent() => App.Event.AddEvent("ping", () => TestViews.Tell(Path), this);
}

[UIView(UILayer.PopupLayer, UI + nameof(Bouncing))] public sealed class Bouncing : AnimatedView;

/// <summary>
/// Write makes a template for this class too, but the attribute names a file that isn't there, so
/// loading it fails.
/// </summary>
[UIView(UILayer.PopupLayer, "Assets/QXGame/Bundles/UI/NoSuchFile")] public sealed class Templateless : PlainView;

/// <summary>
/// Has a template but no UIView attribute, so nothing tells its layer or address.
/// </summary>
public sealed class Unmarked : PlainView;

[UIView(UILayer.PopupLayer, UI + nameof(Failing))]
public sealed class Failing : PlainView
{
    /// <summary>
    /// Throws while the view is being bound, before it could be used.
    /// </summary>
    protected override void ScriptGenerator() => throw new InvalidOperationException("can't be bound");
}

[UIView(UILayer.BaseLayer, UI + nameof(Careless))]
public sealed class Careless : PlainView
{
    /// <summary>
    /// Opening gets as far as the refresh and fails there; leaving fails as well, so both paths can
    /// be tested with one view.
    /// </summary>
    protected override void OnRefresh() => throw new InvalidOperationException("can't be refreshed");

    protected override void OnExit() => throw new InvalidOperationException("can't leave");
}

[UIView(UILayer.BaseLayer, UI + nameof(ToldView))]
public sealed class ToldView : PlainView
{
    /// <summary>
    /// Lets tests read the arguments the view holds, which are otherwise out of their reach.
    /// </summary>
    public object?[] Arguments => _args;

    protected override BaseLogic CreateLogic(object?[] args)
    {
        // Arguments are joined by commas, so 1 and "a" give "create 1,a"; a null leaves its place
        // empty.
        TestViews.Tell($"create {string.Join(',', args)}");
        return new ToldLogic();
    }

    /// <summary>
    /// Root is used without a check, so it has to be set by the time of binding.
    /// </summary>
    protected override void ScriptGenerator() => TestViews.Tell($"bind {Root!.Name}");

    protected override void SetScreenEvent() => TestViews.Tell("screen");

    protected override void AddEvent()
    {
        TestViews.Tell("events");
        // View and logic both listen to "ping", each as its own owner, so the record shows which
        // of them still hears it.
        App.Event.AddEvent("ping", () => TestViews.Tell("view ping"), this);
    }
}

/// <summary>
/// Reports each step of a logic's life as one line with the prefix "logic", which keeps it apart
/// from the lines of its view.
/// </summary>
sealed class ToldLogic : BaseLogic
{
    protected override void Initialize()
    {
        TestViews.Tell("logic init");
        App.Event.AddEvent("ping", () => TestViews.Tell("logic ping"), this);
    }

    protected override void OnBeforeStart() => TestViews.Tell("logic before start");

    protected override void OnEnter() => TestViews.Tell("logic enter");

    protected override void OnRefresh() => TestViews.Tell("logic refresh");

    protected override void OnEnable() => TestViews.Tell("logic enable");

    protected override void OnDisable() => TestViews.Tell("logic disable");

    protected override void Update() => TestViews.Tell("logic update");

    protected override void OnDeviceBack() => TestViews.Tell("logic back");

    protected override void OnExit() => TestViews.Tell("logic exit");

    protected override void OnDestroy()
    {
        // The line is told after the base has cleaned up, so it also shows that the base came
        // through.
        base.OnDestroy();
        TestViews.Tell("logic destroy");
    }
}
