using System.Numerics;

namespace Engine.Tests;

public sealed class FigureTests : DrawingTest
{
    [Fact]
    public void PartsAreTintedAndStretchedFromTheirPivot()
    {
        var cat = new Node("cat").Add<Skeleton>();
        cat.size = new Vector2(8, 8);
        cat.Color = Color.Parse("#FF00FF");
        cat.Data = SkeletonData.Parse("""
            <Skeleton box="80 80" pivot="40 80">
              <Part name="body" pivot="40 80"><rect x="40" y="40" width="40" height="40" fill="#FFFF00"/></Part>
              <Animation name="stretch" length="0.5"><Track part="body" field="scale.y" keys="0 1, 0.5 1.2"/></Animation>
            </Skeleton>
            """, "cat.xml");
        Assert.Equal(("#000000", "#FF0000", "#FF0000"), (ColorAt(0.2f, 0.6f), ColorAt(0.2f, -0.2f), ColorAt(3.8f, -3.8f)));
        cat.Play("stretch", false);
        for (int frame = 0; frame < 60; frame++)
            Paint().Dispose();
        Assert.Equal(("#FF0000", "#FF0000", "#000000"), (ColorAt(0.2f, 0.6f), ColorAt(3.8f, -3.8f), ColorAt(-0.2f, -0.2f)));
    }
}
