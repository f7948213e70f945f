namespace Pelko.Remote;

/// <summary>The methods that one end of the bridge offers. Each of its peers has them all, whichever came first.</summary>
/// <param name="end">As the log names it.</param>
public abstract class MethodRegistry(string end, Action<string> log)
{
    readonly Lock _gate = new();
    readonly Dictionary<string, JsonRpcMethod> _methods = [];
    readonly HashSet<JsonRpcPeer> _peers = [];

    /// <summary>Offers a method, in place of an earlier one of that name.</summary>
    public void RegisterCallback(string methodName, JsonRpcMethod callback)
    {
        ArgumentException.ThrowIfNullOrEmpty(methodName);
        lock (_gate)
        {
            _methods[methodName] = Handle;
            if (_peers.Count == 0)
                log($"Queued {end.ToLowerInvariant()} method: {methodName}");
            foreach (var peer in _peers)
                peer.RegisterMethod(methodName, Handle);
        }

        async Task<object?> Handle(Dictionary<string, object?> parameters)
        {
            try
            {
                var answer = await callback(parameters).ConfigureAwait(false);
                log($"{end} method handled: {methodName}");
                return answer;
            }
            catch (Exception failure)
            {
                log($"{end} method failed: {methodName} - {failure.Message}");
                throw;
            }
        }
    }

    public void AttachPeer(JsonRpcPeer peer)
    {
        lock (_gate)
        {
            _peers.Add(peer);
            foreach (var (name, method) in _methods)
                peer.RegisterMethod(name, method);
        }
    }

    /// <summary>Forgets a peer that is gone.</summary>
    public void RemovePeer(JsonRpcPeer peer)
    {
        lock (_gate)
            _peers.Remove(peer);
    }
}

/// <summary>For the tool that the game has connected to.</summary>
public sealed class ClientMethodRegistry(Action<string> log) : MethodRegistry("Client", log);

/// <summary>For the tools that are connected to the game.</summary>
public sealed class ServerMethodRegistry(Action<string> log) : MethodRegistry("Server", log);
