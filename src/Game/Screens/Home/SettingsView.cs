using TQ;

namespace QXGame;

/// <summary>Sound, vibration, help and links. Opened without arguments.</summary>
[UIView(UILayer.MiddleLayer, "Assets/QXGame/Bundles/UI/SettingsView")]
public sealed class SettingsView : QxUIView
{
}
