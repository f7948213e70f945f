using System.Drawing;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>The image of a <see cref="KeptLayer"/>, for the lowest camera that shows it.</summary>
sealed class KeptImage : IDisposable
{
    /// <summary>Frames without a change after which a thing, or the zoom, counts as resting.</summary>
    const int FramesToRest = 8;

    /// <summary>Pixels beyond the view, as a part of its size on each side.</summary>
    const float Margin = 0.25f;
    const float LeastScale = 0.7f, MostScale = 1.4f;

    /// <summary>A part of the image's area from which on it is drawn anew as a whole.</summary>
    const float WorthAll = 0.5f;

    static readonly SKPaint clear = new() { BlendMode = SKBlendMode.Clear };

    sealed class Item(Renderer thing)
    {
        public readonly Renderer Thing = thing;
        public Matrix3x2 Place;
        public Color Shade;
        public int Version = -1;
        public long ChangedAt;

        /// <summary>Where it stands in the image, in the image's pixels; only while it is part of it.</summary>
        public SKRectI Area;
        public bool IsKept;
        public bool IsListed;
    }

    readonly Dictionary<Renderer, Item> known = [];
    List<Item> items = [], former = [];
    readonly List<SKRectI> damage = [];
    readonly SoftMesh mesh = new();
    SKSurface? surface, spare;
    GRContext? graphics;
    SKSizeI size;
    Matrix3x2 toImage;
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

    /// <summary>Lets go what was not added again.</summary>
    public void EndList()
    {
        foreach (var item in former)
        {
            if (item.IsListed)
                continue;
            known.Remove(item.Thing);
            if (item.IsKept)
                damage.Add(item.Area);
        }
        former.Clear();
        foreach (var item in items)
            item.IsListed = false;
    }

    /// <summary>Whether the image shows the thing, so that it need not be drawn. The first question of a picture draws the image.</summary>
    /// <param name="toPixels">From the world to the canvas.</param>
    public bool Shows(Renderer thing, long painting, in Brush brush, in Matrix3x2 toPixels, RectangleF picture, Stage stage)
    {
        if (painting != painted)
            Paint(brush, toPixels, picture, stage);
        painted = painting;
        return isShown && known[thing].IsKept;
    }

    public void Dispose()
    {
        surface?.Dispose();
        spare?.Dispose();
        surface = spare = null;
        damage.Clear();
        foreach (var item in items)
            item.IsKept = false;
    }

    /// <summary>Brings the image up to date and draws it, or leaves everything to be drawn one by one for this frame.</summary>
    void Paint(in Brush brush, in Matrix3x2 toPixels, RectangleF picture, Stage stage)
    {
        long frame = stage.Time.Frame;
        bool isUpright = toPixels is { M12: 0, M21: 0 };
        if (toPixels.M11 != scale)
            zoomedAt = scale == 0 ? frame - FramesToRest : frame;
        scale = toPixels.M11;
        bool zooms = frame - zoomedAt < FramesToRest;
        isShown = isUpright && (zooms ? Covers(toPixels, picture) : Fit(toPixels, picture, stage.Graphics));
        foreach (var item in items)
            Look(item, frame, zooms);
        if (zooms)
            stage.Invalidate();
        if (!isShown)
            return;
        Mend(brush);
        Show(brush, toPixels);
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
                damage.Add(item.Area);
            item.IsKept &= !isMoving;
            if (item.IsKept)
                Keep(item);
        }
        if (item.IsKept)
        {
            foreach (var part in thing.Damage)
                damage.Add(AreaOf(item, part));
        }
        else if (surface is not null && !zooms && frame - item.ChangedAt >= FramesToRest)
        {
            Keep(item);
        }
        thing.Damage.Clear();
    }

    void Keep(Item item)
    {
        item.IsKept = true;
        item.Area = AreaOf(item, item.Thing.Bounds);
        damage.Add(item.Area);
    }

    /// <summary>Whether the present image can stand in for the picture, moved and scaled a little.</summary>
    bool Covers(in Matrix3x2 toPixels, RectangleF picture)
    {
        if (surface is null || !Matrix3x2.Invert(toPixels, out var toWorld))
            return false;
        float zoom = toPixels.M11 / toImage.M11;
        var seen = picture.Transform(toWorld * toImage);
        return zoom is > LeastScale and < MostScale && seen.Left >= 0 && seen.Top >= 0 && seen.Right <= size.Width && seen.Bottom <= size.Height;
    }

    /// <summary>Has the image reach over the whole picture at its scale; what it shows already is taken over.</summary>
    bool Fit(in Matrix3x2 toPixels, RectangleF picture, GRContext? graphics)
    {
        bool isSame = surface is not null && graphics == this.graphics && toImage.M11 == toPixels.M11 && toImage.M22 == toPixels.M22;
        if (isSame && Covers(toPixels, picture))
            return true;
        var (marginX, marginY) = ((int)(picture.Width * Margin), (int)(picture.Height * Margin));
        var wanted = new SKSizeI((int)MathF.Ceiling(picture.Width) + 2 * marginX, (int)MathF.Ceiling(picture.Height) + 2 * marginY);
        if (surface is null || wanted != size || graphics != this.graphics)
        {
            isSame = false;
            if (!MakeSurfaces(wanted, graphics))
                return false;
        }
        var before = toImage;
        toImage = toPixels * Matrix3x2.CreateTranslation(marginX - MathF.Floor(picture.Left), marginY - MathF.Floor(picture.Top));
        foreach (var item in items)
            item.Area = AreaOf(item, item.Thing.Bounds);
        if (isSame)
            Scroll((int)MathF.Round(toImage.M31 - before.M31), (int)MathF.Round(toImage.M32 - before.M32));
        else
            damage.Add(new SKRectI(0, 0, size.Width, size.Height));
        return true;
    }

    bool MakeSurfaces(SKSizeI wanted, GRContext? graphics)
    {
        Dispose();
        var info = new SKImageInfo(wanted.Width, wanted.Height);
        surface = graphics is null ? SKSurface.Create(info) : SKSurface.Create(graphics, true, info);
        spare = graphics is null ? SKSurface.Create(info) : SKSurface.Create(graphics, true, info);
        (size, this.graphics) = (wanted, graphics);
        return surface is not null && spare is not null;
    }

    /// <summary>Moves the image's content and notes the strips that come into it.</summary>
    void Scroll(int x, int y)
    {
        for (int i = 0; i < damage.Count; i++)
            damage[i] = SKRectI.Create(damage[i].Left + x, damage[i].Top + y, damage[i].Width, damage[i].Height);
        spare!.Canvas.Clear(SKColors.Transparent);
        surface!.Draw(spare.Canvas, x, y, new SKSamplingOptions(SKFilterMode.Nearest), null);
        (surface, spare) = (spare, surface);
        if (x != 0)
            damage.Add(new SKRectI(x > 0 ? 0 : size.Width + x, 0, x > 0 ? x : size.Width, size.Height));
        if (y != 0)
            damage.Add(new SKRectI(Math.Max(x, 0), y > 0 ? 0 : size.Height + y, size.Width + Math.Min(x, 0), y > 0 ? y : size.Height));
    }

    /// <summary>Draws the damaged parts anew.</summary>
    void Mend(in Brush brush)
    {
        Merge();
        var canvas = surface!.Canvas;
        foreach (var area in damage)
        {
            canvas.Save();
            canvas.ClipRect(area);
            canvas.DrawRect(area, clear);
            Draw(new Brush(canvas, mesh, brush.Dots), area);
            canvas.Restore();
        }
        damage.Clear();
    }

    void Draw(in Brush brush, SKRectI area)
    {
        var sight = new RectangleF(area.Left, area.Top, area.Width, area.Height);
        foreach (var item in items)
        {
            if (!item.IsKept || !item.Area.IntersectsWith(area))
                continue;
            item.Thing.Paint(brush, toImage, sight);
        }
        mesh.Flush(brush.Canvas);
    }

    /// <summary>Joins parts that overlap much, and takes the whole image where they are most of it.</summary>
    void Merge()
    {
        var all = new SKRectI(0, 0, size.Width, size.Height);
        long sum = 0;
        for (int i = damage.Count - 1; i >= 0; i--)
        {
            var area = SKRectI.Intersect(damage[i], all);
            damage.RemoveAt(i);
            if (area.IsEmpty)
                continue;
            int other = 0;
            while (other < damage.Count && !AreOne(damage[other], area))
                other++;
            if (other < damage.Count)
                damage[other] = SKRectI.Union(damage[other], area);
            else
                damage.Add(area);
        }
        foreach (var area in damage)
            sum += Extent(area);
        if (sum < WorthAll * size.Width * size.Height)
            return;
        damage.Clear();
        damage.Add(all);
    }

    static bool AreOne(SKRectI a, SKRectI b) => a.IntersectsWith(b) && Extent(SKRectI.Union(a, b)) <= Extent(a) + Extent(b);

    static long Extent(SKRectI area) => (long)area.Width * area.Height;

    void Show(in Brush brush, in Matrix3x2 toPixels)
    {
        Matrix3x2.Invert(toImage, out var toWorld);
        var matrix = toWorld * toPixels;
        bool isMovedOnly = toImage.M11 == toPixels.M11;
        brush.Mesh.Flush(brush.Canvas);
        brush.Canvas.Save();
        if (isMovedOnly)
            brush.Canvas.Translate(MathF.Round(toPixels.M31 - toImage.M31), MathF.Round(toPixels.M32 - toImage.M32));
        else
            brush.Canvas.Concat(matrix.ToSkia());
        surface!.Draw(brush.Canvas, 0, 0, new SKSamplingOptions(isMovedOnly ? SKFilterMode.Nearest : SKFilterMode.Linear), null);
        brush.Canvas.Restore();
    }

    /// <summary>One pixel larger, for soft edges.</summary>
    SKRectI AreaOf(Item item, RectangleF bounds)
    {
        var area = bounds.Transform(item.Place * toImage);
        return new SKRectI((int)MathF.Floor(area.Left) - 1, (int)MathF.Floor(area.Top) - 1, (int)MathF.Ceiling(area.Right) + 1, (int)MathF.Ceiling(area.Bottom) + 1);
    }
}
