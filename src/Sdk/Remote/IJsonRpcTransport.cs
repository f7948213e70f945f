namespace Pelko.Remote;

/// <summary>Carries whole texts to another program and back. Its events come on any thread.</summary>
public interface IJsonRpcTransport
{
    event Action<string>? OnTextMessage;

    /// <summary>The connection is gone.</summary>
    event Action? OnClosed;

    /// <summary>Returns at once. Without a connection the text is dropped.</summary>
    void SendText(string text);
}
