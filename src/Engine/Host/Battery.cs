using static SDL.SDL3;

namespace Engine;

public enum BatteryStatus
{
    Unknown,
    Charging,
    Discharging,
    NotCharging,
    Full,
}

/// <summary>What feeds the machine.</summary>
/// <param name="Level">From 0 to 1; 1 where there is no battery.</param>
public readonly record struct Battery(BatteryStatus Status, float Level)
{
    public static unsafe Battery Read()
    {
        int percent;
        var status = SDL_GetPowerInfo(null, &percent) switch
        {
            SDL.SDL_PowerState.SDL_POWERSTATE_ON_BATTERY => BatteryStatus.Discharging,
            SDL.SDL_PowerState.SDL_POWERSTATE_NO_BATTERY => BatteryStatus.NotCharging,
            SDL.SDL_PowerState.SDL_POWERSTATE_CHARGING => BatteryStatus.Charging,
            SDL.SDL_PowerState.SDL_POWERSTATE_CHARGED => BatteryStatus.Full,
            _ => BatteryStatus.Unknown,
        };
        return new(status, percent < 0 ? 1 : percent / 100f);
    }
}
