using Pelko.Norvex.Platform.Native;

namespace Pelko.PlexaAds;

/// <summary>There is no plugin, or it has not been initialised.</summary>
public sealed class PluginNotReadyException(string message) : CodedException("PluginNotReady", "插件未就绪", message, null, null);

/// <summary>A record can't be read from what was received.</summary>
public sealed class AdObjectConversionException(string message, IReadOnlyDictionary<string, string>? context = null, Exception? cause = null)
    : CodedException("AdObjectConversionFailed", "对象转换失败", message, context, cause);

/// <summary>The plugin could not do what was asked.</summary>
public sealed class AdOperationException(string message, IReadOnlyDictionary<string, string> context, Exception cause)
    : CodedException("AdOperationFailed", "执行操作失败", message, context, cause);
