namespace Pelko;

/// <summary>Who is signed in, and on which device. Nobody can sign in yet.</summary>
public sealed class AccountDataStore
{
    public static readonly AccountDataStore Instance = new();

    public string? Uid => null;

    /// <summary>Null before the device was registered.</summary>
    public DeviceRecord? CurrentDevice => null;
}

public sealed record DeviceRecord(string DeviceId);
