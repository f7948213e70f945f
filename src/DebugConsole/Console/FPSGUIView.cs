using System.Globalization;
using TQ;

namespace QXGame;

/// <summary>Shows how many frames the game made in the last second, opposite the lines of <see cref="TimeGUIView"/>.</summary>
public sealed class FPSGUIView : OverlayView<FPSGUIView>
{
    readonly FrameMeter _meter = new(1);

    protected override void OnWake()
    {
        base.OnWake();
        Text.DockBelow();
    }

    protected override void OnUpdate()
    {
        if (_meter.Tick())
            Text.Value = string.Create(CultureInfo.InvariantCulture, $"FPS: {_meter.Rate:F2}");
    }
}
