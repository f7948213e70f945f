namespace Pelko.Norvex.Platform.Native;

public enum NativeGateErrorCode
{
    NativeMethodInvocationFailed = 1002,
    NativeReplyRequsetFailed = 1004,
}

/// <summary>What goes wrong at the border to a plugin.</summary>
public abstract class NativeGateException(
    NativeGateErrorCode code, string description, string message, IReadOnlyDictionary<string, string>? context, Exception? cause)
    : CodedException(code, description, message, context, cause)
{
    public NativeGateErrorCode ErrorCode => code;
}

/// <summary>The plugin answered something else than it promises.</summary>
public sealed class NativeMethodInvocationException(string message, IReadOnlyDictionary<string, string>? context = null, Exception? cause = null)
    : NativeGateException(NativeGateErrorCode.NativeMethodInvocationFailed, "原生方法调用失败", message, context, cause);

/// <summary>The plugin's later reply tells of a failure.</summary>
public sealed class NativeReplyRequestException(string message, IReadOnlyDictionary<string, string>? context = null, Exception? cause = null)
    : NativeGateException(NativeGateErrorCode.NativeReplyRequsetFailed, "原生请求响应处理失败", message, context, cause);
