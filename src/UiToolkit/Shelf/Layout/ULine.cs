using Engine;

namespace Pelko.UI;

/// <summary>Lets code fill the row or column of its node.</summary>
public abstract class ULine : Component
{
    LineLayout? Layout => Get<LineLayout>();

    public TextAlign Alignment
    {
        get => Layout?.align ?? TextAlign.TopLeft;
        set => Change(layout => layout.align = value);
    }

    /// <summary>Whether children are as wide as the column, or as high as the row.</summary>
    public bool ControlChildSize
    {
        get => Layout?.stretches ?? false;
        set => Change(layout => layout.stretches = value);
    }

    public float Spacing
    {
        get => Layout?.spacing ?? 0;
        set => Change(layout => layout.spacing = value);
    }

    public void AddChild(Node child) => child.SetParent(Node);

    /// <summary>Lets a child go, which stays where it is seen.</summary>
    public void RemoveChild(Node child)
    {
        if (child.Parent == Node)
            child.SetParent(null, keepWorld: true);
    }

    public void ClearChildren()
    {
        foreach (var child in Node.Children)
            child.Destroy();
    }

    void Change(Action<LineLayout> change)
    {
        if (Layout is not { } layout)
            return;
        change(layout);
        Node.Rect!.Rebuild();
    }
}

public sealed class UColumn : ULine;

public sealed class URow : ULine;
