namespace Pelko;

/// <summary>Keeps one full-screen advertisement loaded, and shows it. Belongs to the main thread.</summary>
/// <param name="find">Gets the advertisement; asked again as long as it gives a placeholder.</param>
public sealed class AdKeeper(Func<Task<Ads>> find)
{
    /// <summary>When false, it tries to load one now.</summary>
    public bool IsReady => false;

    /// <summary>Ends when the page is gone, or at once when none is loaded.</summary>
    /// <returns>Whether it brought what it is for: it was seen, or its reward was earned.</returns>
    public Task<bool> Show(string scene) => Task.FromResult(find is null);
}
