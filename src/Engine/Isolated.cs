namespace Engine;

/// <summary>Calls listeners, or a single action, so that one that throws is logged and does not keep the others.</summary>
public static class Isolated
{
    public static void Raise<T>(Action<T>? listeners, T value)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(value);
            }
            catch (Exception failure)
            {
                EngineLog.Exception(failure);
            }
        }
    }

    public static void Raise(Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception failure)
            {
                EngineLog.Exception(failure);
            }
        }
    }
}
