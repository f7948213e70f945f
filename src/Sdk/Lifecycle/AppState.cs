using Engine;

namespace Pelko;

public enum AppState
{
    Background = 0,
    Foreground = 1,
}

/// <summary>Tells whether any window of the program is seen, apart from pause and focus.</summary>
public static class AppStateEventNotifier
{
    /// <summary>Raised on the thread on which the platform notices the change.</summary>
    public static event Action<AppState>? AppStateChanged;

    /// <summary>Starts the notices; each call first reports the foreground.</summary>
    public static Task StartListening() => AppLifecyclePlatform.StartListening();

    internal static void NotifyAppState(AppState state)
    {
        Log.W($"App state changed to: {state}", nameof(AppStateEventNotifier));
        AppStateChanged?.Invoke(state);
    }
}

/// <summary>Knows when the program's windows come into view and go.</summary>
public interface IAppLifecyclePlatformApi
{
    Task StartListening();
}

public static class AppLifecyclePlatform
{
    static readonly Static<IAppLifecyclePlatformApi> _current = new();

    public static IAppLifecyclePlatformApi Api => _current.GetOrMake(() => new WindowLifecycleApi(AppStateEventNotifier.NotifyAppState));

    public static Task StartListening() => Api.StartListening();
}

/// <summary>Counts the windows in view: the program is in the background while there is none.</summary>
public sealed class WindowLifecycleApi(Action<AppState> notify) : IAppLifecyclePlatformApi, IDisposable
{
    bool _listening;
    bool _inBackground;
    int _shown;

    public Task StartListening()
    {
        if (!_listening)
            Host.Paused += OnPaused;
        _listening = true;
        _inBackground = false;
        _shown = Math.Max(_shown, 1);
        notify(AppState.Foreground);
        return Task.CompletedTask;
    }

    public void WindowShown()
    {
        _shown++;
        if (!_inBackground)
            return;
        _inBackground = false;
        notify(AppState.Foreground);
    }

    public void WindowHidden()
    {
        _shown = Math.Max(0, _shown - 1);
        if (_shown > 0 || _inBackground)
            return;
        _inBackground = true;
        notify(AppState.Background);
    }

    public void Dispose() => Host.Paused -= OnPaused;

    void OnPaused(bool paused)
    {
        if (paused)
            WindowHidden();
        else
            WindowShown();
    }
}
