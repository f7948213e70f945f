using System.Net.NetworkInformation;

namespace Pelko;

/// <summary>Knows the networks that the device is connected to.</summary>
public interface IConnectivitySource
{
    /// <summary>Raised on any thread when the answer of <see cref="Read"/> may have changed.</summary>
    event Action? Changed;

    IReadOnlyList<NetworkConnection> Read();
}

/// <summary>The machine's own network interfaces.</summary>
public sealed class SystemConnectivity : IConnectivitySource, IDisposable
{
    public SystemConnectivity() => NetworkChange.NetworkAddressChanged += OnAddressChanged;

    public event Action? Changed;

    public IReadOnlyList<NetworkConnection> Read()
    {
        try
        {
            return NetworkInterface.GetAllNetworkInterfaces()
                .Where(network => network.OperationalStatus == OperationalStatus.Up && network.NetworkInterfaceType != NetworkInterfaceType.Loopback)
                .Select(network => ToConnection(network.NetworkInterfaceType))
                .Distinct()
                .ToList();
        }
        catch (NetworkInformationException e)
        {
            Log.W("The networks can't be read: " + e.Message);
            return [];
        }
    }

    public void Dispose() => NetworkChange.NetworkAddressChanged -= OnAddressChanged;

    void OnAddressChanged(object? sender, EventArgs e) => Changed?.Invoke();

    static NetworkConnection ToConnection(NetworkInterfaceType type) => type switch
    {
        NetworkInterfaceType.Wireless80211 => NetworkConnection.Wifi,
        NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2 => NetworkConnection.Mobile,
        NetworkInterfaceType.Tunnel or NetworkInterfaceType.Ppp => NetworkConnection.VPN,
        _ => NetworkConnection.Ethernet,
    };
}
