using Engine;
using TQ;

namespace QXGame;

/// <summary>Lies over the level while somebody films it: a button to begin anew, and a logo of their own.</summary>
[UIView(UILayer.TopLayer, "Assets/QXGame/Bundles/UI/DebugView")]
public sealed class DebugView : QxUIView
{
    const float Cooldown = 0.5f;

    [At("root/safe_area/top/btn_level_restart")] Button btn_level_restart = null!;
    [At("root/safe_area/bottom/raw_logo")] RawImage raw_logo = null!;

    /// <summary>The player means what lies below.</summary>
    protected override bool TakesBack => false;

    public bool UsesLevelRestartButton => btn_level_restart.Node.Active;

    public void UseLevelRestartButton(bool used) => btn_level_restart.Node.Active = used;

    /// <param name="logoFile">A picture in the player's folder, shown as large as it is. Without one, the logo goes.</param>
    /// <returns>False when there is no such picture.</returns>
    public bool ApplyCustomLogo(string? logoFile)
    {
        ClearCustomLogo();
        if (string.IsNullOrEmpty(logoFile))
            return true;
        try
        {
            raw_logo.Texture = Texture.Load(System.IO.Path.Combine(Folders.Current.Persistent, logoFile)).GetAwaiter().GetResult();
            raw_logo.Node.Rect!.SetSize(raw_logo.Texture.Width, raw_logo.Texture.Height);
            return raw_logo.Enabled = true;
        }
        catch (AssetException)
        {
            return false;
        }
    }

    public void ClearCustomLogo()
    {
        var logo = raw_logo.Texture;
        (raw_logo.Texture, raw_logo.Enabled) = (null, false);
        logo?.Dispose();
    }

    protected override void ScriptGenerator() =>
        UIUtil.AddSafeListener(btn_level_restart, static () => GameEvent.LevelFailedRestart.Raise(EventTiming.Queued), Cooldown);

    protected override void OnDestroy()
    {
        ClearCustomLogo();
        base.OnDestroy();
    }
}
