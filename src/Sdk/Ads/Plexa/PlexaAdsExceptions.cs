using Pelko.Norvex.Platform.Native;

namespace Pelko.PlexaAds;

public enum PlexaAdsErrorCode
{
    Unknown = 3000,
    InitializationFailed = 3001,
    PluginNotReady = 3002,
    AdObjectConversionFailed = 3003,
    AdOperationFailed = 3004,
    AdHandleResultFailed = 3005,
    AdDestroyed = 3006,
}

/// <summary>There is no plugin, or it has not been initialised.</summary>
public sealed class PluginNotReadyException(string message, IReadOnlyDictionary<string, string> context)
    : CodedException<PlexaAdsErrorCode>(PlexaAdsErrorCode.PluginNotReady, "插件未就绪", message, context);

/// <summary>A record can't be read from what was received.</summary>
public sealed class AdObjectConversionException(string message, IReadOnlyDictionary<string, string>? context = null, Exception? cause = null)
    : CodedException<PlexaAdsErrorCode>(PlexaAdsErrorCode.AdObjectConversionFailed, "对象转换失败", message, context, cause);

/// <summary>What the plugin tells can't be handled. It is only logged: the plugin could do nothing about it.</summary>
public sealed class AdHandleResultFailedException(string message, IReadOnlyDictionary<string, string> context, Exception cause)
    : CodedException<PlexaAdsErrorCode>(PlexaAdsErrorCode.AdHandleResultFailed, "未定义错误", message, context, cause);

/// <summary>The plugin could not do what was asked.</summary>
public sealed class AdOperationException(string message, IReadOnlyDictionary<string, string> context, Exception cause)
    : CodedException<PlexaAdsErrorCode>(PlexaAdsErrorCode.AdOperationFailed, "执行操作失败", message, context, cause)
{
    /// <summary>The engine that was asked; null where it was none.</summary>
    public long? EngineId { get; init; }

    /// <summary>What was asked for; null where it was none of the formats.</summary>
    public AdType? AdType { get; init; }
}
