using System.Numerics;
using Engine;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>
/// A bubble of text that points at a place of the interface and keeps within the screen. Opened with that place in the world, a
/// <see cref="Vector3"/>, and the text; a tap anywhere closes it.
/// </summary>
[UIView(UILayer.PopupLayer, "Assets/QXGame/Bundles/UI/TipsPopup")]
public sealed class TipsPopup : QxUIView
{
    /// <summary>How far the bubble at least reaches past the place on the side of the nearer edge.</summary>
    const float AnchoredDistance = 55;

    [At("root/btn_close")] Button btn_close = null!;
    [At("root/trans_tips")] Node trans_tips = null!;
    [At("root/trans_tips/rect_anchor")] Rect rect_anchor = null!;
    [At("root/trans_tips/rect_anchor/rect_content")] Rect rect_content = null!;
    [At("root/trans_tips/rect_anchor/rect_content/txt_tips")] Text txt_tips = null!;

    protected override void OnEnter()
    {
        base.OnEnter();
        UIUtil.AddSafeListener(btn_close, static () => App.UI.Close<TipsPopup>(), 0.5f);
        if (_args is not [Vector3 place, var text, ..])
        {
            Log.E("TipsPopup参数不足!");
            return;
        }
        txt_tips.Value = text as string ?? "";
        trans_tips.Position = place;
        var parent = trans_tips.Parent!.Rect!;
        var (x, y) = (trans_tips.LocalPosition.X, trans_tips.LocalPosition.Y);
        float reach = Math.Max(rect_content.Width - Math.Abs(x) - parent.Width / 2, AnchoredDistance);
        rect_content.Pivot = new Vector2(x < 0 ? 0 : 1, 1);
        rect_content.AnchoredPosition = new Vector2(x < 0 ? -reach : reach, 0);
        bool fitsBelow = parent.Height / 2 + y >= rect_anchor.Height + rect_content.Height;
        trans_tips.LocalScale = txt_tips.Node.LocalScale = new Vector2(1, fitsBelow ? 1 : -1);
    }
}
