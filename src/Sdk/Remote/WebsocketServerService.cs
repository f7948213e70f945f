using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using Engine;

namespace Pelko.Remote;

/// <summary>A tool that is connected to the game.</summary>
/// <param name="ClientId">Its address and port.</param>
/// <param name="ConnectedAt">In UTC.</param>
public sealed record ClientInfo(string ClientId, JsonRpcPeer Peer, DateTime ConnectedAt);

/// <summary>
/// Where tools connect to the game: programs on this machine, and on that of the tool which the game itself has connected to. Nobody
/// else is heard. Events and streams come from any thread, one at a time; their handlers must not wait for another thread.
/// </summary>
public sealed class WebsocketServerService : IDisposable
{
    const int MostTools = 8;
    const double SecondsToAsk = 5;

    static readonly Static<WebsocketServerService> _current = new();

    readonly Lock _gate = new();
    readonly ServerMethodRegistry _methods;
    TcpListener? _listener;
    CancellationTokenSource _end = new();
    bool _hasEnded;

    WebsocketServerService()
    {
        _methods = new ServerMethodRegistry(Log);
        RegisterMethods = new PredefinedServerMethodsRegistry(_methods);
        SendMethods = new ServerSendMethods(this);
    }

    public static WebsocketServerService Instance => _current.GetOrMake(static () => new WebsocketServerService());

    public event Action<ClientInfo>? OnClientConnected, OnClientDisconnected;

    public bool IsRunning => IsRunningStream.Value;

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyList<ClientInfo> ConnectedClients => ConnectedClientsStream.Value;

    /// <summary>Where tools find the last server; "" before the first.</summary>
    public string LocalIP { get; private set; } = "";

    /// <inheritdoc cref="LocalIP"/>
    public int Port { get; private set; }

    /// <summary>What tools may call.</summary>
    public PredefinedServerMethodsRegistry RegisterMethods { get; }

    public ServerSendMethods SendMethods { get; }

    public BehaviorStream<bool> IsRunningStream { get; } = new(false);

    public BehaviorStream<IReadOnlyList<ClientInfo>> ConnectedClientsStream { get; } = new([]);

    public EventStream<string> LogStream { get; } = new();

    /// <param name="preferredPort">0 lets the system choose; without one, the first free port of the range is taken.</param>
    /// <param name="route">To the tool that the game knows. One on another machine may connect too.</param>
    /// <returns>False when a server runs already or no port is free.</returns>
    /// <exception cref="SocketException">The preferred port is not free.</exception>
    public bool StartServer(int? preferredPort = null, int startPort = 8080, int portRange = 100, string path = "/", ToolRoute? route = null)
    {
        lock (_gate)
        {
            if (IsRunning || _hasEnded)
                return false;
            var here = route?.Here ?? IPAddress.Loopback;
            var address = IPAddress.IsLoopback(here) ? here : IPAddress.Any;
            _listener = preferredPort switch
            {
                > 0 => Listen(address, preferredPort.Value),
                0 => FindPort(address, 0, 1),
                _ => FindPort(address, startPort, portRange),
            };
            if (_listener is null)
            {
                Log("No available port found");
                return false;
            }
            (LocalIP, Port) = (here.ToString(), ((IPEndPoint)_listener.LocalEndpoint).Port);
            _end = new CancellationTokenSource();
            var (listener, end) = (_listener, _end.Token);
            Task.Run(() => Welcome(listener, path, route?.Tool, end)).Forget();
            Log($"WebSocket server started on {Port} {path}");
            IsRunningStream.Emit(true);
            return true;
        }
    }

    /// <summary>Drops all connections at once and waits for nobody.</summary>
    public void Stop()
    {
        lock (_gate)
        {
            if (!IsRunning)
                return;
            _end.CancelAsync().Forget();
            _listener!.Stop();
            foreach (var client in ConnectedClients)
                Part(client);
            ConnectedClientsStream.Emit([]);
            IsRunningStream.Emit(false);
        }
    }

    public void Log(string message) => LogStream.Emit(message);

    /// <summary>The game is over, and nobody starts its server again.</summary>
    public void Dispose()
    {
        lock (_gate)
        {
            Stop();
            _hasEnded = true;
        }
    }

    static TcpListener? FindPort(IPAddress address, int startPort, int portRange)
    {
        for (int port = startPort; port < startPort + portRange; port++)
        {
            try
            {
                return Listen(address, port);
            }
            catch (Exception taken) when (taken is SocketException or ArgumentOutOfRangeException)
            {
                // Somebody else has it, or there is no such port.
            }
        }
        return null;
    }

    static TcpListener Listen(IPAddress address, int port)
    {
        var listener = new TcpListener(address, port);
        listener.Start();
        return listener;
    }

    async Task Welcome(TcpListener listener, string path, IPAddress? guest, CancellationToken end)
    {
        while (!end.IsCancellationRequested)
        {
            try
            {
                Serve(await listener.AcceptTcpClientAsync(end), path, guest, end).Forget();
            }
            catch (SocketException) when (!end.IsCancellationRequested)
            {
                // The program has no sockets left, for now.
                await Task.Delay(100, end);
            }
        }
    }

    async Task Serve(TcpClient connection, string path, IPAddress? guest, CancellationToken end)
    {
        using var _ = connection;
        string id = "Somebody";
        try
        {
            var from = (IPEndPoint)connection.Client.RemoteEndPoint!;
            id = from.ToString();
            if (!IPAddress.IsLoopback(from.Address) && !from.Address.Equals(guest))
                throw new WebSocketException("The tool that the game knows is on another machine");
            if (ConnectedClients.Count >= MostTools)
                throw new WebSocketException($"There are {MostTools} tools already");
            connection.NoDelay = true;
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(end);
            patience.CancelAfter(TimeSpan.FromSeconds(SecondsToAsk));
            var socket = await WebSocketUpgrade.Accept(connection.GetStream(), path, patience.Token);
            await Serve(new ServerConnectionAdapter(socket), id, end);
        }
        catch (Exception fault) when (fault is WebSocketException or IOException or SocketException or OperationCanceledException)
        {
            if (!end.IsCancellationRequested)
                Log($"{id} has not become a tool: {fault.Message}");
        }
    }

    Task Serve(ServerConnectionAdapter adapter, string id, CancellationToken end)
    {
        var client = new ClientInfo(id, new JsonRpcPeer(adapter, strict: true), DateTime.UtcNow);
        adapter.OnOpen += () => Add(client, end);
        adapter.OnError += fault =>
        {
            if (!end.IsCancellationRequested)
                Log($"{id}: {fault.Message}");
        };
        adapter.OnClosed += () => Remove(client);
        return adapter.Run(end);
    }

    void Add(ClientInfo client, CancellationToken end)
    {
        lock (_gate)
        {
            if (end.IsCancellationRequested)
                return;
            Log($"Register methods for client: {client.ClientId}");
            _methods.AttachPeer(client.Peer);
            client.Peer.Listen();
            OnClientConnected?.Invoke(client);
            ConnectedClientsStream.Emit([.. ConnectedClients, client]);
        }
    }

    void Remove(ClientInfo client)
    {
        lock (_gate)
        {
            if (!ConnectedClients.Contains(client))
                return;
            Log($"{client.ClientId} has gone");
            Part(client);
            OnClientDisconnected?.Invoke(client);
            ConnectedClientsStream.Emit([.. ConnectedClients.Where(other => other != client)]);
        }
    }

    void Part(ClientInfo client)
    {
        _methods.RemovePeer(client.Peer);
        client.Peer.Close();
    }
}
