using System.Drawing;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>An image that reaches somewhat beyond the view, moves and scales with it, and knows which parts must be drawn anew.</summary>
sealed class WideImage : IDisposable
{
    /// <summary>Pixels beyond the view, as a part of its size on each side.</summary>
    const float Margin = 0.25f;
    const float LeastScale = 0.7f, MostScale = 1.4f;

    /// <summary>A part of the image's area, and a number of parts, from which on it is drawn anew as a whole.</summary>
    const float WorthAll = 0.5f;
    const int MostParts = 1024;

    readonly List<SKRectI> damage = [];
    SKSurface? surface, spare;
    GRContext? graphics;
    SKSizeI size;

    /// <summary>From the world to the image's pixels.</summary>
    public Matrix3x2 FromWorld { get; private set; }

    public SKCanvas Canvas => surface!.Canvas;

    SKRectI Whole => new(0, 0, size.Width, size.Height);

    public void Dispose()
    {
        surface?.Dispose();
        spare?.Dispose();
        surface = spare = null;
        damage.Clear();
    }

    public void Damage(SKRectI area)
    {
        if (damage.Count == MostParts)
        {
            damage.Clear();
            damage.Add(Whole);
        }
        damage.Add(area);
    }

    /// <summary>The pixels around a place of the world, one more on each side for soft edges.</summary>
    public SKRectI AreaOf(RectangleF bounds, in Matrix3x2 toWorld)
    {
        var area = bounds.Transform(toWorld * FromWorld);
        return new SKRectI((int)MathF.Floor(area.Left) - 1, (int)MathF.Floor(area.Top) - 1, (int)MathF.Ceiling(area.Right) + 1, (int)MathF.Ceiling(area.Bottom) + 1);
    }

    /// <summary>Whether the image as it is can stand in for the picture, moved and scaled a little.</summary>
    /// <param name="toPixels">From the world to the picture's pixels.</param>
    public bool Covers(in Matrix3x2 toPixels, RectangleF picture)
    {
        if (surface is null || !Matrix3x2.Invert(toPixels, out var toWorld))
            return false;
        float zoom = toPixels.M11 / FromWorld.M11;
        var seen = picture.Transform(toWorld * FromWorld);
        return zoom is > LeastScale and < MostScale && seen.Left >= 0 && seen.Top >= 0 && seen.Right <= size.Width && seen.Bottom <= size.Height;
    }

    /// <summary>Has the image reach over the whole picture at its scale; what it shows already is taken over.</summary>
    /// <returns>False when there is no room for it.</returns>
    public bool Fit(in Matrix3x2 toPixels, RectangleF picture, GRContext? graphics)
    {
        bool isSame = surface is not null && graphics == this.graphics && FromWorld.M11 == toPixels.M11 && FromWorld.M22 == toPixels.M22;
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
        var before = FromWorld;
        FromWorld = toPixels * Matrix3x2.CreateTranslation(marginX - MathF.Floor(picture.Left), marginY - MathF.Floor(picture.Top));
        if (isSame)
            Scroll((int)MathF.Round(FromWorld.M31 - before.M31), (int)MathF.Round(FromWorld.M32 - before.M32));
        else
            damage.Add(Whole);
        return true;
    }

    /// <summary>The parts to be drawn anew: those that overlap much are joined, and where they are most of the image it is all of it.</summary>
    public List<SKRectI> MergeDamage()
    {
        long sum = 0;
        for (int i = damage.Count - 1; i >= 0; i--)
        {
            var area = SKRectI.Intersect(damage[i], Whole);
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
        if (sum >= WorthAll * size.Width * size.Height)
        {
            damage.Clear();
            damage.Add(Whole);
        }
        return damage;
    }

    /// <summary>Everything has been drawn anew.</summary>
    public void ForgetDamage() => damage.Clear();

    public void Show(SKCanvas canvas, in Matrix3x2 toPixels)
    {
        Matrix3x2.Invert(FromWorld, out var toWorld);
        bool isMovedOnly = FromWorld.M11 == toPixels.M11;
        canvas.Save();
        if (isMovedOnly)
            canvas.Translate(MathF.Round(toPixels.M31 - FromWorld.M31), MathF.Round(toPixels.M32 - FromWorld.M32));
        else
            canvas.Concat((toWorld * toPixels).ToSkia());
        surface!.Draw(canvas, 0, 0, new SKSamplingOptions(isMovedOnly ? SKFilterMode.Nearest : SKFilterMode.Linear), null);
        canvas.Restore();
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

    static bool AreOne(SKRectI a, SKRectI b) => a.IntersectsWith(b) && Extent(SKRectI.Union(a, b)) <= Extent(a) + Extent(b);

    static long Extent(SKRectI area) => (long)area.Width * area.Height;
}
