namespace Pelko.Remote;

/// <summary>What tools may ask of a game, by the names that they know.</summary>
public sealed class PredefinedServerMethodsRegistry(ServerMethodRegistry registry)
{
    public void RegisterAppProperty(JsonRpcMethod callback) => registry.RegisterCallback("client.app.property", callback);

    public void RegisterRemoteConfig(JsonRpcMethod callback) => registry.RegisterCallback("client.remote.config", callback);

    public void RegisterAccountInfo(JsonRpcMethod callback) => registry.RegisterCallback("client.account.info", callback);

    public void RegisterLogcat(JsonRpcMethod callback) => registry.RegisterCallback("client.logcat", callback);

    public void RegisterDownloadFile(JsonRpcMethod callback) => registry.RegisterCallback("client.download.file", callback);

    public void RegisterSendEventEmitter(JsonRpcMethod callback) => registry.RegisterCallback("client.event.emitter", callback);
}
