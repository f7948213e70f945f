using System.Numerics;

namespace Engine.Tests;

public enum Mood { Calm, Merry }

public sealed class Petal
{
    public string name = null!;
    public float length = 3;
    [Optional] public object? target;
    public List<Vector2> points = [];
}

public struct Stalk
{
    public float height;
    public Color color;
}

public sealed class Flower : Component
{
    public string title = "none";
    public int count;
    public Mood mood;
    public Color color;
    public Vector2 size;
    public Stalk stalk;
    public Petal crown = new() { name = "crown" };
    public List<Petal> petals = [];
    public List<float> weights = [1];
    public float[] steps = [];
    [Optional] public Node? place;
    [Optional] public Flower? friend;
    public List<Node> others = [];
    [Optional] public Bee? guest;
    [Authored] int secret = 0;

    public int Secret => secret;

    public string Seen { get; private set; } = "";

    protected override void OnWake() => Seen += $"wake {count} {friend?.count} ";

    protected override void OnEnable() => Seen += "enable ";
}

/// <summary>Has a life of its own, so copies of what it visits share it.</summary>
public sealed class Bee
{
    public int flights;

    public int Honey { get; set; }
}

public sealed class Pot : Component
{
    public Flower flower = null!;
}

/// <summary>Its parts lie below it, in a live tree as in a template.</summary>
public sealed class Bed : Component
{
    const string Middle = "middle/";

    [At(Middle + "tulip")] public Flower tulip = null!;
    [At(Middle + "rose")] Flower rose = null!;
    [At(Middle + "rose")] Node stake = null!;
    [At(Middle + "tulip", Middle + "rose", Middle + "lily")] List<Flower> all = [];

    public (Flower Rose, Node Stake, List<Flower> All) Hidden => (rose, stake, all);
}

public class TemplateTests : TestGame
{
    static Node Make(string xml) => Template.Parse(xml, "garden.xml").Instantiate();

    [Fact]
    public void AttributesAndElementsSetAuthoredFieldsBeforeAnythingWakes()
    {
        var top = Make("""
            <Node name="garden" scale="2" position="1 2" angle="90">
              <Flower title="Rose &amp; Co" count="3" mood="Merry" color="#80FF0000" size="1.5 -2" stalk.height="7" secret="5"
                      crown.length="4" weights="1.4, 1.2, 1" steps="1,2" place="@bed" friend="@bed/tulip" others="@, @bed" enabled="true">
                <Petal name="a" target="@bed/tulip" points="1 2, 3 4"/>
                <Petal name="b" length="9"><points>5 6</points><points>7 8</points></Petal>
              </Flower>
              <Node name="bed" layer="Near">
                <Node name="tulip"><Flower count="8" enabled="false"/></Node>
                <Node name="bulb" active="false"><Flower friend="@."/></Node>
              </Node>
            </Node>
            """);
        var rose = top.Get<Flower>()!;
        var tulip = top.Find<Flower>("bed/tulip")!;
        Assert.Equal(("Rose & Co", 3, Mood.Merry, new Vector2(1.5f, -2), 5), (rose.title, rose.count, rose.mood, rose.size, rose.Secret));
        Assert.Equal("#80FF0000", rose.color.ToString());
        Assert.Equal((7f, 4f, "crown"), (rose.stalk.height, rose.crown.length, rose.crown.name));
        Assert.Equal([1.4f, 1.2f, 1], rose.weights);
        Assert.Equal([1, 2], rose.steps);
        Assert.Same(tulip, rose.friend);
        Assert.Equal([top, top.Find("bed")!], rose.others);
        Assert.Equal(["a", "b"], rose.petals.Select(petal => petal.name));
        Assert.Same(tulip.Node, rose.petals[0].target);
        Assert.Equal([new Vector2(5, 6), new Vector2(7, 8)], rose.petals[1].points);
        Assert.Equal("wake 3 8 enable ", rose.Seen);
        Assert.Equal("wake 8  ", tulip.Seen);
        Assert.Equal("", top.Find<Flower>("bed/bulb")!.Seen);
        Assert.Same(top.Find<Flower>("bed/bulb"), top.Find<Flower>("bed/bulb")!.friend);
        Assert.Equal(("Near", "Default"), (tulip.Node.Layer, top.Layer));
        Assert.Equal((new Vector3(1, 2, 0), 90f, new Vector2(2)), (top.LocalPosition, top.LocalAngle, top.LocalScale));
    }

    [Fact]
    public void InstancesShareNothingThatTheyMayChange()
    {
        var template = Template.Parse("""<Node name="a"><Flower weights="1, 2"><Petal name="p"/></Flower></Node>""", "a.xml");
        var (one, two) = (template.Instantiate().Get<Flower>()!, template.Instantiate(name: "b").Get<Flower>()!);
        one.weights.Add(3);
        one.petals[0].length = 99;
        Assert.Equal((2, 3f, "b"), (two.weights.Count, two.petals[0].length, two.Node.Name));
    }

    [Fact]
    public void ATemplateInsideATemplateIsOverriddenByNameAndAddedTo()
    {
        Asset("Resources/Inner.xml", """<Node name="inner"><Node name="core"><Flower count="1" title="core"/></Node><Pot flower="@core"/></Node>""");
        Asset("Resources/Middle.xml", """
            <Node name="middle" template="Inner">
              <Node name="core"><Flower count="2"><Petal name="x"/></Flower></Node>
              <Node name="star"><Flower count="10"/></Node>
              <Node name="star"><Flower count="11"/></Node>
            </Node>
            """);
        var top = Make("""
            <Node name="top">
              <Node name="first" template="Middle"/>
              <Node template="Middle" active="false">
                <Flower friend="@first/core"/>
                <Node name="core"><Flower title="mine"><Petal name="y"/><Petal name="z"/></Flower></Node>
                <Node name="star"/>
                <Node name="star"><Flower count="12"/><Node name="leaf"/></Node>
              </Node>
            </Node>
            """);
        var (first, second) = (top.Find("first")!, top.Find("middle")!);
        Assert.Same(first.Find<Flower>("core"), first.Get<Pot>()!.flower);
        Assert.Same(second.Find<Flower>("core"), second.Get<Pot>()!.flower);
        Assert.Same(first.Find<Flower>("core"), second.Get<Flower>()!.friend);
        var core = second.Find<Flower>("core")!;
        Assert.Equal((2, "mine", "y z"), (core.count, core.title, string.Join(' ', core.petals.Select(petal => petal.name))));
        Assert.Equal([10, 12], second.Children.Where(child => child.Name == "star").Select(star => star.Get<Flower>()!.count));
        Assert.NotNull(second.Children[^1].Find("leaf"));
        Assert.False(second.Active);
    }

    [Fact]
    public void WhatATemplateLeavesOpenIsFoundAtTheFieldsOwnPlace()
    {
        Asset("Resources/Bed.xml", """
            <Node name="bed"><Bed/>
              <Node name="middle"><Node name="tulip"><Flower/></Node><Node name="rose"><Flower/></Node><Node name="lily"><Flower/></Node></Node></Node>
            """);
        var garden = Make("""
            <Node name="garden">
              <Node name="one" template="Bed"/>
              <Node name="two" template="Bed"><Bed tulip="@one/middle/rose"/></Node>
            </Node>
            """);
        var (one, two) = (garden.Find("one")!, garden.Find("two")!);
        foreach (var bed in new[] { one, two, one.Clone() })
        {
            var rose = bed.Find<Flower>("middle/rose")!;
            var tulip = bed == two ? one.Find<Flower>("middle/rose")! : bed.Find<Flower>("middle/tulip")!;
            var parts = bed.Get<Bed>()!;
            Assert.Equal((tulip, rose, rose.Node), (parts.tulip, parts.Hidden.Rose, parts.Hidden.Stake));
            Assert.Equal(bed.GetAll<Flower>(), parts.Hidden.All);
        }
    }

    [Theory]
    [InlineData("<Node name='middle'><Node name='tulp'/><Node name='rse'/><Node name='lly'/></Node>",
        "'@./middle/tulip': 'middle' has no child 'tulip' (did you mean 'tulp'?)",
        "'@./middle/rose': 'middle' has no child 'rose' (did you mean 'rse'?)",
        "'@./middle/lily': 'middle' has no child 'lily' (did you mean 'lly'?)")]
    [InlineData("<Node name='midle'/>", "'@./middle': 'bed' has no child 'middle' (did you mean 'midle'?)")]
    [InlineData("<Node name='middle'><Node name='tulip'><Flower/></Node><Node name='rose'/><Node name='lily'><Flower/></Node></Node>",
        "'@./middle/rose' has no component Flower")]
    public void EachRenamedNodeIsReportedOnce(string parts, params string[] faults)
    {
        var message = Assert.Throws<AssetException>(() => Template.Parse($"<Node name='bed'>\n<Bed/>{parts}</Node>", "bed.xml")).Message;
        Assert.Equal(faults.Select(fault => $"bed.xml(2): {fault}"), message.Split('\n'));
    }

    [Theory]
    [InlineData("<Node>\n<Flowr/></Node>", 2, "no component 'Flowr'", "'Flower'")]
    [InlineData("<Node>\n<Flower cout='1'/></Node>", 2, "no authored field 'cout'", "'count'")]
    [InlineData("<Node>\n<Flower count='many'/></Node>", 2, "'many' should be a whole number")]
    [InlineData("<Node>\n<Flower mood='Mery'/></Node>", 2, "one of Calm, Merry", "'Merry'")]
    [InlineData("<Node>\n<Flower color='red'/></Node>", 2, "#RRGGBB")]
    [InlineData("<Node>\n<Flower size='1 2 3'/></Node>", 2, "two numbers")]
    [InlineData("<Node>\n<Flower friend='tulip'/></Node>", 2, "a node such as @root/title")]
    [InlineData("<Node>\n<Flower place='@tulp'/><Node name='tulip'/></Node>", 2, "no child 'tulp'", "'tulip'")]
    [InlineData("<Node>\n<Pot flower='@'/></Node>", 2, "no component Flower")]
    [InlineData("<Node>\n<Pot/></Node>", 2, "<Pot> needs 'flower'")]
    [InlineData("<Node>\n<Flower><Petal/></Flower></Node>", 2, "<Petal> needs 'name'")]
    [InlineData("<Node>\n<Flower><Thorn/></Flower></Node>", 2, "neither a field nor a list of 'Thorn'")]
    [InlineData("<Node>\n<Flower>hello</Flower></Node>", 2, "not the text 'hello'")]
    [InlineData("<Node\nactve='false'/>", 2, "no attribute 'actve'", "'active'")]
    [InlineData("<Node\nname='a/b'/>", 2, "no '/'")]
    [InlineData("<Node>\n<Node template='Nowhere'/></Node>", 2, "'Nowhere'")]
    [InlineData("<Node>\n<Rect/><Node name='x'></Node>", 2, "")]
    [InlineData("<Flower/>", 1, "begins with <Node>")]
    [InlineData("", 0, "")]
    public void AFaultyTemplateSaysFileLineAndWhatWasExpected(string xml, int line, params string[] parts)
    {
        var message = Assert.Throws<AssetException>(() => Template.Parse(xml, "garden.xml")).Message;
        Assert.StartsWith($"garden.xml({line}): ", message);
        Assert.All(parts, part => Assert.Contains(part, message));
    }

    [Fact]
    public void TemplatesThatNeedThemselvesAndEndlessNestingAreReported()
    {
        Asset("Resources/A.xml", """<Node template="B"/>""");
        Asset("Resources/B.xml", """<Node><Node template="A"/></Node>""");
        Assert.Contains("needs itself", Assert.Throws<AssetException>(() => Packages.LoadResource<Template>("A")).Message);
        var deep = string.Concat(Enumerable.Repeat("<Node>", 100_000));
        Assert.Contains("nested", Assert.Throws<AssetException>(() => Template.Parse(deep, "deep.xml")).Message);
    }

    [Fact]
    public void ACloneOfALiveTreeKeepsItsStateAndRefersToItsOwnParts()
    {
        var outside = new Node("outside");
        var top = Make("""
            <Node name="a" scale="2"><Flower friend="@b" place="@"><Petal name="p" target="@b"/></Flower>
              <Node name="b" active="false"><Flower/></Node></Node>
            """);
        var flower = top.Get<Flower>()!;
        flower.count = 7;
        flower.others.Add(outside);
        flower.guest = new Bee();
        flower.Node.Add<LineRenderer>().SetPoints([Vector2.Zero, Vector2.One]);
        var copy = top.Clone(outside, "copy");
        var twin = copy.Get<Flower>()!;
        Assert.Equal((7, "wake 7 0 enable ", "copy", outside), (twin.count, twin.Seen, copy.Name, copy.Parent));
        Assert.Same(copy, twin.place);
        Assert.Same(copy.Find<Flower>("b"), twin.friend);
        Assert.Same(copy.Find("b"), twin.petals[0].target);
        Assert.Same(outside, twin.others[0]);
        Assert.Same(flower.guest, twin.guest);
        Assert.Equal(2, copy.Get<LineRenderer>()!.Count);
        Assert.NotSame(flower.petals[0], twin.petals[0]);
        Assert.Equal((false, new Vector2(2)), (copy.Find("b")!.Active, copy.LocalScale));
    }
}
