using System.Numerics;

namespace Pelko.UI.Design;

public enum DesignFit
{
    FitWidth,
    FitHeight,
    Fill,
}

/// <summary>
/// Makes the measures of a layout in the units of its design, and measures them all for a screen. What it makes is measured once; for
/// another screen make another.
/// </summary>
public sealed class DesignMetrics(Vector2 designResolution)
{
    public Vector2 DesignResolution { get; private set; } = designResolution;

    /// <summary>In the order in which they are measured.</summary>
    public List<DesignObject> Objects { get; } = [];

    /// <summary>A number that is the same on every screen.</summary>
    public DesignField Origin(float value) => new(DesignMethod.Origin, value);

    public DesignField DesignWidth(float size) => Make(DesignMethod.Width, size);

    public DesignField DesignHeight(float size) => Make(DesignMethod.Height, size);

    public DesignField DesignAverageSize(float size) => Make(DesignMethod.Average, size);

    public DesignField WidthScale(float scale) => Make(DesignMethod.WidthScale, scale);

    public DesignField HeightScale(float scale) => Make(DesignMethod.HeightScale, scale);

    public DesignField RelativeRatio(DesignField field, float ratio) => Register(new DesignField(metrics => field.Measure(metrics) * ratio));

    public DesignField StatusBarHeight(float defaultHeight) => Make(DesignMethod.StatusBarHeight, defaultHeight);

    public DesignField NavigationBarHeight(float defaultHeight) => Make(DesignMethod.NavigationBarHeight, defaultHeight);

    public DesignField SafeAreaTop() => Make(DesignMethod.SafeAreaTop);

    public DesignField SafeAreaBottom() => Make(DesignMethod.SafeAreaBottom);

    public DesignField CombineAdd(DesignField first, DesignField second) => Register(first + second);

    public DesignSize DesignSize(float width, float height) => DesignFieldSize(Width(width), Height(height));

    public DesignSize DesignFieldSize(DesignField width, DesignField height) => Register(new DesignSize(width, height));

    /// <param name="ratio">Height for each unit of width.</param>
    public DesignSize WidthRatioSize(float width, float ratio) => DesignFieldSize(Width(width), Width(width * ratio));

    /// <param name="ratio">Width for each unit of height.</param>
    public DesignSize HeightRatioSize(float height, float ratio) => DesignFieldSize(Height(height * ratio), Height(height));

    public DesignRect FromLTRB(float left, float top, float right, float bottom) => FromFieldLTRB(Width(left), Height(top), Width(right), Height(bottom));

    public DesignRect FromLTWH(float left, float top, float width, float height) => FromLTRB(left, top, left + width, top + height);

    public DesignRect FromCenter(Vector2 center, float width, float height) => FromLTWH(center.X - width / 2, center.Y - height / 2, width, height);

    public DesignRect FromFieldLTRB(DesignField left, DesignField top, DesignField right, DesignField bottom) => Register(new DesignRect(left, top, right, bottom));

    public DesignRect FromFieldLTWH(DesignField left, DesignField top, DesignField width, DesignField height) => FromFieldLTRB(left, top, left + width, top + height);

    public DesignRect FromFieldCenter(DesignField centerX, DesignField centerY, DesignField width, DesignField height)
    {
        DesignField across = RelativeRatio(width, 0.5f), down = RelativeRatio(height, 0.5f);
        return FromFieldLTRB(centerX - across, centerY - down, centerX + across, centerY + down);
    }

    public DesignOffset FieldOffset(DesignField dx, DesignField dy) => Register(new DesignOffset(dx, dy));

    public DesignOffset Offset(float dx, float dy) => FieldOffset(Width(dx), Height(dy));

    /// <summary>Measures everything that this has made.</summary>
    public MeasuredMetrics Measure(Vector2 size, SystemAdaptation? adaptation = null)
    {
        var scale = size / DesignResolution;
        var metrics = new DeviceMetrics(scale.X, scale.Y, size, adaptation);
        foreach (var measurable in Objects)
            measurable.MeasureObject(metrics);
        return new MeasuredMetrics(metrics, DesignResolution);
    }

    /// <summary>Measures for a part of the screen that has the design's proportions, or for all of it.</summary>
    /// <param name="limitSize">The largest width, for <see cref="DesignFit.FitWidth"/>.</param>
    /// <param name="designSize">Becomes the design's resolution, for later too.</param>
    public MeasuredMetrics AdaptiveMeasure(Vector2 screenSize, DesignFit fit, float scale = 1, float? limitSize = null, Vector2? designSize = null)
    {
        DesignResolution = designSize ?? DesignResolution;
        float width = fit == DesignFit.FitHeight
            ? screenSize.Y * scale * DesignResolution.X / DesignResolution.Y
            : MathF.Min(screenSize.X * scale, limitSize ?? screenSize.X);
        return Measure(fit == DesignFit.Fill ? screenSize : new Vector2(width, width * DesignResolution.Y / DesignResolution.X));
    }

    static DesignField Width(float size) => new(DesignMethod.Width, size);

    static DesignField Height(float size) => new(DesignMethod.Height, size);

    DesignField Make(DesignMethod method, float value = 0) => Register(new DesignField(method, value));

    T Register<T>(T measurable) where T : DesignObject
    {
        Objects.Add(measurable);
        return measurable;
    }
}
