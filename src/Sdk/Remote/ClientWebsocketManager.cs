using Engine;

namespace Pelko.Remote;

/// <summary>
/// Connects the game to the tool that its command line names, and lets tools connect to the game for as long as that one stays. Without
/// such an argument nothing of the bridge is loaded.
/// </summary>
public sealed class ClientWebsocketManager
{
    const string Tag = nameof(ClientWebsocketManager);

    static readonly Static<ClientWebsocketManager> _current = new();

    ClientWebsocketManager()
    {
        var client = WebsocketClientService.Instance;
        client.LogStream.Handlers += static line => Log.D($"[{nameof(WebsocketClientService)}] {line}", Tag);
        client.ConnectionStatusStream.Handlers += isConnected =>
        {
            if (!isConnected)
                MainThreadDispatcher.Post(End);
        };
    }

    public static ClientWebsocketManager Instance => _current.GetOrMake(static () => new ClientWebsocketManager());

    /// <summary>Whether there is a tool that the game has connected to. Emits on the main thread.</summary>
    public BehaviorStream<bool> ConnectedPcStream { get; } = new(false);

    /// <summary>Does what the command line asks for: "--pelko_ws_client_ip_port=127.0.0.1:9000" and "--pelko_debug=1", which holds for later starts too.</summary>
    public static void Initialize()
    {
        if (LaunchArguments.GetString("pelko_ws_client_ip_port")?.Split(':') is [var host, var port])
            Begin(host, port);
        if (LaunchArguments.GetBool("pelko_debug") is { } isDebug)
            BasicSettings.Instance.DebugMode.Set(isDebug);
    }

    public async Task ConnectToPc(string host, string port)
    {
        Log.D($"[{Tag}] 尝试连接 PC，host={host}, port={port}", Tag);
        var (client, server) = (WebsocketClientService.Instance, ServerWebsocketManager.Instance);
        await Task.Run(async () =>
        {
            if (!await client.ConnectAsync($"ws://{host}:{port}"))
                return;
            Log.D($"[{Tag}] WebSocket 连接成功，开始启动 websocket 服务器", Tag);
            server.StartServer();
        });
        if (client.IsConnected)
            ConnectedPcStream.Emit(true);
        else
        {
            // It may have gone while the server started.
            End();
            Log.E($"[{Tag}] WebSocket 连接失败，进入 else 分支", Tag);
        }
    }

    static void Begin(string host, string port) => Instance.ConnectToPc(host, port).Forget();

    void End()
    {
        ConnectedPcStream.Emit(false);
        ServerWebsocketManager.Instance.StopServer();
    }
}
