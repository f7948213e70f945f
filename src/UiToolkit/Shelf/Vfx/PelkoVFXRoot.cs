using Engine;

namespace Pelko.VFX;

/// <summary>The places of an effect: around everything, and for content, effects and what lies on top.</summary>
public sealed class PelkoVFXRoot : Component
{
    public Node root = null!;
    public Node content = null!;
    public Node effects = null!;
    public Node top = null!;

    public void Dispose() => Node.Destroy();
}
