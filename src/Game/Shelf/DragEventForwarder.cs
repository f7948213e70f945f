using Engine;

namespace QXGame;

/// <summary>Hands drags that begin on its own node on to another one, such as from a title to the pages below it.</summary>
public sealed class DragEventForwarder : Component, IDragPrepare, IDragBegin, IDrag, IDragEnd
{
    Node? _target;

    /// <param name="target">Null lets drags go nowhere.</param>
    public void SetTarget(Node? target) => _target = target;

    public void OnDragPrepare(PointerEvent e) => Forward<IDragPrepare>(handler => handler.OnDragPrepare(e));

    public void OnDragBegin(PointerEvent e) => Forward<IDragBegin>(handler => handler.OnDragBegin(e));

    public void OnDrag(PointerEvent e) => Forward<IDrag>(handler => handler.OnDrag(e));

    public void OnDragEnd(PointerEvent e) => Forward<IDragEnd>(handler => handler.OnDragEnd(e));

    void Forward<T>(Action<T> handle) where T : class
    {
        if (_target.IsAlive())
            Pointers.Forward(_target, handle);
    }
}
