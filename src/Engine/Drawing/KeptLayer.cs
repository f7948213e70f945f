namespace Engine;

/// <summary>
/// Keeps the picture of all resting renderers below its node as an image somewhat larger than the view. Panning moves the
/// image, zooming scales it until it rests, a change redraws only the rectangle it touches. What moves comes on top.
/// </summary>
public sealed class KeptLayer : Component;
