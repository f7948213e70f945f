using System.Collections.Frozen;

namespace Pelko;

/// <summary>Rewrites an event's parameters. The map it gets stays as it is.</summary>
public delegate IReadOnlyDictionary<string, object?> EventParamsConvertor(IReadOnlyDictionary<string, object?> parameters);

public delegate bool EventMatcher(string eventName);

/// <summary>How an event is told to one receiver; what is left out stays as it is.</summary>
public sealed record EventRule(Func<string, string>? EventNameConvertor = null, EventParamsConvertor? EventParamsConvertor = null)
{
    public static readonly EventRule Default = new();
}

public sealed record EventDefinition(string EventName, EventRule Rule);

public sealed record PriorityEventRule(EventMatcher Matcher, EventRule Rule);

/// <summary>Says which events one receiver gets, and how. An event's own rule goes before all that match it, and of those the first counts.</summary>
public sealed class EventTransmitStrategy(IEnumerable<EventDefinition> eventDefinitions, params IReadOnlyList<PriorityEventRule> priorityRules)
{
    readonly FrozenDictionary<string, EventRule> _explicitEvents =
        eventDefinitions.ToFrozenDictionary(static definition => definition.EventName, static definition => definition.Rule, StringComparer.Ordinal);

    public bool IsValidEvent(string name) => GetRule(name) is not null;

    /// <summary>Null for an event that the receiver doesn't get.</summary>
    public EventRule? GetRule(string name) =>
        name == "" ? null : _explicitEvents.GetValueOrDefault(name) ?? priorityRules.FirstOrDefault(rule => rule.Matcher(name))?.Rule;
}
