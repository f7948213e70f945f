using System.Numerics;
using SkiaSharp;

namespace Engine.Tests;

public sealed class KeptLayerTests : DrawingTest
{
    readonly Node _board;
    readonly DotRenderer _dots;
    readonly List<LineRenderer> _lines = [];

    public KeptLayerTests()
    {
        _board = new Node("board");
        _board.Add<KeptLayer>();
        _dots = new Node("dots", _board).Add<DotRenderer>();
        _dots.dotSize = 0.4f;
        _dots.SortingOrder = -1;
        _dots.Reset(100);
        for (int i = 0; i < 100; i++)
            _dots.Set(i, new Vector2(i % 10 - 4.5f, i / 10 - 4.5f), 1, Color.Parse("#336699"));
        for (int i = 0; i < 5; i++)
        {
            _lines.Add(Line(i % 2 == 0 ? "#EE8844" : "#44CC88", new Vector2(-4, i - 2.2f), new Vector2(4, i - 1.8f), _board));
            _lines[i].Width = 0.3f;
        }
    }

    [Fact]
    public void LooksTheSameAsWithoutImage()
    {
        Check("at first");
        _lines[0].SetPoints([new Vector2(-4, -4), new Vector2(2, -3.2f)]);
        Check("moved");
        Rest();
        Check("at rest again");
        _lines[1].Node.Destroy();
        _lines[2].Node.Active = false;
        Check("gone");
        _lines[2].Node.Active = true;
        _lines[3].Color = Color.White;
        _dots.Set(44, new Vector2(-0.5f, -0.5f), 2.5f, Color.White);
        _dots.Set(45, default, 0, default);
        Check("dots changed");
        for (int i = 0; i < 12; i++)
        {
            Camera.Node.Position += new Vector3(0.4f, 0.2f, 0);
            Check($"panned {i}");
        }
        var ray = Line("#FFFFFF", new Vector2(0, -4), new Vector2(0, 4), _board);
        ray.SortingOrder = -1;
        Rest();
        ray.Color = Color.Parse("#FF0000");
        Check("changed once below others");
        ray.SortingOrder = 0;
        Check("brought above others at rest");
        ray.Node.SiblingIndex = 3;
        Check("put between others at rest");
        Camera.Size = 10;
        Rest();
        Check("zoomed out");
        _board.LocalPosition = new Vector3(1, 1, 0);
        Check("moved as a whole");
        _dots.Reset(2);
        _dots.Set(0, new Vector2(-4, -4), 1, Color.White);
        _dots.Set(1, new Vector2(3, 3), 0, Color.White);
        Rest();
        _dots.Set(1, new Vector2(3, 3), 5, Color.White);
        Check("hidden dot shown far from the others");
    }

    [Fact]
    public void LooksTheSameAfterAnythingAtRest()
    {
        var random = new Random(3);
        float Some(float most) => (random.NextSingle() * 2 - 1) * most;
        for (int i = 0; i < 150; i++)
        {
            for (int change = random.Next(12); change >= 0; change--)
            {
                var line = _lines[random.Next(_lines.Count)];
                switch (random.Next(11))
                {
                    case 0: line.SetPoints([new Vector2(Some(4), Some(4)), new Vector2(Some(4), Some(4))]); break;
                    case 1: line.Color = new Color(random.NextSingle(), random.NextSingle(), 0); break;
                    case 2: line.Node.Active = !line.Node.Active; break;
                    case 3: line.SortingOrder = random.Next(-2, 2); break;
                    case 4: line.Node.SiblingIndex = random.Next(6); break;
                    case 5: line.Node.LocalAngle = Some(90); break;
                    case 6: _dots.Set(random.Next(100), new Vector2(Some(9), Some(9)), random.Next(9), Color.White); break;
                    case 7: Camera.Node.Position += new Vector3(random.Next(-9, 9), random.Next(-9, 9), 0) / 5; break;
                    case 8: Camera.Size = random.Next(2) == 0 ? 5 : 10; break;
                    case 9: _board.Get<KeptLayer>()!.Enabled = random.Next(3) > 0; break;
                    case 10: Paint().Dispose(); break;
                }
            }
            Rest();
            Check($"after {i}");
        }
    }

    void Rest()
    {
        for (int i = 0; i < 20; i++)
        {
            Stage.Invalidate();
            Paint().Dispose();
        }
    }

    /// <summary>Compares with what the camera renders by itself, which never uses the image.</summary>
    void Check(string when)
    {
        Stage.Invalidate();
        using var kept = Paint();
        using var alone = Camera.Render(Pixels, Pixels);
        using var plain = SKBitmap.Decode(alone.ToPng());
        int different = 0;
        for (int i = 0; i < Pixels * Pixels; i++)
        {
            SKColor a = kept.GetPixel(i % Pixels, i / Pixels), b = plain.GetPixel(i % Pixels, i / Pixels);
            if (Math.Abs(a.Red - b.Red * b.Alpha / 255) + Math.Abs(a.Green - b.Green * b.Alpha / 255) > 40)
                different++;
        }
        Assert.True(different < 20, $"{when}: {different} pixels differ");
    }
}
