using System.Buffers;
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Pelko.Remote;

/// <summary>
/// One websocket, from its opening to its end. All events come on pool threads, one at a time, and hold up what the other side says
/// next. Whoever sends too much at once, or never reads what is sent, loses the connection and not the game its memory.
/// </summary>
public abstract class WebSocketTransport : IJsonRpcTransport
{
    /// <summary>In bytes.</summary>
    const int LongestMessage = 1 << 20, MostUnsent = 16 << 20;
    const int Piece = 4096;
    const double SecondsToPart = 1;

    readonly Channel<byte[]> _unsent = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    WebSocket? _socket;
    long _unsentBytes;

    public event Action? OnOpen;

    /// <summary>Gets the code and reason that the other side gives; 1006 when the connection broke or never came about.</summary>
    public event Action<ushort, string>? OnClose;

    public event Action<string>? OnTextMessage;

    public event Action<byte[]>? OnBinaryMessage;

    /// <summary>Comes before <see cref="OnClose"/>.</summary>
    public event Action<Exception>? OnError;

    /// <summary>Follows <see cref="OnClose"/>.</summary>
    public event Action? OnClosed;

    public void SendText(string text)
    {
        if (_socket is not { State: WebSocketState.Open } socket)
            return;
        var message = Encoding.UTF8.GetBytes(text);
        if (Interlocked.Add(ref _unsentBytes, message.Length) > MostUnsent)
            socket.Abort();
        else
            _unsent.Writer.TryWrite(message);
    }

    /// <summary>Stays with the open socket until one side ends the connection.</summary>
    protected async Task Run(WebSocket socket, CancellationToken end)
    {
        _socket = socket;
        OnOpen?.Invoke();
        var sending = Send(socket, end);
        try
        {
            await Receive(socket, end).ConfigureAwait(false);
            using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(SecondsToPart));
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, patience.Token).ConfigureAwait(false);
            Close((ushort)(socket.CloseStatus ?? WebSocketCloseStatus.Empty), socket.CloseStatusDescription);
        }
        catch (Exception fault) when (IsLoss(fault))
        {
            Fail(fault);
        }
        finally
        {
            socket.Abort();
            _unsent.Writer.TryComplete();
            await sending.ConfigureAwait(false);
            // Whoever still waits for an answer keeps hold of this object.
            while (_unsent.Reader.TryRead(out _))
            {
            }
        }
    }

    protected void Fail(Exception fault)
    {
        OnError?.Invoke(fault);
        Close(1006, null);
    }

    protected static bool IsLoss(Exception fault) => fault is WebSocketException or IOException or OperationCanceledException or ObjectDisposedException;

    void Close(ushort code, string? reason)
    {
        OnClose?.Invoke(code, reason ?? "");
        OnClosed?.Invoke();
    }

    /// <summary>A socket takes one message at a time.</summary>
    async Task Send(WebSocket socket, CancellationToken end)
    {
        try
        {
            await foreach (var message in _unsent.Reader.ReadAllAsync(end).ConfigureAwait(false))
            {
                await socket.SendAsync(message, WebSocketMessageType.Text, true, end).ConfigureAwait(false);
                Interlocked.Add(ref _unsentBytes, -message.Length);
            }
        }
        catch (Exception fault) when (IsLoss(fault))
        {
            socket.Abort();
        }
    }

    async Task Receive(WebSocket socket, CancellationToken end)
    {
        var message = new ArrayBufferWriter<byte>();
        while (true)
        {
            var part = await socket.ReceiveAsync(message.GetMemory(Piece), end).ConfigureAwait(false);
            if (part.MessageType == WebSocketMessageType.Close)
                return;
            message.Advance(part.Count);
            if (message.WrittenCount > LongestMessage)
                throw new IOException($"A message of more than {LongestMessage} bytes came");
            if (!part.EndOfMessage)
                continue;
            if (part.MessageType == WebSocketMessageType.Text)
                OnTextMessage?.Invoke(Encoding.UTF8.GetString(message.WrittenSpan));
            else
                OnBinaryMessage?.Invoke(message.WrittenSpan.ToArray());
            message.ResetWrittenCount();
        }
    }
}
