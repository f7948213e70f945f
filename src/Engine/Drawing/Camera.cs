using System.Drawing;
using System.Numerics;

namespace Engine;

/// <summary>Which things a camera shows. A node's layer is set with <see cref="Node.SetLayer"/>.</summary>
public static class RenderLayers
{
    public const string Default = "Default";
}

/// <summary>Looks straight at the world. Cameras are painted one over the other, lowest depth first.</summary>
public sealed class Camera : Component
{
    /// <summary>Half the visible height in world units. A root canvas sets that of its own camera.</summary>
    public float size = 5;
    public int depth;

    /// <summary>Fills the picture before anything is drawn; fully transparent leaves what lies below.</summary>
    public Color background = Color.Clear;

    /// <summary>Names of the layers it shows.</summary>
    public string[] layers = [RenderLayers.Default];

    public float Size { get => size; set => throw new NotImplementedException(); }

    public Color Background { get => background; set => throw new NotImplementedException(); }

    /// <summary>Width by height of its picture.</summary>
    public float Aspect => throw new NotImplementedException();

    /// <summary>What it sees of the world.</summary>
    public RectangleF View => throw new NotImplementedException();

    /// <summary>The world's point under a point of the virtual screen.</summary>
    public Vector2 ScreenToWorld(Vector2 screen) => throw new NotImplementedException();

    /// <summary>Where a point of the world stands on the virtual screen.</summary>
    public Vector2 WorldToScreen(Vector2 world) => throw new NotImplementedException();

    /// <summary>Paints what the camera sees into a picture of its own, transparent where nothing is.</summary>
    public Texture Render(int width, int height) => throw new NotImplementedException();
}

public sealed partial class Node
{
    /// <summary>The render layer that decides which cameras show this node.</summary>
    public string Layer { get; private set; } = RenderLayers.Default;

    /// <summary>Moves the node and everything below it to a render layer.</summary>
    public void SetLayer(string layer)
    {
        Layer = layer;
        foreach (var child in children)
            child.SetLayer(layer);
        stage.Invalidate();
    }
}
