namespace Pelko.UI;

/// <summary>Counts quick taps on the version: many in a row open the panel of the game's makers.</summary>
/// <remarks>Players' copies have no other way in, and this one is not found by chance: whoever is too slow has to begin twice.</remarks>
public sealed class VersionTaps
{
    const int Wanted = 10;

    static readonly TimeSpan _patience = TimeSpan.FromSeconds(4);

    DateTime _first = DateTime.UnixEpoch;
    int? _count;

    /// <summary>The page was opened or shown again. The first tap after that only ends an old row.</summary>
    public void Reset() => _count = 0;

    /// <returns>Whether this tap completes a row within 4 seconds.</returns>
    public bool Add(DateTime now)
    {
        if (_count is null)
            (_first, _count) = (now, 1);
        else if (now - _first > _patience)
            _count = null;
        else if (_count < Wanted)
            _count++;
        else
        {
            _count = null;
            return true;
        }
        return false;
    }
}
