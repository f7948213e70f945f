using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;

namespace Pelko.Remote;

/// <summary>Turns a fresh connection into a websocket when the other side asks for one as a program does. Web pages are sent away.</summary>
public static class WebSocketUpgrade
{
    const int LongestRequest = 8192;
    const string Proof = "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";

    /// <exception cref="WebSocketException">The other side was refused; the message says why.</exception>
    public static async Task<WebSocket> Accept(Stream stream, string path, CancellationToken cancel)
    {
        string[] lines = (await ReadRequest(stream, cancel).ConfigureAwait(false)).Split("\r\n");
        var headers = lines.Skip(1).Select(static line => line.Split(':', 2, StringSplitOptions.TrimEntries)).Where(static pair => pair.Length == 2)
            .ToLookup(static pair => pair[0], static pair => pair[1], StringComparer.OrdinalIgnoreCase);
        string? key = headers["Sec-WebSocket-Key"].FirstOrDefault();
        string? page = headers["Origin"].FirstOrDefault(origin => !IsOwn(origin, headers["Host"].FirstOrDefault()));
        string status = "101 Switching Protocols";
        if (page is not null)
            status = "403 Forbidden";
        else if (!lines[0].StartsWith($"GET {path} HTTP/1.1", StringComparison.Ordinal))
            status = "404 Not Found";
        else if (key is null || !headers["Sec-WebSocket-Version"].Contains("13") || !headers["Upgrade"].Contains("websocket", StringComparer.OrdinalIgnoreCase))
            status = "400 Bad Request";
        bool isAccepted = status.StartsWith("101", StringComparison.Ordinal);
        string rest = isAccepted
            ? $"Connection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Accept: {Convert.ToBase64String(SHA1.HashData(Encoding.ASCII.GetBytes(key + Proof)))}"
            : "Connection: close\r\nContent-Length: 0";
        await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\n{rest}\r\n\r\n"), cancel).ConfigureAwait(false);
        return isAccepted
            ? WebSocket.CreateFromStream(stream, new WebSocketCreationOptions { IsServer = true })
            : throw new WebSocketException(page is null ? status : $"{status} to the page {page}");
    }

    /// <summary>
    /// Every browser tells for which page it asks. Tools do not, or they name the address that they connect to, where no pages are. A name
    /// in its place may belong to a page that has since led it to this machine.
    /// </summary>
    static bool IsOwn(string origin, string? host) =>
        Uri.TryCreate(origin, UriKind.Absolute, out var page) && page.HostNameType is UriHostNameType.IPv4 or UriHostNameType.IPv6 && page.Authority == host;

    /// <returns>"" for one that ends too early or never.</returns>
    static async Task<string> ReadRequest(Stream stream, CancellationToken cancel)
    {
        var bytes = new byte[LongestRequest];
        int count = 0;
        while (!bytes.AsSpan(0, count).EndsWith("\r\n\r\n"u8))
        {
            int read = await stream.ReadAsync(bytes.AsMemory(count), cancel).ConfigureAwait(false);
            if (read == 0)
                return "";
            count += read;
        }
        return Encoding.ASCII.GetString(bytes, 0, count);
    }
}
