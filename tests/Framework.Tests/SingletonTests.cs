using Engine;
using Engine.Tests;
using TQ;

namespace Framework.Tests;

public class SingletonTests : TestGame
{
    [Fact]
    public void A_plain_one_lives_as_long_as_the_game()
    {
        var one = Plain.Instance;
        Parallel.For(0, 100, _ => Assert.Same(one, Plain.Instance));
        Restart();
        Assert.NotSame(one, Plain.Instance);
    }

    [Fact]
    public void The_scene_holds_one_that_is_found_or_made()
    {
        var made = InScene.Instance;
        Assert.Equal("InScene", Assert.Single(Scene.Roots).Name);

        var second = new Node("second").Add<InScene>();
        Assert.False(second.IsAlive());
        Assert.Same(made, InScene.Instance);

        made.Node.Destroy();
        var placed = new Node("placed").Add<InScene>();
        Assert.Same(placed, InScene.Instance);
    }

    sealed class Plain : Singleton<Plain>;

    sealed class InScene : SceneSingleton<InScene>;
}
