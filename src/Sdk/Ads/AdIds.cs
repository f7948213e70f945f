namespace Pelko;

/// <summary>One text for each platform of the app.</summary>
public abstract record PlatformText(string Android, string Ios)
{
    /// <summary>The running platform's, which here is the first.</summary>
    public string Id => Android;
}

/// <summary>The app's key at the mediation. A secret.</summary>
public sealed record MaxSdkKey(string Android, string Ios) : PlatformText(Android, Ios);

/// <summary>A place for advertisements of one format, as the mediation knows it.</summary>
public sealed record AdUnitId(string Android, string Ios) : PlatformText(Android, Ios);

/// <summary>The app at one network.</summary>
public sealed record AdAppId(string Android, string Ios) : PlatformText(Android, Ios);

/// <summary>A place at the network that counts in slots.</summary>
public sealed record AdSlotId(string Android, string Ios) : PlatformText(Android, Ios);

/// <summary>Units kept out of trade between businesses.</summary>
public sealed record MaxDisabledB2BAdUnitIds(IReadOnlyList<string> Android, IReadOnlyList<string> Ios)
{
    public IReadOnlyList<string> Ids => Android;

    public override string ToString() => string.Join(", ", Ids);
}

/// <summary>Names the advertisement that is asked for. What it leaves out is the app's usual one.</summary>
public sealed record AdId(AdUnitId? AdUnitId = null, AdSlotId? AmazonAdSlotId = null);
