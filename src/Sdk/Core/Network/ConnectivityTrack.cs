namespace Pelko;

public enum NetworkConnection
{
    Bluetooth = 0,
    Wifi = 1,
    Ethernet = 2,
    Mobile = 3,
    None = 4,
    VPN = 5,
    Other = 6,
}

/// <summary>A change of the networks in use.</summary>
/// <param name="First">Whether nothing was known before.</param>
public sealed record ConnectivityTrack(bool First, IReadOnlyList<NetworkConnection> LastActiveNetworks, IReadOnlyList<NetworkConnection> ActiveNetworks)
{
    /// <summary>Stands before the first look at the networks.</summary>
    public static readonly ConnectivityTrack Invalid = new(true, [], []);

    public NetworkConnection PrimaryNetwork => Primary(ActiveNetworks);

    public NetworkConnection LastPrimaryNetwork => Primary(LastActiveNetworks);

    public bool IsConnected => PrimaryNetwork is NetworkConnection.Wifi or NetworkConnection.Ethernet or NetworkConnection.Mobile;

    static NetworkConnection Primary(IReadOnlyList<NetworkConnection> networks)
    {
        if (networks.Contains(NetworkConnection.Wifi))
            return NetworkConnection.Wifi;
        if (networks.Contains(NetworkConnection.Mobile))
            return NetworkConnection.Mobile;
        return networks.Count > 0 ? networks[0] : NetworkConnection.None;
    }
}
