/*
 * Turns sizes in design units into fields, sizes, rectangles and offsets, and works them out for
 * one screen. A layout is made first: the public methods that make a measure put it in Objects,
 * except Origin, whose fields need no screen. Measure then hands one DeviceMetrics to each entry
 * in turn, and the results can be read after that. AdaptiveMeasure only picks the area and the
 * resolution before it calls Measure.
 */
using System.Numerics;

namespace Pelko.UI.Design;

public enum DesignFit
{
    /// <summary>
    /// The width is the screen's times scale, held at limitSize or, without one, at the screen's
    /// width, so that a scale above 1 then changes nothing. The height follows from the design's
    /// proportions.
    /// </summary>
    FitWidth,
    /// <summary>
    /// The height is the screen's times scale and the width follows: a 1080 by 1920 design on a
    /// 2400 by 960 screen gets 540 by 960. limitSize plays no part.
    /// </summary>
    FitHeight,
    /// <summary>
    /// Takes the screen as it is, without scale or limitSize, so width and height can grow by
    /// different factors.
    /// </summary>
    Fill,
}

/// <summary>
/// Makes the measures of a layout in the units of its design, and measures them all for a screen. What it makes is measured once; for
/// another screen make another.
/// </summary>
public sealed class DesignMetrics(Vector2 designResolution)
{
    /// <summary>
    /// Shared by all instances, hence the lock in Origin. Entries are never taken out, so each
    /// distinct number keeps one field.
    /// </summary>
    static readonly Dictionary<float, DesignField> _originFields = [];

    public Vector2 DesignResolution { get; private set; } = designResolution;

    /// <summary>In the order in which they are measured.</summary>
    public List<DesignObject> Objects { get; } = [];

    /// <summary>The size that was measured for last.</summary>
    public Vector2 MeasuredSize { get; private set; }

    /// <summary>
    /// For objects made elsewhere, such as the result of a DesignField operator, which enters
    /// itself in no list.
    /// </summary>
    public void Add(DesignObject measurable) => Objects.Add(measurable);

    /// <summary>A number that is the same on every screen.</summary>
    public DesignField Origin(float value)
    {
        lock (_originFields)
        {
            if (!_originFields.TryGetValue(value, out var field))
                _originFields[value] = field = new DesignField(DesignMethod.Origin, value);
            return field;
        }
    }

    public DesignField DesignWidth(float size) => Make(DesignMethod.Width, size);

    public DesignField DesignHorizontal(float size) => DesignWidth(size);

    public DesignField DesignHeight(float size) => Make(DesignMethod.Height, size);

    public DesignField DesignVertical(float size) => DesignHeight(size);

    public DesignField DesignAverageSize(float size) => Make(DesignMethod.Average, size);

    public DesignField DesignFontSize(float size) => DesignAverageSize(size);

    public DesignField WidthScale(float scale) => Make(DesignMethod.WidthScale, scale);

    public DesignField HeightScale(float scale) => Make(DesignMethod.HeightScale, scale);

    public DesignField RelativeRatio(DesignField field, float ratio) => Make(DesignMethod.Combine, new RatioCombinedValue(field, ratio));

    /// <summary>
    /// The default is in design units and counts only where the safe area leaves no gap at the top;
    /// otherwise the gap itself is the result, unscaled.
    /// </summary>
    public DesignField StatusBarHeight(float defaultHeight) => Make(DesignMethod.StatusBarHeight, defaultHeight);

    public DesignField NavigationBarHeight(float defaultHeight) => Make(DesignMethod.NavigationBarHeight, defaultHeight);

    public DesignField SafeAreaTop() => Make(DesignMethod.SafeAreaTop, 0f);

    public DesignField SafeAreaBottom() => Make(DesignMethod.SafeAreaBottom, 0f);

    /// <summary>
    /// Only the sum enters the list; measuring it measures both parts with the same metrics.
    /// </summary>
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

    /// <summary>
    /// The halves are taken from the measured width and height. All four enter Objects before the
    /// rectangle does; the sums and differences do not, and are measured through it.
    /// </summary>
    public DesignRect FromFieldCenter(DesignField centerX, DesignField centerY, DesignField width, DesignField height) => FromFieldLTRB(
        centerX - RelativeRatio(width, 0.5f),
        centerY - RelativeRatio(height, 0.5f),
        centerX + RelativeRatio(width, 0.5f),
        centerY + RelativeRatio(height, 0.5f));

    public DesignOffset FieldOffset(DesignField dx, DesignField dy) => Register(new DesignOffset(dx, dy));

    public DesignOffset Offset(float dx, float dy) => FieldOffset(DesignHorizontal(dx), DesignVertical(dy));

    /// <summary>Measures everything that this has made.</summary>
    public MeasuredMetrics Measure(Vector2 size, SystemAdaptation? adaptation = null)
    {
        MeasuredSize = size;
        // Neither part of the resolution may be 0. An area of 540 by 960 for a design of 1080 by
        // 1920 gives 0.5 on both axes.
        var scale = size / DesignResolution;
        var metrics = new DeviceMetrics(scale.X, scale.Y, size, Adaptation: adaptation);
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

    /// <summary>
    /// Not entered in Objects, since the size or rectangle that takes the field measures it.
    /// </summary>
    static DesignField Width(float size) => new(DesignMethod.Width, size);

    static DesignField Height(float size) => new(DesignMethod.Height, size);

    DesignField Make(DesignMethod method, object value) => Register(new DesignField(method, value));

    T Register<T>(T measurable) where T : DesignObject
    {
        Objects.Add(measurable);
        return measurable;
    }
}
