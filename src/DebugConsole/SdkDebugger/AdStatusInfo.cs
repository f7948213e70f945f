namespace Pelko.Debugger;

public enum AdStatusType
{
    NotReady = 0,
    Loading = 1,
    Loaded = 2,
    LoadFailed = 3,
    DisplayFailed = 4,
    Closed = 5,
    Paid = 6,
    Clicked = 7,
}

/// <summary>Something that has happened to the game's advertisement of one format.</summary>
/// <param name="AdUnitId">"unknown" where nothing names it.</param>
public sealed record AdStatusInfo(AdType Type, AdStatusType Status, string AdUnitId = "unknown", int ErrorCode = 0, double Revenue = 0);
