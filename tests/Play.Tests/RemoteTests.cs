using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text.RegularExpressions;
using Engine;
using Pelko;
using Pelko.Remote;

namespace Play.Tests;

public sealed class RemoteTests : IDisposable
{
    readonly int _port = FindPort();
    readonly ConcurrentQueue<string> _heard = [];
    readonly Process _tool;

    public RemoteTests()
    {
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "RemoteTool"), [$"{_port}"]) { RedirectStandardInput = true, RedirectStandardOutput = true };
        _tool = Process.Start(start)!;
        _tool.OutputDataReceived += (_, line) => _heard.Enqueue(line.Data ?? "");
        _tool.BeginOutputReadLine();
        Assert.True(SpinWait.SpinUntil(() => !_heard.IsEmpty, 20_000), "The tool does not start");
    }

    public void Dispose()
    {
        _tool.StandardInput.Close();
        _tool.WaitForExit();
        _tool.Dispose();
    }

    [Fact]
    public void AToolAndTheGameAskEachOther()
    {
        using var player = new Player($"--pelko_ws_client_ip_port=localhost:{_port}");
        var place = Hear(player, """back: {"jsonrpc":"2.0","method":"pelko_server_ip_port","params":{"data":"*"},"id":1}""");
        Assert.Equal(place, File.ReadAllText(Path.Combine(player.Folder, "pelko", "config", "websocket", "server_config.txt")));
        Hear(player, """game: {"jsonrpc":"2.0","method":"server.baseinfo","params":{"sdkVersion":"","appName":"MazeTumult"},"id":*}""");
        (string Call, string Answer)[] calls =
        [
            ("back client.logcat", """back: {"jsonrpc":"2.0","error":{"code":-32601,"message":"Method not found"},"id":1}"""),
            ("client.logcat", """game: {"jsonrpc":"2.0","result":[],"id":2}"""),
            ("client.download.file", """game: {"jsonrpc":"2.0","result":{"fileName":"empty","data":"","size":0},"id":3}"""),
            ("""client.event.emitter {"eventName":"x","params":{}}""", """game: {"jsonrpc":"2.0","result":null,"id":4}"""),
            ("client.app.property", """game: {"jsonrpc":"2.0","result":[{*,{*}],"id":5}"""),
            ("client.account.info", """game: {"jsonrpc":"2.0","result":{"status":"*","uid":"*"},"id":6}"""),
            ("""client.remote.config {"force":"true"}""", """game: {"jsonrpc":"2.0","result":{"* [Default]":"*","last_fetch_remote_config_status":"Success"},"id":7}"""),
            ("""client.remote.config {"force":"abc"}""", """game: {"jsonrpc":"2.0","error":{"code":-32603,"message":"Internal error","data":"*"},"id":8}"""),
        ];
        foreach (var (call, answer) in calls)
        {
            _tool.StandardInput.WriteLine(call);
            Hear(player, answer);
        }
        LegacySDKProxy.LogEvent("seen");
        Hear(player, """game: {"jsonrpc":"2.0","method":"server.getEvent","params":{"content":"* [EVENT] <*> seen {}"},"id":*}""");
        Assert.True(WebsocketServerService.Instance.IsRunning);
        _tool.StandardInput.Close();
        player.Until(static () => !WebsocketServerService.Instance.IsRunning, "the game has closed its server");
    }

    [Fact]
    public void ATesterSeesWhoIsConnectedAndSendsThemAway()
    {
        using var player = new Player($"--pelko_ws_client_ip_port=localhost:{_port}");
        player.WaitForBoard();
        WebSocketConfigView.Open();
        player.Until(static () => Player.Read("WebSocketConfigPanel/state").StartsWith("Server running\nConnected clients: 1"), "the tool is counted");
        player.Tap("btn_log");
        Hear(player, """game: {"jsonrpc":"2.0","method":"server.getEvent","params":{"content":"* sample {}"},"id":*}""");
        player.Tap("btn_server");
        Hear(player, "game: the game has gone");
        Assert.Equal("Server stopped\nConnected clients: 0\nIP: -\nPort: -", Player.Read("WebSocketConfigPanel/state"));
        player.Press(Key.Escape);
        Assert.Null(Player.Find("WebSocketConfigPanel"));
    }

    /// <summary>Plays on until the tool has heard this line, in which each star stands for anything.</summary>
    /// <returns>What stood for the first star.</returns>
    string Hear(Player player, string line)
    {
        var pattern = $"^{Regex.Escape(line).Replace("\\*", "(.*)")}$";
        string? found = null;
        player.Until(() =>
        {
            foreach (var heard in _heard)
            {
                if (Regex.Match(heard, pattern) is { Success: true } match)
                    found = match.Groups[1].Value;
            }
            return found is not null;
        }, $"the tool hears {line}");
        return found!;
    }

    static int FindPort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
