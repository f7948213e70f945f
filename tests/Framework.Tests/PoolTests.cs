/*
 * Checks the two kinds of pool in PoolKit: plain objects kept by class and nodes kept under a
 * named, inactive root. Each test fills a pool to its capacity, takes things out and gives them
 * back, and looks at what is kept, refused or destroyed. The order of calls matters, since each
 * assertion builds on what the pool holds after the one before.
 */
using Engine;
using Engine.Tests;
using TQ;

namespace Framework.Tests;

public class PoolTests : TestGame
{
    readonly PoolKit _pool = new();

    [Fact]
    public void ObjectsAreUsedAgainUpToTheCapacityOfTheirClass()
    {
        // A class without a capacity keeps nothing, so the object is refused.
        Assert.False(_pool.RecycleClassObject(new Thing()));
        var first = _pool.SpawnClassObject<Thing>();
        _pool.SetCapacityClass<Thing>(2);
        Assert.True(_pool.RecycleClassObject(first));
        // Giving back an object that already waits is refused, otherwise two callers could later
        // receive the same one.
        Assert.False(_pool.RecycleClassObject(first));
        Assert.True(_pool.RecycleClassObject(new Thing()));
        Assert.False(_pool.RecycleClassObject(new Thing()));
        // Two objects wait here, and the one given back earliest comes out first.
        Assert.Same(first, _pool.SpawnClassObject<Thing>());
    }

    [Fact]
    public void NodesWaitOutOfSightUpToTheCapacity()
    {
        var template = Template.Parse("<Node name=\"dot\"/>", "dot");
        var dots = _pool.CreateSceneObjectPool("dots", template, capacity: 3, isPreLoad: true)!;
        Assert.Null(_pool.CreateSceneObjectPool("dots", template));
        Assert.Equal("已存在对象池: dots", Assert.Single(Logged));
        var root = Scene.Roots[0];
        Assert.Equal(("dots [Pool]", 3, false), (root.Name, root.Children.Count, root.ActiveInHierarchy));

        // One waiting node dies behind the pool's back; spawning has to pass over it and still
        // give four live nodes.
        root.Children[0].DestroyNow();
        var spawned = Enumerable.Range(0, 4).Select(_ => _pool.SpawnSceneObject("dots")!).ToList();
        Assert.All(spawned, dot => Assert.True(dot.ActiveInHierarchy));
        _pool.RecycleAllSceneObject("dots");
        // Four come back but three places exist, so the fourth is destroyed.
        Assert.Equal(3, root.Children.Count);
        Assert.Equal(3, spawned.Count(dot => dot.IsAlive()));
        Assert.False(dots.Recycle(root.Children[0]));

        // A node given to a pool name that doesn't exist is refused and must not stay alive.
        Assert.False(_pool.RecycleSceneObject("none", spawned[0]));
        Assert.False(spawned[0].IsAlive());
    }

    [Fact]
    public void ASpawnedNodeKeepsItsPlaceInTheWorldWhetherNewOrUsed()
    {
        _pool.CreateSceneObjectPool("dots", Template.Parse("<Node name=\"dot\" position=\"5 0\"/>", "dot"));
        var parent = new Node("parent") { Position = new(100, 0, 0) };
        for (int i = 0; i < 2; i++)
        {
            var dot = _pool.SpawnSceneObject("dots", parent)!;
            // The parent stands at x = 100, yet the dot stays at world x = 5. The first pass
            // covers a new node, the second the one given back.
            Assert.Equal((5f, parent), (dot.Position.X, dot.Parent));
            Assert.True(_pool.RecycleSceneObject("dots", dot));
        }
    }

    sealed class Thing;
}
