namespace Pelko.Norvex.Platform.Native;

/// <summary>The plugin answered something else than it promises.</summary>
public sealed class NativeMethodInvocationException(string message)
    : CodedException("NativeMethodInvocationFailed", "原生方法调用失败", message, null, null);

/// <summary>The plugin's later reply tells of a failure.</summary>
public sealed class NativeReplyRequestException(string message, IReadOnlyDictionary<string, string> context)
    : CodedException("NativeReplyRequsetFailed", "原生请求响应处理失败", message, context, null);
