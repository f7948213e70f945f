using System.Numerics;
using Engine;

namespace EngineTests;

public sealed class TweenTests : TestGame
{
    readonly List<string> heard = [];
    readonly Node node;
    float value;

    public TweenTests() => node = new Node("target");

    Tween Start(float seconds = 0.1f) => Tween.Run(this, 0, 1, seconds, static (test, now) => test.value = now)
        .OnComplete(() => heard.Add("complete")).OnKill(() => heard.Add("kill"));

    [Fact]
    public void RunsForItsTimeWithQuadraticEaseOut()
    {
        value = 5;
        Start(0.2f);
        Assert.Equal(0, value);
        Frames(5, 0.02);
        Assert.Equal(0.75f, value, 3);
        Assert.Empty(heard);
        Frames(5, 0.02);
        Assert.Equal(1, value);
        Assert.Equal(["complete"], heard);
    }

    [Fact]
    public void EndsExactlyOnceHoweverItEnds()
    {
        var killed = Start();
        Frames();
        float reached = value;
        killed.Kill();
        killed.Complete();
        Assert.Equal((reached, "kill"), (value, string.Join(",", heard)));

        heard.Clear();
        Start().Complete();
        Assert.Equal((1, "complete"), (value, string.Join(",", heard)));

        heard.Clear();
        Start();
        Tween.KillAll(this, complete: true);
        Tween.KillAll(this);
        Assert.Equal((1, "complete"), (value, string.Join(",", heard)));

        heard.Clear();
        node.MoveTo(Vector2.One, 1).OnKill(() => heard.Add("died"));
        node.Destroy();
        Frames();
        Assert.Equal(["died"], heard);
    }

    /// <summary>Starts tweens and sequences whose steps and hooks end each other, destroy targets and start more.</summary>
    [Fact]
    public void EachEndsExactlyOnceWhateverHooksDo()
    {
        var random = new Random(9);
        List<int> ends = [];
        List<Tween> tweens = [];
        List<Sequence> sequences = [];
        var targets = Enumerable.Range(0, 20).Select(i => new Node($"t{i}")).ToList();

        Tween Begin()
        {
            int id = ends.Count;
            ends.Add(0);
            var tween = Tween.Run(targets[random.Next(targets.Count)], 0, 1, random.Next(4) * 0.02f, (_, part) => { if (part > 0.5f) Meddle(); })
                .After(random.Next(3) * 0.01f).Loop(random.Next(1, 3), random.Next(2) == 0)
                .OnStart(Meddle).OnComplete(() => { ends[id]++; Meddle(); }).OnKill(() => { ends[id]++; Meddle(); });
            tweens.Add(tween);
            return tween;
        }

        void Meddle()
        {
            if (ends.Count > 5000)
                return;
            switch (random.Next(20))
            {
                case 0: tweens[random.Next(tweens.Count)].Kill(); break;
                case 1: tweens[random.Next(tweens.Count)].Complete(); break;
                case 2: Tween.KillAll(targets[random.Next(targets.Count)], random.Next(2) == 0); break;
                case 3: Begin(); break;
                case 4 when random.Next(20) == 0: targets[random.Next(targets.Count)].Destroy(); break;
                case 5: sequences.Add(new Sequence(targets[random.Next(targets.Count)]).Append(Begin()).Join(Begin()).Call(Meddle).Append(Begin())); break;
                case 6 when sequences.Count > 0: sequences[random.Next(sequences.Count)].Kill(); break;
                case 7 when sequences.Count > 0: sequences[random.Next(sequences.Count)].Complete(); break;
            }
        }

        for (int i = 0; i < 300; i++)
        {
            Begin();
            Frames(1, 0.01);
        }
        Frames(200, 0.1);
        Assert.Empty(Logged);
        Assert.Equal([], ends.Select((count, id) => (id, count)).Where(end => end.count != 1));
    }

    [Fact]
    public void OldHandlesDoNothingToReusedTweens()
    {
        var old = Start();
        old.Kill();
        Frames();
        var next = Start();
        Assert.False(old.IsRunning);
        old.Kill();
        Assert.True(next.IsRunning);
    }

    [Fact]
    public void LoopsYoyosAndDelays()
    {
        Start(0.1f).Ease(Ease.Linear).After(0.1f).Loop(2, yoyo: true);
        List<float> seen = [];
        for (int i = 0; i < 6; i++)
        {
            Frames(1, 0.05);
            seen.Add(MathF.Round(value, 2));
        }
        Assert.Equal([0, 0, 0.5f, 1, 0.5f, 0], seen);
        Assert.Equal(["complete"], heard);
    }

    [Fact]
    public void AFailingStepEndsItsTweenAlone()
    {
        Tween.Run(this, 0, 1, 1, static (_, now) =>
        {
            if (now > 0)
                throw new InvalidOperationException("broken step");
        });
        Start();
        Frames(20);
        Assert.Equal(1, value);
        Assert.Single(Logged);
    }

    [Fact]
    public void SequencesRunInOrderAndStartFromWhatIsThere()
    {
        var sequence = new Sequence(node)
            .Append(node.ScaleTo(2, 0.1f).OnComplete(() => heard.Add($"grown {node.LocalScale.X}")))
            .Join(node.TurnTo(90, 0.05f).OnComplete(() => heard.Add("turned")))
            .Wait(0.1f)
            .Call(() => heard.Add("call"))
            .Append(node.ScaleTo(1, 0.1f))
            .OnComplete(() => heard.Add($"done {node.LocalScale.X}"));
        Frames(9, 0.02);
        Assert.Equal(["turned", "grown 2"], heard);
        Assert.Equal(2, node.LocalScale.X);
        Frames(7, 0.02);
        Assert.Equal(["turned", "grown 2", "call", "done 1"], heard);
        Assert.False(sequence.IsRunning);
    }

    [Fact]
    public void SequencesLoopKillAndComplete()
    {
        new Sequence(node).Append(node.ScaleTo(3, 0.1f).Ease(Ease.Linear)).Call(() => heard.Add("top")).Loop(2, yoyo: true);
        Frames(3, 0.05);
        Assert.Equal((2, "top"), (MathF.Round(node.LocalScale.X, 3), string.Join(",", heard)));
        Frames(2, 0.05);
        Assert.Equal(1, node.LocalScale.X, 3);

        heard.Clear();
        new Sequence(node).Append(node.ScaleTo(5, 1).OnKill(() => heard.Add("part"))).OnKill(() => heard.Add("all")).OnComplete(() => heard.Add("never"));
        Tween.KillAll(node);
        Assert.Equal(["part", "all"], heard);

        heard.Clear();
        new Sequence(node).Append(node.ScaleTo(5, 1)).Call(() => heard.Add("call")).OnComplete(() => heard.Add("end")).Complete();
        Assert.Equal((5, "call,end"), (node.LocalScale.X, string.Join(",", heard)));
    }

    [Fact]
    public void ShakesAndPathsEndWhereTheyShould()
    {
        node.LocalPosition = new Vector3(3, 4, 5);
        node.Shake(0.5f, 1);
        Frames(5);
        Assert.NotEqual(new Vector3(3, 4, 5), node.LocalPosition);
        Frames(40);
        Assert.True(Vector3.Distance(new Vector3(3, 4, 5), node.LocalPosition) < 1e-3f);

        node.FollowPath([new Vector2(3, 4), new Vector2(10, 4), new Vector2(10, 10)], 0.5f);
        Frames(40);
        Assert.True(Vector3.Distance(new Vector3(10, 10, 5), node.Position) < 1e-3f);
    }

    [Fact]
    public void StartingAndRunningAllocatesNothingWhenWarm()
    {
        for (int i = 0; i < 3; i++)
            RunSome();
        long before = GC.GetAllocatedBytesForCurrentThread();
        RunSome();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Theory]
    [InlineData(Ease.OutCubic, 0.875f)]
    [InlineData(Ease.InQuad, 0.25f)]
    [InlineData(Ease.InOutSine, 0.5f)]
    [InlineData(Ease.OutBack, 1.0877f)]
    [InlineData(Ease.InQuint, 0.03125f)]
    [InlineData(Ease.Step, 0)]
    public void EasesAtHalfTime(Ease ease, float expected) => Assert.Equal(expected, ease.Of(0.5f), 4);

    [Fact]
    public void CurvesHoldTheirEndsAndNeverOvershoot()
    {
        var curve = Curve.Parse("0.1 0, 0.2 1, 0.4 1, 0.5 0.5");
        Assert.Equal((0, 0.5f), (curve.At(0), curve.At(9)));
        Assert.Equal(1, curve.At(0.3f), 5);
        for (float t = 0; t < 0.6f; t += 0.01f)
            Assert.InRange(curve.At(t), 0, 1.00001f);
        Assert.Throws<FormatException>(() => Curve.Parse("0.2 1, 0.1 1"));
    }

    void RunSome()
    {
        for (int i = 0; i < 10; i++)
            Tween.Run(this, 0, 1, 0.05f, static (test, now) => test.value = now).Ease(Ease.OutCubic);
        Frames(5);
    }
}
