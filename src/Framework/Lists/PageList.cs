using System.Numerics;
using Engine;

namespace TQ;

/// <summary>
/// Has the list beside it turn one page a swipe, however hard, and shows a dot for each page if it has a template for them. A swipe that
/// comes to nothing goes back.
/// </summary>
public sealed class PageList : Component
{
    /// <summary>Units a second below which a finger has not swiped, but let go.</summary>
    const float SlowestSwipe = 50;

    /// <summary>Of its children "DotSelect" is seen on the present page's dot and "DotNormal" on all others.</summary>
    [Optional] public Node? dotTemplate;

    /// <summary>A click on a dot, which needs a button then, turns to its page.</summary>
    public bool dotsTurn;

    readonly List<Node> _dots = [];
    ListView _list = null!;

    /// <summary>Makes as many dots as there are pages. To be called whenever their number has changed.</summary>
    public void ResetDots()
    {
        if (dotTemplate is null)
            return;
        dotTemplate.Active = false;
        for (; _dots.Count > _list.Count; _dots.RemoveAt(_dots.Count - 1))
            _dots[^1].Destroy();
        while (_dots.Count < _list.Count)
            _dots.Add(MakeDot(dotTemplate, _dots.Count));
        ShowDots(_list.Current);
    }

    protected override void OnWake() => _list = Get<ListView>()!;

    protected override void OnEnable()
    {
        Get<ScrollView>()!.DragEnded += Turn;
        _list.CurrentChanged += ShowDots;
    }

    protected override void OnDisable()
    {
        Get<ScrollView>()!.DragEnded -= Turn;
        _list.CurrentChanged -= ShowDots;
    }

    Node MakeDot(Node template, int page)
    {
        var dot = template.Clone(template.Parent!);
        dot.Name = $"dot{page}";
        dot.Active = true;
        if (dotsTurn)
            dot.Get<Button>()!.AddListener(() => _list.GlideTo(page));
        return dot;
    }

    void ShowDots(int current)
    {
        for (int i = 0; i < _dots.Count; i++)
        {
            _dots[i].Find("DotNormal")!.Active = i != current;
            _dots[i].Find("DotSelect")!.Active = i == current;
        }
    }

    void Turn(Vector2 speed)
    {
        if (_list.Current is not (>= 0 and var page))
            return;
        // The nearest page may be the next one already.
        float way = _list.GetDistance(page);
        if (speed.X >= SlowestSwipe && way >= 0)
            page--;
        else if (speed.X <= -SlowestSwipe && way <= 0)
            page++;
        _list.GlideTo(Math.Clamp(page, 0, _list.Count - 1));
    }
}
