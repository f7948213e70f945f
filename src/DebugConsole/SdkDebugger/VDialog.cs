using Engine;

namespace Pelko.Debugger;

/// <summary>A long text over the SDK's pages, which the tester answers. Another one takes the place of the first, which hears nothing then.</summary>
public sealed class VDialog : Component
{
    [At("panel/title")] Text _title = null!;
    [At("panel/list")] ScrollView _list = null!;
    [At("panel/list/content")] Text _content = null!;
    [At("panel/btn_close")] Button _close = null!;
    [At("panel/buttons/btn_ok")] Button _ok = null!;
    [At("panel/buttons/btn_cancel")] Button _cancel = null!;

    Action<bool>? _answered;

    /// <param name="okLabel">"OK" stands in for an empty one.</param>
    /// <param name="cancelLabel">Null for no such button; the dialog can still be closed.</param>
    /// <param name="onResult">Hears whether the tester agreed.</param>
    public void Show(string title, string content, string? okLabel = null, string? cancelLabel = null, Action<bool>? onResult = null)
    {
        (_title.Value, _content.Value, _answered) = (title, content, onResult);
        SetCaption(_ok, string.IsNullOrEmpty(okLabel) ? "OK" : okLabel);
        SetCaption(_cancel, cancelLabel ?? "");
        _cancel.Node.Active = cancelLabel is not null;
        _list.Offset = default;
        Node.Active = true;
    }

    public void Answer(bool agrees)
    {
        Node.Active = false;
        Isolated.Raise(_answered, agrees);
    }

    protected override void OnWake()
    {
        _ok.AddListener(() => Answer(true));
        _cancel.AddListener(() => Answer(false));
        _close.AddListener(() => Answer(false));
    }

    static void SetCaption(Button button, string caption) => button.Node.Find<Text>("context/caption")!.Value = caption;
}
