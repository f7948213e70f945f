using Engine;

namespace Pelko.Remote;

/// <summary>The game's own connection to a tool. It is opened once for each call and never comes back by itself. Its streams emit on pool threads.</summary>
public sealed class WebsocketClientService : IDisposable
{
    static readonly Static<WebsocketClientService> _current = new();

    readonly Lock _gate = new();
    WebSocketTransportClient? _transport;
    bool _hasEnded;

    WebsocketClientService()
    {
        Methods = new ClientMethodRegistry(Log);
        SendMethods = new ClientSendMethods(this);
    }

    public static WebsocketClientService Instance => _current.GetOrMake(static () => new WebsocketClientService());

    /// <summary>Null while there is no connection.</summary>
    public JsonRpcPeer? Peer { get; private set; }

    public bool IsConnected => Peer is not null;

    /// <summary>How the tool was reached; null while there is no connection.</summary>
    public ToolRoute? Route => IsConnected ? _transport?.Route : null;

    /// <summary>What the tool may call on this connection.</summary>
    public ClientMethodRegistry Methods { get; }

    public ClientSendMethods SendMethods { get; }

    public BehaviorStream<bool> ConnectionStatusStream { get; } = new(false);

    public EventStream<string> LogStream { get; } = new();

    /// <param name="connectTimeoutMs">What comes later is given up.</param>
    /// <returns>Whether there is a connection now, be it an earlier one.</returns>
    public async Task<bool> ConnectAsync(string url, int connectTimeoutMs = 5000)
    {
        if (IsConnected)
            return true;
        ArgumentException.ThrowIfNullOrEmpty(url);
        var transport = new WebSocketTransportClient();
        var decided = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        transport.OnOpen += () =>
        {
            Begin(transport);
            decided.TrySetResult();
        };
        transport.OnError += fault =>
        {
            if (_transport == transport)
                Log($"Error: {fault.Message}");
        };
        transport.OnClose += (code, reason) =>
        {
            End(transport, $"Closed: {code} {reason}");
            decided.TrySetResult();
        };
        lock (_gate)
        {
            if (_hasEnded)
                return false;
            _transport?.Cleanup();
            _transport = transport;
        }
        transport.Connect(url);
        await Task.WhenAny(decided.Task, Task.Delay(connectTimeoutMs)).ConfigureAwait(false);
        if (!decided.Task.IsCompleted)
            End(transport, "Connect timeout");
        return _transport == transport;
    }

    public void Log(string message) => LogStream.Emit(message);

    /// <summary>The game is over: no connection stays, and none comes about any more.</summary>
    public void Dispose()
    {
        lock (_gate)
        {
            _hasEnded = true;
            if (_transport is { } transport)
                End(transport, "The game ends");
        }
    }

    void Begin(WebSocketTransportClient transport)
    {
        lock (_gate)
        {
            if (_transport != transport)
                return;
            Peer = new JsonRpcPeer(transport, strict: true);
            Methods.AttachPeer(Peer);
            Peer.Listen();
            Log("Connected");
            ConnectionStatusStream.Emit(true);
        }
    }

    void End(WebSocketTransportClient transport, string reason)
    {
        lock (_gate)
        {
            if (_transport != transport)
                return;
            _transport = null;
            if (Peer is { } peer)
            {
                Methods.RemovePeer(peer);
                peer.Close();
            }
            Peer = null;
            transport.Cleanup();
            Log(reason);
            ConnectionStatusStream.Emit(false);
        }
    }
}
