using System.Drawing;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>What a <see cref="KeptLayer"/> keeps: finds out which things rest, and holds their picture for the lowest camera that shows them.</summary>
sealed class KeptImage : IDisposable
{
    /// <summary>Frames without a change after which a thing, or the zoom, counts as resting.</summary>
    const int FramesToRest = 8;

    static readonly SKPaint clear = new() { BlendMode = SKBlendMode.Clear };

    sealed class Item(Renderer thing)
    {
        public readonly Renderer Thing = thing;
        public Matrix3x2 Place;
        public Color Shade;
        public int Version = -1;
        public long ChangedAt;

        /// <summary>Number in the drawing order.</summary>
        public int Rank;

        /// <summary>Where it stands in the image, in the image's pixels; only while it is part of it.</summary>
        public SKRectI Area;
        public bool IsKept;
        public bool IsListed;
    }

    readonly Dictionary<Renderer, Item> known = [];
    List<Item> items = [], former = [];
    readonly WideImage image = new();
    readonly SoftMesh mesh = new();
    float scale;
    long zoomedAt, painted;
    bool isShown;

    /// <summary>The camera whose picture it is part of; others draw the same things one by one.</summary>
    public Camera? Camera { get; private set; }

    /// <summary>Forgets the drawing order; all things are to be added anew, lowest first.</summary>
    public void BeginList()
    {
        Camera = null;
        (items, former) = (former, items);
        items.Clear();
    }

    /// <returns>False for another camera than the first.</returns>
    public bool TryAdd(Renderer thing, Camera camera)
    {
        Camera ??= camera;
        if (Camera != camera)
            return false;
        if (!known.TryGetValue(thing, out var item))
            known[thing] = item = new Item(thing);
        item.IsListed = true;
        items.Add(item);
        return true;
    }

    /// <summary>Lets go what was not added again, and has drawn anew what came before others that it stood behind.</summary>
    public void EndList()
    {
        foreach (var item in former)
        {
            if (item.IsListed)
                continue;
            known.Remove(item.Thing);
            if (item.IsKept)
                image.Damage(item.Area);
        }
        former.Clear();
        int highest = 0;
        for (int i = 0; i < items.Count; i++)
        {
            var item = items[i];
            if (item.IsKept && item.Rank < highest)
                image.Damage(item.Area);
            else if (item.IsKept)
                highest = item.Rank;
            item.Rank = i;
            item.IsListed = false;
        }
    }

    /// <summary>Whether the image shows the thing, so that it need not be drawn. The first question of a picture draws the image.</summary>
    public bool Shows(Renderer thing, long painting, in Brush brush, Stage stage)
    {
        if (painting != painted)
            Paint(brush, stage);
        painted = painting;
        return isShown && known[thing].IsKept;
    }

    public void Dispose()
    {
        image.Dispose();
        known.Clear();
        items.Clear();
    }

    /// <summary>Brings the image up to date and draws it, or leaves everything to be drawn one by one for this frame.</summary>
    void Paint(in Brush brush, Stage stage)
    {
        var toPixels = brush.FromWorld;
        long frame = stage.Time.Frame;
        bool isUpright = toPixels is { M12: 0, M21: 0 };
        if (toPixels.M11 != scale)
            zoomedAt = scale == 0 ? frame - FramesToRest : frame;
        scale = toPixels.M11;
        bool zooms = frame - zoomedAt < FramesToRest;
        isShown = isUpright && (zooms ? image.Covers(toPixels, brush.Picture) : Fit(toPixels, brush.Picture, stage.Graphics));
        foreach (var item in items)
            Look(item, frame, zooms);
        if (zooms)
            stage.Invalidate();
        if (!isShown)
            return;
        Mend(brush.Dots);
        brush.Flush();
        image.Show(brush.Canvas, toPixels);
    }

    bool Fit(in Matrix3x2 toPixels, RectangleF picture, GRContext? graphics)
    {
        var before = image.FromWorld;
        bool fits = image.Fit(toPixels, picture, graphics);
        if (image.FromWorld != before)
        {
            foreach (var item in items)
                item.Area = image.AreaOf(item.Thing.Bounds, item.Place);
        }
        return fits;
    }

    /// <summary>
    /// Takes a thing out of the image when it keeps changing, and back in when it has rested. After a single change it is drawn
    /// anew within the image, so that it stays in its order.
    /// </summary>
    void Look(Item item, long frame, bool zooms)
    {
        var thing = item.Thing;
        var (place, shade) = (thing.Node.ToWorld, thing.Shade);
        bool isNew = item.Version < 0;
        if (item.Version != thing.Version || item.Place != place || item.Shade != shade)
        {
            bool isMoving = !isNew && frame - item.ChangedAt < FramesToRest;
            item.ChangedAt = isNew ? frame - FramesToRest : frame;
            (item.Version, item.Place, item.Shade) = (thing.Version, place, shade);
            if (item.IsKept)
                image.Damage(item.Area);
            item.IsKept &= !isMoving;
            if (item.IsKept)
                Keep(item);
        }
        if (!item.IsKept && !zooms && frame - item.ChangedAt >= FramesToRest)
            Keep(item);
        if (thing.Damage.Count > 0)
            TakeParts(item);
    }

    /// <summary>Has changed parts of a thing drawn anew; it may reach farther than before.</summary>
    void TakeParts(Item item)
    {
        var parts = item.Thing.Damage;
        if (item.IsKept)
        {
            item.Area = image.AreaOf(item.Thing.Bounds, item.Place);
            foreach (var part in parts)
                image.Damage(image.AreaOf(part, item.Place));
        }
        parts.Clear();
    }

    void Keep(Item item)
    {
        item.IsKept = true;
        item.Area = image.AreaOf(item.Thing.Bounds, item.Place);
        image.Damage(item.Area);
    }

    /// <summary>Draws the damaged parts anew.</summary>
    void Mend(DotAtlas dots)
    {
        foreach (var area in image.MergeDamage())
        {
            image.Canvas.Save();
            image.Canvas.ClipRect(area);
            image.Canvas.DrawRect(area, clear);
            Draw(new Brush(image.Canvas, mesh, dots, image.FromWorld, new RectangleF(area.Left, area.Top, area.Width, area.Height)), area);
            image.Canvas.Restore();
        }
        image.ForgetDamage();
    }

    void Draw(in Brush brush, SKRectI area)
    {
        foreach (var item in items)
        {
            if (item.IsKept && item.Area.IntersectsWith(area))
                item.Thing.Paint(brush);
        }
        brush.Flush();
    }
}
