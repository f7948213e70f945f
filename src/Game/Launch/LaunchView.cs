using Engine;
using Pelko;

namespace QXGame;

/// <summary>The picture that covers the screen from the boot until there is something to see.</summary>
public sealed class LaunchView : Component
{
    const string Path = "UIRoot/LaunchView";
    const float FadeSeconds = 0.3f;

    /// <summary>The ground for those who play in the light theme.</summary>
    public Color light;

    /// <summary>Uncovers the screen for good. Touches go through at once. The sounds are read ahead after it, so that they hold up no start.</summary>
    public static void Remove()
    {
        if (Scene.Find(Path) is not { } view)
            return;
        // It is seen through this page and the next one while they change.
        ThemeManager.Instance.ApplyBackground();
        var group = view.GetOrAddComponent<CanvasGroup>();
        group.takesTouches = false;
        group.FadeTo(0, FadeSeconds).OnComplete(() =>
        {
            view.Destroy();
            Packages.LoadAhead<SoundClip>("Sounds").Forget();
        });
    }

    protected override void OnStart()
    {
        if (ThemeManager.WillBeLight())
            Get<Image>()!.Color = light;
    }
}
