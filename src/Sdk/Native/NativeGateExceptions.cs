namespace Pelko.Norvex.Platform.Native;

public enum NativeGateErrorCode
{
    Unknown = 1000,
    NativeObjectConversionFailed = 1001,
    NativeMethodInvocationFailed = 1002,
    NativeProcessingFailed = 1003,
    NativeReplyRequsetFailed = 1004,
    ThreadException = 1005,
    PlatformNotSupported = 1006,
}

/// <summary>The plugin fails at a call, or answers something else than it promises.</summary>
public sealed class NativeMethodInvocationException(string message, IReadOnlyDictionary<string, string>? context = null, Exception? cause = null)
    : CodedException<NativeGateErrorCode>(NativeGateErrorCode.NativeMethodInvocationFailed, "原生方法调用失败", message, context, cause);

/// <summary>The plugin's later reply tells of a failure.</summary>
public sealed class NativeReplyRequestException(string message, IReadOnlyDictionary<string, string> context)
    : CodedException<NativeGateErrorCode>(NativeGateErrorCode.NativeReplyRequsetFailed, "原生请求响应处理失败", message, context);
