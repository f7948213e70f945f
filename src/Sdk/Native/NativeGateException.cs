namespace Pelko.Norvex.Platform.Native;

public enum NativeGateErrorCode
{
    NativeObjectConversionFailed = 1001,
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

/// <summary>A value of the plugin can't be read.</summary>
public sealed class NativeObjectConversionException(string message, IReadOnlyDictionary<string, string>? context = null, Exception? cause = null)
    : NativeGateException(NativeGateErrorCode.NativeObjectConversionFailed, "原生对象转换失败", message, context, cause);

/// <summary>A call never reached the plugin, failed in it, or was answered with something else than promised.</summary>
public sealed class NativeMethodInvocationException(string message, IReadOnlyDictionary<string, string>? context = null, Exception? cause = null)
    : NativeGateException(NativeGateErrorCode.NativeMethodInvocationFailed, "原生方法调用失败", message, context, cause);

/// <summary>The plugin's later reply tells of a failure, or can't be read.</summary>
public sealed class NativeReplyRequestException(string message, IReadOnlyDictionary<string, string>? context = null, Exception? cause = null)
    : NativeGateException(NativeGateErrorCode.NativeReplyRequsetFailed, "原生请求响应处理失败", message, context, cause);
