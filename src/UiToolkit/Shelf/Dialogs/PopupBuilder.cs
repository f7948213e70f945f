using Engine;

namespace Pelko.UI;

/// <summary>Makes a popup, waits for what the player answers, and takes it away again when the caller has seen enough.</summary>
/// <param name="kind">For the log.</param>
/// <param name="ignored">The answer when the player closes the popup, or there is none.</param>
/// <param name="missing">What the log says when there is no such popup, if in words of its own.</param>
public abstract class PopupBuilder<TBuilder, TView, TProps, TResult>(string kind, TResult ignored, string? missing = null)
    where TBuilder : PopupBuilder<TBuilder, TView, TProps, TResult> where TView : PopupBase where TProps : PopupProps
{
    readonly string _missing = missing ?? $"Failed to load {kind} prefab";
    Node? _parent;
    TProps? _props;
    TaskCompletionSource<TResult>? _answer;

    /// <summary>Null before it is built, and when it can't be had; the log says why.</summary>
    public TView? View { get; private set; }

    /// <param name="parent">Somewhere on a canvas, over all that the popup is to cover.</param>
    public TBuilder SetParent(Node parent)
    {
        _parent = parent;
        return (TBuilder)this;
    }

    public TBuilder SetProps(TProps props)
    {
        _props = props;
        return (TBuilder)this;
    }

    /// <exception cref="InvalidOperationException">It has no properties yet.</exception>
    public async Task<TBuilder> Build()
    {
        var props = _props ?? throw new InvalidOperationException($"A {kind} needs its properties first");
        if (_parent is null)
            Log.E("UI Root is null, please find a canvas as root");
        else if (await AssetUtils.Instance.LoadObjectTemplate(props.path) is not { } template)
            Log.E(_missing);
        else
            Show(template.Instantiate(_parent), props);
        return (TBuilder)this;
    }

    /// <summary>Ends with the first answer. The popup stays until <see cref="Close"/>.</summary>
    /// <returns>Cancelled when the popup goes, or is shown once more, before the player has answered.</returns>
    public Task<TResult> ShowAsync()
    {
        if (!View.IsAlive())
        {
            Log.E($"Cannot show {kind}: view is null");
            return Task.FromResult(ignored);
        }
        View.Open();
        Cancel();
        _answer = new TaskCompletionSource<TResult>();
        return _answer.Task;
    }

    public void Close()
    {
        View?.Node.Destroy();
        Cancel();
    }

    protected abstract void Init(TView view, TProps props);

    void Show(Node popup, TProps props)
    {
        View = popup.Get<TView>();
        if (View is null)
        {
            Log.E($"{_missing} ('{props.path}' has no {typeof(TView).Name})");
            popup.Destroy();
            return;
        }
        View.Closed += Cancel;
        Init(View, props);
    }

    /// <summary>Nobody hears an answer that nobody waits for.</summary>
    protected void Answer(TResult result) => _answer?.TrySetResult(result);

    /// <summary>The player wants no answer.</summary>
    protected void Ignore() => Answer(ignored);

    void Cancel() => _answer?.TrySetCanceled();
}
