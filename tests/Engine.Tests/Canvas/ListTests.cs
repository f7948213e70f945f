using System.Drawing;
using System.Numerics;

namespace Engine.Tests;

public sealed class ListTests : CanvasGame
{
    readonly List<int> _asked = [];

    const string Down = """vertical="true" """, Sideways = """vertical="false" horizontal="true" """;

    /// <summary>A view of 800 x 1000 over items of 120 units with gaps of 10.</summary>
    ListView Open(string list = "", string item = """anchors="0 1 1 1" size="0 120" """, string scroll = Down)
    {
        var view = Show($"""
            <Node name="list">
              <Rect size="800 1000"/> <EmptyImage/> <Mask/> <ScrollView content="@list/content" {scroll}/>
              <ListView template="@list/content/item" spacing="10" {list}/>
              <Node name="content">
                <Rect {(scroll == Down ? """anchors="0 1 1 1" pivot="0 1" """ : """anchors="0 0 0 1" pivot="0 1" """)}/>
                <Node name="item"> <Rect {item}/> <Image/> <Ruler/> </Node>
                <Node name="other" active="false"> <Rect {item}/> <Text/> </Node>
              </Node>
            </Node>
            """).Find<ListView>("list")!;
        view.Show = (index, node) =>
        {
            _asked.Add(index);
            node.Name = $"{index}";
        };
        return view;
    }

    /// <summary>What is shown, in drawing order.</summary>
    static string Seen(ListView list) =>
        string.Join(" ", list.Get<ScrollView>()!.content.Node.Children.Where(static node => node.Active).Select(static node => node.Name));

    static string Range(int from, int to) => string.Join(" ", Enumerable.Range(from, to - from));

    /// <summary>Where an item lies in the view, from its top left.</summary>
    static RectangleF PlaceOf(ListView list, int index)
    {
        var (rect, view) = (list.Find(index)!.Rect!, list.Node.Rect!);
        var corner = list.Node.PointFromWorld(rect.Node.PointToWorld(new Vector2(rect.Area.Left, rect.Area.Bottom)));
        return new RectangleF(corner.X - view.Area.Left, view.Area.Bottom - corner.Y, rect.Width, rect.Height);
    }

    [Fact]
    public void OnlyItemsInSightHaveNodes()
    {
        var list = Open();
        list.Count = 10_000;
        Assert.Equal(Range(0, 8), Seen(list));
        Assert.Equal((Range(0, 8), new Vector2(800, 120)), (string.Join(" ", _asked), list.Find(7)!.Get<Ruler>()!.Seen));
        Assert.Equal(10_000 * 130 - 10, list.Get<ScrollView>()!.content.Height);
        var first = list.Find(0);
        _asked.Clear();
        Drag(new(540, 700), new(540, 750), new(540, 1100));
        Frames(200);
        Assert.Equal(_asked.Distinct(), _asked);
        Assert.Equal(Enumerable.Range(8, _asked.Count), _asked);
        Assert.Null(list.Find(0));
        Assert.Contains(first, list.Get<ScrollView>()!.content.Node.Children.Where(static node => node.Active));
        list.ScrollTo(5000);
        Assert.Equal((Range(5000, 5008), new RectangleF(0, 0, 800, 120)), (Seen(list), PlaceOf(list, 5000)));
        list.ScrollTo(4998, 30);
        Assert.Equal((Range(4997, 5006), 30), (Seen(list), PlaceOf(list, 4998).Y));
        list.ScrollTo(9999);
        Assert.Equal(9993, list.Current);
        Assert.Equal((Range(9992, 10_000), 880), (Seen(list), PlaceOf(list, 9999).Y));
        Assert.InRange(list.Get<ScrollView>()!.content.Node.Children.Count, 10, 12);
    }

    [Theory]
    [InlineData("""columns="3" padding="40 50" """, """anchors="0 1 1 1" size="-20 120" """, Down, 4, 276.667f, 170, 246.667f, 120)]
    [InlineData("""columns="3" """, """anchors="0.5 1" size="100 120" """, Down, 2, 616.667f, 0, 100, 120)]
    [InlineData("", """anchors="0 0 1 1" """, Down, 0, 0, 0, 800, 1000)]
    [InlineData("", """anchors="0 0 1 1" size="-100 -60" pivot="0 0" position="0 30" """, Sideways, 1, 710, 30, 700, 940)]
    [InlineData("""columns="2" padding="40 50" """, """anchors="0 0 0 1" size="120 0" """, Sideways, 3, 170, 500, 120, 500)]
    public void ItemsLieInLinesAlongTheView(string list, string item, string scroll, int index, float x, float y, float width, float height)
    {
        var view = Open(list, item, scroll);
        view.Count = 100;
        var place = PlaceOf(view, index);
        Assert.Equal(new Vector4(x, y, width, height), new Vector4(place.X, place.Y, place.Width, place.Height), (a, b) => Vector4.Distance(a, b) < 0.01f);
    }

    [Fact]
    public void ItemsAreAsLongAsTheCallerTells()
    {
        var list = Open();
        var lengths = Enumerable.Range(0, 200).Select(static i => 50f + i % 7 * 100).ToArray();
        (list.Length, list.Count) = (index => lengths[index], lengths.Length);
        list.ScrollTo(100);
        Assert.Equal((0, lengths[100]), (PlaceOf(list, 100).Y, PlaceOf(list, 100).Height));
        Assert.Equal(lengths[100] + lengths[101] + 20, PlaceOf(list, 102).Y);
        lengths[100] = 500;
        list.Refresh();
        Assert.Equal(510, PlaceOf(list, 101).Y);
        list.ScrollTo(199);
        Assert.Equal(1000, PlaceOf(list, 199).Bottom);
    }

    [Fact]
    public void ACountThatChangesLeavesWhatIsInSight()
    {
        var list = Open();
        list.Count = 20;
        list.ScrollTo(20);
        var (last, place) = (list.Find(19), PlaceOf(list, 19));
        _asked.Clear();
        Host.PointerDown(1, new Vector2(540, 700));
        Frames();
        Host.PointerMove(1, new Vector2(540, 800));
        list.Count = 1000;
        Assert.Equal((last, place, 0), (list.Find(19), PlaceOf(list, 19), _asked.Count));
        Frames();
        Host.PointerMove(1, new Vector2(540, 900));
        Frames();
        Assert.Equal(place.Y - 200, PlaceOf(list, 19).Y, 0.01);
        list.Count = 5;
        Assert.Equal((Range(0, 5), 0), (Seen(list), PlaceOf(list, 0).Y));
        list.Count = 0;
        Assert.Equal(("", -1), (Seen(list), list.Current));
        Host.PointerUp(1, new Vector2(540, 900));
        list.Node.Active = false;
        list.Count = 3;
        list.Node.Active = true;
        Assert.Equal(Range(0, 3), Seen(list));
    }

    [Fact]
    public void ASnappingListRestsAtItsItems()
    {
        var list = Open("""snaps="true" """, """anchors="0 0 1 1" """, Sideways);
        List<string> heard = [];
        list.CurrentChanged += index => heard.Add($"now {index}");
        list.Arrived += index => heard.Add($"at {index}");
        list.Count = 4;
        Frames();
        Drag(new(800, 900), new(700, 900), new(600, 900), new(600, 900), new(600, 900), new(600, 900), new(600, 900), new(600, 900));
        Frames(90);
        Assert.Equal("now 0, at 0", string.Join(", ", heard));
        heard.Clear();
        Drag(new(800, 900), new(780, 900), new(760, 900), new(740, 900), new(720, 900));
        Frames(90);
        Assert.Equal(("now 1, at 1", 0), (string.Join(", ", heard), PlaceOf(list, 1).X));
        Host.Wheel(-1, new Vector2(540, 960));
        Frames();
        Assert.Equal(0, PlaceOf(list, 2).X);
        heard.Clear();
        list.GlideTo(0);
        Frames(10);
        Drag(new(300, 900), new(350, 900), new(350, 900));
        list.GlideTo(3);
        Frames(90);
        Assert.Equal(("at 3", 3), (heard[^1], list.Current));
        Assert.DoesNotContain("at 0", heard);
    }

    [Fact]
    public void ItemsMayComeFromSeveralTemplates()
    {
        var list = Open();
        var other = list.Get<ScrollView>()!.content.Node.Find("other")!;
        list.Show = (index, node) =>
        {
            if (index % 3 == 0)
                node = list.MakeFrom(other);
            node.Name = $"{index}";
        };
        list.Count = 1000;
        foreach (int at in (int[])[0, 3, 400, 397, 10])
        {
            list.ScrollTo(at);
            Assert.Equal(Range(at, at + 8), Seen(list));
            Assert.All(Enumerable.Range(at, 8), index => Assert.Equal(index % 3 == 0, list.Find(index)!.Get<Text>() is not null));
        }
    }

    /// <summary>Does anything at any time, within its callback too; a frame later the right items stand in the right places.</summary>
    [Fact]
    public void WhateverHappensToAListItShowsWhatIsInSight()
    {
        for (int seed = 0; seed < 60; seed++)
        {
            var random = new Random(seed);
            bool meddles = true, isSane = true;
            int refreshed = 0;
            Dictionary<Node, int> filled = [];
            var (columns, padding, scroll) = (random.Next(1, 4), random.Next(50), random.Next(2) == 0 ? Down : Sideways);
            var list = Open($"""columns="{columns}" padding="{padding} {random.Next(50)}" """, """size="120" """, scroll);
            void Change()
            {
                switch (random.Next(8))
                {
                    case 0: list.Count = random.Next(100); break;
                    case 1: list.Count += random.Next(10); break;
                    case 2: refreshed++; list.Refresh(); break;
                    case 3: list.ScrollTo(random.Next(100), random.Next(50)); break;
                    case 4: list.GlideTo(random.Next(100)); break;
                    case 5: list.Node.Rect!.SetSize(random.Next(100, 1000), random.Next(100, 1000)); break;
                    case 6: list.Enabled = !list.Enabled; break;
                    case 7: Host.Wheel(random.Next(-3, 4), new Vector2(540, 960)); break;
                }
            }
            list.Show = (index, node) =>
            {
                isSane &= index >= 0 && index < list.Count;
                node.Name = $"{index}";
                filled[node] = refreshed;
                if (meddles && random.Next(5) == 0)
                    Change();
            };
            for (int i = 0; i < 60; i++)
            {
                Change();
                if (random.Next(2) == 0)
                    Frames();
            }
            (meddles, list.Enabled) = (false, true);
            Frames(2);
            Assert.True(isSane);
            int axis = scroll == Down ? 1 : 0;
            var seen = Seen(list).Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse).ToList();
            float begin = padding - list.Get<ScrollView>()!.Offset[axis], end = new Vector2(list.Node.Rect!.Width, list.Node.Rect.Height)[axis];
            for (int i = 0; i < list.Count; i++)
            {
                float place = begin + i / columns * 130;
                if (place + 120 > 0 && place < end)
                    Assert.Contains(i, seen);
                else if (place + 130 < 0 || place > end)
                    Assert.DoesNotContain(i, seen);
                if (list.Find(i) is not { } node)
                    continue;
                Assert.Equal(($"{i}", refreshed), (node.Name, filled[node]));
                Assert.Equal(place, axis == 1 ? PlaceOf(list, i).Y : PlaceOf(list, i).X, 0.01);
            }
            Assert.Equal(seen.Order(), seen);
            list.Node.Parent!.DestroyNow();
        }
    }
}
