using Engine;

namespace TQ;

/// <summary>The open views, and by their layers which of them are seen and what is drawn over what.</summary>
/// <param name="isLeaving">A view on its way out is seen to its end, also when another one covers it, and covers none itself.</param>
sealed class ViewStack(Predicate<UIBase> isLeaving)
{
    /// <summary>Room for canvases inside a view.</summary>
    const int OrderStep = 200;

    readonly List<UIBase> _views = [];
    int _sorts;

    /// <summary>The topmost view that fits, or null.</summary>
    public UIBase? FindTop(Predicate<UIBase> fits) => _views.FindLast(view => view.IsAlive() && fits(view));

    public void PutOnTop(UIBase view)
    {
        _views.Remove(view);
        _views.Add(view);
    }

    public void Remove(UIBase view) => _views.Remove(view);

    public void Clear() => _views.Clear();

    /// <summary>Shows and hides the views, then orders them.</summary>
    /// <param name="isClose">Something has closed: whatever the player sees now is refreshed.</param>
    public void Sort(bool isClose)
    {
        int sort = ++_sorts;
        _views.RemoveAll(static view => !view.IsAlive());
        foreach (var (view, isCovered) in FindCovered())
        {
            if (isClose && !isCovered && view.IsAlive())
                Isolated.Raise(view.Refresh);
            // The view's hooks may open or close others: that sort knew more than this one.
            if (sort != _sorts || !view.IsAlive())
                continue;
            if (!isCovered)
                view.Show();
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
        foreach (var view in Enumerable.Reverse(_views).Where(view => !isLeaving(view)))
        {
            bool isHidden = above is not null && (above.Layer == view.Layer || (!isCovered && above.Layer < view.Layer));
            views.Add((view, isHidden));
            if (view.CoversOthers)
                (above, isCovered) = (view, isHidden);
        }
        return views;
    }

    void SetCanvasOrders()
    {
        int[] orders = new int[Enum.GetValues<UILayer>().Length];
        foreach (var view in _views)
        {
            ViewCanvas.SetOrder(view, orders[(int)view.Layer]);
            orders[(int)view.Layer] += OrderStep;
        }
    }
}
