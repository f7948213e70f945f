namespace Pelko.Norvex.Platform.Native;

/// <summary>A plugin of another maker as the SDK sees it: methods by name, plain values in and out.</summary>
public interface INativePlugin
{
    /// <summary>Runs on the gate's own thread, one call after another, so it only notes what to do, posts it and answers.</summary>
    /// <returns>A bool, long or text as the method promises; null where it answers nothing.</returns>
    object? Call(string method, object?[] arguments);
}
