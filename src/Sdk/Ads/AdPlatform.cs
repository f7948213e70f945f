using System.Collections.Concurrent;

namespace Pelko;

/// <summary>A network or mediation, known by its name alone.</summary>
public sealed class AdPlatform
{
    static readonly ConcurrentDictionary<string, AdPlatform> _platforms = new();

    public static readonly AdPlatform AdPlatform_Admob = Define("ADMOB");
    public static readonly AdPlatform AdPlatform_Amazon = Define("AMZ");
    public static readonly AdPlatform AdPlatform_IronSource = Define("IronSource");
    public static readonly AdPlatform AdPlatform_Facebook = Define("FB");
    public static readonly AdPlatform AdPlatform_TradPlus = Define("TP");
    public static readonly AdPlatform AdPlatform_Max = Define("MAX");
    public static readonly AdPlatform AdPlatform_Pangle = Define("Pangle");

    AdPlatform(string name) => Name = name;

    public static IReadOnlyDictionary<string, AdPlatform> Platforms => _platforms;

    public string Name { get; }

    /// <summary>The one platform of that name.</summary>
    public static AdPlatform Define(string name) => _platforms.GetOrAdd(name, static name => new AdPlatform(name));
}
