using Engine;

namespace TQ;

/// <summary>Keeps a canvas inside a view at its authored distance above the view's own order.</summary>
sealed class SortingOrderHelper : Component
{
    Canvas _canvas = null!;
    int _originCanvasSortingOrder;

    /// <summary>Remembers the authored order; only before the first sort.</summary>
    public void Initialize(Canvas canvas)
    {
        _canvas = canvas;
        _originCanvasSortingOrder = canvas.SortingOrder;
        canvas.OverrideSorting = true;
    }

    public void SetSortingOrder(Canvas view)
    {
        _canvas.SortingLayer = view.SortingLayer;
        _canvas.SortingOrder = view.SortingOrder + _originCanvasSortingOrder;
    }
}
