/*
 * Checks the three ways to have a single instance: a plain object, a component found or made in
 * the scene, and a tool with begin and end hooks. Each test asks for Instance, puts a rival beside
 * it or removes it, and asks again. The nested classes at the end are the subjects; Tool records
 * its hooks in Life.
 */
using Engine;
using Engine.Tests;
using TQ;

namespace Framework.Tests;

public class SingletonTests : TestGame
{
    [Fact]
    public void APlainOneLivesAsLongAsTheGame()
    {
        var one = Plain.Instance;
        Parallel.For(0, 100, _ => Assert.Same(one, Plain.Instance));
        // A restart ends the game the instance belonged to, so the next access makes a new one.
        Restart();
        Assert.NotSame(one, Plain.Instance);
    }

    [Fact]
    public void TheSceneHoldsOneThatIsFoundOrMade()
    {
        var made = InScene.Instance;
        Assert.Equal("InScene", Assert.Single(Scene.Roots).Name);

        var second = new Node("second").Add<InScene>();
        // The latecomer is gone at once, without a frame in between, and the first one remains the
        // instance.
        Assert.False(second.IsAlive());
        Assert.Same(made, InScene.Instance);

        made.Node.Destroy();
        // No frame passes after Destroy, yet the new component must already be accepted as the
        // successor.
        var placed = new Node("placed").Add<InScene>();
        Assert.Same(placed, InScene.Instance);
    }

    [Fact]
    public void AToolOfTheSceneBeginsAndEndsOnce()
    {
        var tool = Tool.Instance!;
        Assert.Equal("[Tool]", tool.Node.Name);
        var second = new Node("second").Add<Tool>();
        // The rival dies without OnInit having run, so its Life stays empty.
        Assert.Equal((false, "", "begins"), (second.IsAlive(), second.Life, tool.Life));
        Assert.Same(tool, Tool.Instance);

        tool.Node.DestroyNow();
        var next = Tool.Instance!;
        Stage.Dispose();
        // Both end exactly once. The second ends with the stage, where Instance must give null
        // instead of making a new tool.
        Assert.Equal(("begins, ends", "begins, ends without another"), (tool.Life, next.Life));
    }

    sealed class Tool : SingleBehavior<Tool>
    {
        public string Life { get; private set; } = "";

        protected override void OnInit() => Life += "begins";

        /// <summary>
        /// Asking for Instance while quitting shows whether it still answers at that moment.
        /// </summary>
        protected override void OnQuit() => Life += Instance is null ? ", ends without another" : ", ends";
    }

    sealed class Plain : Singleton<Plain>;

    sealed class InScene : SceneSingleton<InScene>;
}
