namespace Pelko.UI.Design;

/// <summary>Something written in the design's units that can be measured for a screen.</summary>
public abstract class DesignObject
{
    public abstract object MeasureObject(DeviceMetrics metrics);
}

/// <summary>Is measured once: whatever it is measured for later, the first result stays.</summary>
/// <param name="measured">For what is the same on every screen.</param>
public abstract class DesignObject<T>(T? measured = null) : DesignObject where T : struct
{
    T? _measured = measured;

    /// <exception cref="InvalidOperationException">It has not been measured.</exception>
    protected T Measured => _measured ?? throw new InvalidOperationException($"The {GetType().Name} has not been measured");

    public T Measure(DeviceMetrics metrics) => _measured ??= Calculate(metrics);

    public sealed override object MeasureObject(DeviceMetrics metrics) => Measure(metrics);

    protected abstract T Calculate(DeviceMetrics metrics);
}
