using System.Numerics;

namespace Engine;

/// <summary>
/// Arrays for Skia's binding, which takes whole ones: one for every few sizes, kept for the next frame. Three divides their lengths: after
/// corners that make no whole triangle, OpenGL would draw those of the next shape wrongly.
/// </summary>
sealed class ArrayRooms<T>
{
    readonly Dictionary<int, T[]> _rooms = [];

    /// <summary>A copy of the items, with a few empty ones behind them.</summary>
    public T[] Fill(ReadOnlySpan<T> items)
    {
        int step = Math.Max((int)BitOperations.RoundUpToPowerOf2((uint)items.Length) / 32, 32) * 3;
        int size = (items.Length + step - 1) / step * step;
        if (!_rooms.TryGetValue(size, out var room))
            _rooms[size] = room = new T[size];
        items.CopyTo(room);
        room.AsSpan(items.Length).Clear();
        return room;
    }
}
