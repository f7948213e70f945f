using System.Reactive.Linq;
using System.Reactive.Subjects;
using Engine;

namespace Pelko;

/// <summary>Opens all that the player has stored, and sees to it that nothing written is lost when the program is set aside or ends.</summary>
public sealed class SdkStorage : IDisposable
{
    static readonly TimeSpan _patience = TimeSpan.FromSeconds(5);
    static readonly Static<SdkStorage> _current = new();

    readonly PelkoDatabase _database;
    readonly Task _opening;
    readonly ReplaySubject<StorageNotice> _notices = new();
    AppProperty? _properties;
    bool _isOpen;

    SdkStorage(string folder, bool isKept)
    {
        if (!isKept)
            _notices.OnNext(StorageNotice.Unsaved);
        _database = new PelkoDatabase(folder);
        _opening = Task.Run(() => Activate(folder));
        Host.Paused += FlushWhenPaused;
    }

    /// <summary>What has happened and what happens to the saved progress, each only once, on the main thread.</summary>
    public static IObservable<StorageNotice> Notices =>
        _current.Value?._notices.Distinct().ObserveOn(MainThreadDispatcher.Context) ?? Observable.Empty<StorageNotice>();

    /// <summary>Begins on a worker thread, so that <see cref="Open"/> finds most done. Can be called before there is a game.</summary>
    /// <param name="folder">Where the player's files lie.</param>
    /// <param name="isKept">Whether the folder outlives the game.</param>
    public static void Begin(string folder, bool isKept = true) => _current.GetOrMake(() => new SdkStorage(folder, isKept));

    /// <summary>
    /// Makes the properties ready before it returns; a second call does nothing. Where the data can't be opened the game still runs, with
    /// values that end with it.
    /// </summary>
    public static void Open()
    {
        Begin(Folders.Current.Persistent);
        var storage = _current.Value!;
        if (storage._isOpen)
            return;
        storage._opening.Wait();
        storage._isOpen = true;
        Stage.Current.FrameSettled += storage._properties!.EndFrame;
    }

    /// <summary>Waits until everything written so far is on the disk, but no longer than five seconds.</summary>
    /// <returns>Whether it is.</returns>
    public static bool Flush() => _current.Value?.Save() ?? true;

    /// <summary>Saves everything and lets go of the files.</summary>
    public void Dispose()
    {
        Host.Paused -= FlushWhenPaused;
        _opening.Wait(_patience);
        Save();
        _database.Dispose();
    }

    void FlushWhenPaused(bool paused)
    {
        if (paused)
            Save();
    }

    bool Save()
    {
        var saving = _properties?.Flush() ?? Task.FromResult(true);
        bool saved = saving.Wait(_patience) && saving.Result;
        if (!saved)
            Log.E("Not everything could be saved", nameof(SdkStorage));
        return saved;
    }

    async Task Activate(string folder)
    {
        try
        {
            await _database.InitDatabase().ConfigureAwait(false);
            if (_database.RescuedRows is { } rows)
                _notices.OnNext(rows > 0 ? StorageNotice.Restored : StorageNotice.Unreadable);
            await new LegacyPropertyTable(_database, folder).Migrate().ConfigureAwait(false);
            await AppProperty.Initialize(new SqlitePropertyStorage(_database), AppProperty.InfiniteCacheSize).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            Log.E("The player's data can't be opened: what happens in this run will not be kept", nameof(SdkStorage), e);
            _notices.OnNext(StorageNotice.Unsaved);
            await AppProperty.Initialize(new MemoryPropertyStorage(), AppProperty.InfiniteCacheSize).ConfigureAwait(false);
        }
        _properties = AppProperty.Instance;
        _properties.Refused += () => _notices.OnNext(StorageNotice.Unsaved);
    }
}
