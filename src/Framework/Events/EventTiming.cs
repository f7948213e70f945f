namespace TQ;

/// <summary>When the handlers of an event run.</summary>
public enum EventTiming
{
    /// <summary>Before the dispatch returns.</summary>
    Now,

    /// <summary>In the framework's next tick.</summary>
    Queued,
}
