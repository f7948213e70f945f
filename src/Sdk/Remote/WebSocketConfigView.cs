using Engine;

namespace Pelko.Remote;

/// <summary>A tester's page: who is connected to the game, and where others can.</summary>
public sealed class WebSocketConfigView : Component, IKeyboard
{
    const string Address = "Debug/WebSocketConfigCanvas";

    readonly List<IDisposable> _watches = [];

    static WebsocketServerService Server => WebsocketServerService.Instance;

    static ServerWebsocketManager Manager => ServerWebsocketManager.Instance;

    /// <summary>Opens the page over everything else, once the game's package is there. Does nothing while it is open.</summary>
    public static void Open()
    {
        if (Scene.FindComponent<WebSocketConfigView>() is null)
            Packages.LoadResource<Template>(Address).Instantiate().Add<WebSocketConfigView>();
    }

    protected override void OnWake()
    {
        OnClick("btn_close", Node.Destroy);
        OnClick("btn_server", static () =>
        {
            if (Server.IsRunning)
                Manager.StopServer();
            else
                Manager.StartServer();
        });
        OnClick("btn_log", static () => ServerWebsocketManager.SendLog($"{DateTimeUtils.CompactDatetime} [EVENT] <------> sample {{}}"));
        OnClick("btn_property", static () => Manager.SendBaseInfo());
    }

    protected override void OnEnable()
    {
        _watches.Add(Server.IsRunningStream.Subscribe(_ => MainThreadDispatcher.Post(Show)));
        _watches.Add(Server.ConnectedClientsStream.Subscribe(_ => MainThreadDispatcher.Post(Show)));
        Input.Keyboard = this;
        Show();
    }

    protected override void OnDisable()
    {
        if (Input.Keyboard == this)
            Input.Keyboard = null;
        _watches.ForEach(static watch => watch.Dispose());
        _watches.Clear();
    }

    void IKeyboard.OnKey(KeyPress press)
    {
        if (press.Key == Key.Escape)
            Node.Destroy();
    }

    void Show()
    {
        if (!IsActive)
            return;
        var (ip, port) = Server.IsRunning ? (Server.LocalIP, $"{Server.Port}") : ("-", "-");
        Find("state").Get<Text>()!.Value =
            $"Server {(Server.IsRunning ? "running" : "stopped")}\nConnected clients: {Server.ConnectedClients.Count}\nIP: {ip}\nPort: {port}";
        Find("btn_server/context/caption").Get<Text>()!.Value = Server.IsRunning ? "Stop Server" : "Start Server";
    }

    void OnClick(string button, Action act) => Find(button).Get<Button>()!.AddListener(act);

    Node Find(string path) => Node.Find($"WebSocketConfigPanel/{path}")!;
}
