namespace Pelko.Remote;

/// <summary>A call's failure as it goes over the wire: what the other side has answered, or what a method here wants its caller to get.</summary>
public sealed class JsonRpcException(int code, string message, object? data = null) : Exception(message)
{
    public int Code => code;

    /// <summary>Anything that JSON can say, or null.</summary>
    public object? DataObject => data;
}
