namespace Engine;

/// <summary>
/// Keeps the picture of all resting renderers below its node as an image somewhat larger than the view. Panning moves the
/// image, zooming scales it until it rests, a change redraws only the rectangle it touches. What moves is drawn over it.
/// </summary>
/// <remarks>
/// It finds out by itself what rests: nothing has to be told. Only while things keep moving do they come on top of resting
/// ones whatever their order. What fades in a group or lies below a mask is always drawn by itself.
/// </remarks>
public sealed class KeptLayer : Component
{
    internal KeptImage Image { get; } = new();

    protected internal override void OnDisable() => Image.Dispose();
}
