using Engine;

namespace Pelko;

/// <summary>Who is signed in, and on which device. Nobody can sign in yet.</summary>
public sealed class AccountDataStore
{
    static readonly Static<AccountDataStore> _current = new();

    public static AccountDataStore Instance => _current.GetOrMake(static () => new AccountDataStore());

    public string? Uid => null;

    /// <summary>Null before the device was registered.</summary>
    public DeviceRecord? CurrentDevice => null;
}

public sealed record DeviceRecord(string DeviceId);
