using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using Engine;

namespace Pelko.Remote;

/// <summary>The way between this machine and a tool.</summary>
/// <param name="Here">This machine's address as the tool sees it.</param>
public sealed record ToolRoute(IPAddress Here, IPAddress Tool);

/// <summary>A connection that the game opens.</summary>
public sealed class WebSocketTransportClient : WebSocketTransport
{
    readonly CancellationTokenSource _end = new();

    /// <summary>Null before the tool was reached.</summary>
    public ToolRoute? Route { get; private set; }

    /// <summary>Begins to connect, once, and returns at once. What comes of it is told by the events.</summary>
    /// <exception cref="UriFormatException"/>
    public void Connect(string url, IReadOnlyDictionary<string, string>? headers = null)
    {
        var address = new Uri(url);
        Task.Run(() => Connect(address, headers)).Forget();
    }

    /// <summary>Gives the connection up at once, open or not.</summary>
    public void Cleanup() => _end.CancelAsync().Forget();

    async Task Connect(Uri address, IReadOnlyDictionary<string, string>? headers)
    {
        using var socket = new ClientWebSocket();
        foreach (var (name, value) in headers ?? new Dictionary<string, string>())
            socket.Options.SetRequestHeader(name, value);
        using var way = new HttpMessageInvoker(new SocketsHttpHandler { ConnectCallback = Reach, UseProxy = false, AllowAutoRedirect = false });
        try
        {
            await socket.ConnectAsync(address, way, _end.Token);
        }
        catch (Exception fault) when (IsLoss(fault))
        {
            Fail(fault.InnerException ?? fault);
            return;
        }
        await Run(socket, _end.Token);
    }

    /// <summary>By IPv4, since that is how tools are told where the game is.</summary>
    async ValueTask<Stream> Reach(SocketsHttpConnectionContext context, CancellationToken cancel)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(context.DnsEndPoint, cancel);
            Route = new(((IPEndPoint)socket.LocalEndPoint!).Address, ((IPEndPoint)socket.RemoteEndPoint!).Address);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }
}
