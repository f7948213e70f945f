using System.Numerics;
using Engine;

namespace TQ;

/// <summary>The pieces of one kind that a line holds. Each time it is built they are taken in turn, and what is left goes back.</summary>
sealed class PieceRow(SceneObjectPool pool, Node line)
{
    readonly List<Renderer> _pieces = [];
    int _taken;

    public Renderer Take(Color color, Material? material)
    {
        if (_taken == _pieces.Count)
        {
            var fresh = pool.Spawn(line, worldPositionStays: false);
            (fresh.LocalPosition, fresh.LocalAngle) = (Vector3.Zero, 0);
            _pieces.Add(fresh.Get<Renderer>()!);
            SetLook(_pieces[^1], color, material);
        }
        return _pieces[_taken++];
    }

    public void GiveBackRest()
    {
        foreach (var piece in _pieces[_taken..])
            pool.Recycle(piece.Node);
        _pieces.RemoveRange(_taken, _pieces.Count - _taken);
        _taken = 0;
    }

    public void SetLook(Color color, Material? material)
    {
        foreach (var piece in _pieces)
            SetLook(piece, color, material);
    }

    static void SetLook(Renderer piece, Color color, Material? material) => (piece.Color, piece.Material) = (color, material);
}
