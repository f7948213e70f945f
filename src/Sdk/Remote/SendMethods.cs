namespace Pelko.Remote;

/// <summary>Calls the tool that the game has connected to.</summary>
public sealed class ClientSendMethods(WebsocketClientService client)
{
    /// <summary>Calls a method with this bridge's usual patience.</summary>
    /// <inheritdoc cref="SendMethod"/>
    public Task<Dictionary<string, object?>> Custom(string methodName, Dictionary<string, object?>? data = null) =>
        SendMethod(methodName, data, RemoteAnswer.Patience);

    /// <exception cref="InvalidOperationException">There is no connection.</exception>
    /// <inheritdoc cref="JsonRpcPeer.SendRequest"/>
    public async Task<Dictionary<string, object?>> SendMethod(string methodName, Dictionary<string, object?>? data, double timeoutSeconds)
    {
        var peer = client.Peer ?? throw new InvalidOperationException("Not connected to server");
        client.Log($"Send request: {methodName}");
        return await RemoteAnswer.Ask(peer, methodName, data, timeoutSeconds).ConfigureAwait(false);
    }
}

/// <summary>Calls all tools that are connected to the game.</summary>
public sealed class ServerSendMethods(WebsocketServerService server)
{
    /// <summary>Tells an event's line.</summary>
    /// <inheritdoc cref="SendToAllClients"/>
    public Task<Dictionary<string, object?>[]> SendEvent(string content) => SendToAllClients("server.getEvent", new() { ["content"] = content });

    /// <summary>Tells which game this is.</summary>
    /// <inheritdoc cref="SendToAllClients"/>
    public Task<Dictionary<string, object?>[]> SendBaseInfo(Dictionary<string, string> info) =>
        SendToAllClients("server.baseinfo", info.ToDictionary(static fact => fact.Key, static object? (fact) => fact.Value));

    /// <summary>Calls a method of each tool at once.</summary>
    /// <returns>In the order in which the tools have come, what each has answered, or its failure under "error"; with its id under "clientId".</returns>
    /// <exception cref="InvalidOperationException">The server does not run.</exception>
    public async Task<Dictionary<string, object?>[]> SendToAllClients(string methodName, Dictionary<string, object?> data, double timeoutSeconds = RemoteAnswer.Patience)
    {
        if (!server.IsRunning)
            throw new InvalidOperationException("Server not running");
        var clients = server.ConnectedClients;
        if (clients.Count == 0)
            server.Log("No connected clients");
        return await Task.WhenAll(clients.Select(client => SendPeer(client, methodName, data, timeoutSeconds))).ConfigureAwait(false);
    }

    static async Task<Dictionary<string, object?>> SendPeer(ClientInfo client, string methodName, Dictionary<string, object?> data, double timeoutSeconds)
    {
        Dictionary<string, object?> answer;
        try
        {
            answer = await RemoteAnswer.Ask(client.Peer, methodName, data, timeoutSeconds).ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            answer = new() { ["error"] = failure.Message };
        }
        answer["clientId"] = client.ClientId;
        return answer;
    }
}

static class RemoteAnswer
{
    /// <summary>In seconds.</summary>
    public const double Patience = 10;

    /// <summary>Calls a method whose answer may be anything and makes a dictionary of it.</summary>
    public static async Task<Dictionary<string, object?>> Ask(JsonRpcPeer peer, string methodName, Dictionary<string, object?>? data, double timeoutSeconds) =>
        await peer.SendRequest(methodName, data ?? [], timeoutSeconds).ConfigureAwait(false) switch
        {
            Dictionary<string, object?> facts => facts,
            null => new() { ["status"] = "success" },
            var value => new() { ["result"] = value },
        };
}
