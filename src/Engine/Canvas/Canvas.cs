using System.Numerics;

namespace Engine;

/// <summary>
/// The root of an interface, or with <see cref="overrideSorting"/> a part of one that is drawn and hit in an order of its own.
/// A root canvas fills its camera's picture.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>The camera that shows a root canvas; nested ones take their parent's.</summary>
    [Optional] public Camera? camera;
    public bool overrideSorting;
    [Optional] public string sortingLayer = SortingLayers.Default;
    public int sortingOrder;

    /// <summary>Whether the graphics of this canvas take touches.</summary>
    public bool takesTouches = true;

    /// <summary>Virtual pixels for one canvas unit.</summary>
    public float ScaleFactor => throw new NotImplementedException();
}

/// <summary>Sets how many units a root canvas has: those of the reference size along its width, its height, or between.</summary>
public sealed class CanvasScaler : Component
{
    public Vector2 reference = new(1080, 1920);

    /// <summary>0 keeps the reference width, 1 its height.</summary>
    public float match;

    /// <summary>Changes <see cref="match"/> with everything laid out anew.</summary>
    public float Match { get => match; set => throw new NotImplementedException(); }
}

/// <summary>Fades and switches everything below it together.</summary>
public sealed class CanvasGroup : Component
{
    public float alpha = 1;

    /// <summary>Whether buttons below answer.</summary>
    public bool interactable = true;

    /// <summary>Whether anything below takes touches.</summary>
    public bool takesTouches = true;

    /// <summary>From 0 to 1; other values are clamped.</summary>
    public float Alpha { get => alpha; set => throw new NotImplementedException(); }
}

/// <summary>The named layers of drawing order, lowest first.</summary>
public static class SortingLayers
{
    public const string Default = "Default";

    static string[] names = [Default];

    /// <summary>Unknown names count as the lowest layer.</summary>
    public static int IndexOf(string name) => Math.Max(Array.IndexOf(names, name), 0);

    /// <summary>Sets all layers, lowest first; "Default" is always the first of all.</summary>
    public static void Define(params string[] lowestFirst)
    {
        names = [Default, .. lowestFirst.Where(name => name != Default)];
        Statics.Register(() => names = [Default]);
    }
}
