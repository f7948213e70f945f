using Pelko.Norvex.Platform.Native;

namespace Pelko.PlexaAds;

public enum PlexaAdsErrorCode
{
    PluginNotReady = 3002,
    AdObjectConversionFailed = 3003,
    AdOperationFailed = 3004,
    AdHandleResultFailed = 3005,
}

/// <summary>What goes wrong in the mediation.</summary>
public abstract class PlexaAdsException(
    PlexaAdsErrorCode code, string description, string? message, IReadOnlyDictionary<string, string>? context, Exception? cause)
    : CodedException(code, description, message, context, cause)
{
    public PlexaAdsErrorCode ErrorCode => code;
}

/// <summary>There is no plugin, or it has not been initialised.</summary>
public sealed class PluginNotReadyException(string message, IReadOnlyDictionary<string, string>? context = null)
    : PlexaAdsException(PlexaAdsErrorCode.PluginNotReady, "插件未就绪", message, context, null);

/// <summary>A record can't be read from what was received.</summary>
public sealed class AdObjectConversionException(string message, IReadOnlyDictionary<string, string>? context = null, Exception? cause = null)
    : PlexaAdsException(PlexaAdsErrorCode.AdObjectConversionFailed, "对象转换失败", message, context, cause);

/// <summary>The plugin could not do what was asked.</summary>
public sealed class AdOperationException(string message, IReadOnlyDictionary<string, string>? context = null, Exception? cause = null)
    : PlexaAdsException(PlexaAdsErrorCode.AdOperationFailed, "执行操作失败", message, context, cause);

/// <summary>An event of the plugin was lost on its way. It is logged, never thrown.</summary>
public sealed class AdHandleResultFailedException(string message, IReadOnlyDictionary<string, string>? context = null, Exception? cause = null)
    : PlexaAdsException(PlexaAdsErrorCode.AdHandleResultFailed, "未定义错误", message, context, cause);
