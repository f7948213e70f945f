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
        Restart();
        Assert.NotSame(one, Plain.Instance);
    }

    [Fact]
    public void TheSceneHoldsOneThatIsFoundOrMade()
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
