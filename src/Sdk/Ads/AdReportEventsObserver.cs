namespace Pelko;

/// <summary>Reports what becomes of advertisements of one format.</summary>
/// <param name="format">Stands before the events' names: "iads" gives "iads_loaded".</param>
public sealed class AdReportEventsObserver(string format) : AdsLifecycleObserver
{
    public override string Name => $"{format} reports";
}
