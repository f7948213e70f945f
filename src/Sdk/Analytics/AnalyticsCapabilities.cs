namespace Pelko;

/// <summary>A set of places that an event is meant for, or has reached.</summary>
/// <param name="Value">One bit for each place.</param>
public readonly record struct AnalyticsCapabilities(int Value)
{
    const string Letters = "FMGATY";
    static readonly string[] _names = ["firebase", "facebook", "pelko", "adjust", "thinkingdata", "appsflyer"];

    public static readonly AnalyticsCapabilities EmptyCapabilities = new(0);
    public static readonly AnalyticsCapabilities FirebaseCapabilities = new(1);
    public static readonly AnalyticsCapabilities FacebookCapabilities = new(2);

    /// <summary>The makers' own collector.</summary>
    public static readonly AnalyticsCapabilities PelkoCapabilities = new(4);
    public static readonly AnalyticsCapabilities AdjustCapabilities = new(8);
    public static readonly AnalyticsCapabilities ThinkingDataCapabilities = new(16);

    /// <summary>Install attribution.</summary>
    public static readonly AnalyticsCapabilities AppsFlyerCapabilities = new(32);

    /// <summary>The first three, and the first four.</summary>
    public static readonly AnalyticsCapabilities StandardCapabilities = new(7), FullCapabilities = new(15);

    /// <summary>A letter for each place in the set and "-" for each that isn't, such as "FMG---".</summary>
    public string FlagStr
    {
        get
        {
            int value = Value;
            return string.Concat(Letters.Select((letter, bit) => (value >> bit & 1) == 1 ? letter : '-'));
        }
    }

    /// <summary>Places by name, such as "facebook". What is no place is left out.</summary>
    public static AnalyticsCapabilities Of(IEnumerable<string> names) => new(names.Aggregate(0, static (value, name) =>
        Array.IndexOf(_names, name) is >= 0 and var bit ? value | 1 << bit : value));

    /// <summary>Whether all of the others are in the set.</summary>
    public bool HasCapability(AnalyticsCapabilities others) => (others.Value & ~Value) == 0;

    public bool HasAnyCapability(AnalyticsCapabilities others) => (others.Value & Value) != 0;

    public AnalyticsCapabilities RemoveCapability(AnalyticsCapabilities others) => new(Value & ~others.Value);

    public AnalyticsCapabilities Merge(AnalyticsCapabilities others) => new(Value | others.Value);

    public override string ToString() => $"Capabilities: {Value}";
}
