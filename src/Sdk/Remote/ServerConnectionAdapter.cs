using System.Net.WebSockets;

namespace Pelko.Remote;

/// <summary>A connection that a tool has opened.</summary>
public sealed class ServerConnectionAdapter(WebSocket socket) : WebSocketTransport
{
    /// <summary>Completes when the connection has ended.</summary>
    public Task Run(CancellationToken end) => Run(socket, end);
}
