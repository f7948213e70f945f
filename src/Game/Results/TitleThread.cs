using System.Numerics;
using Engine;

namespace QXGame;

/// <summary>A thread that runs in from the left edge of the screen, steps up under a title and ends as an arrow just before the title's end.</summary>
public sealed class TitleThread : Component
{
    /// <summary>Heights below the title's middle, before and after the step.</summary>
    const float Low = -186;
    const float High = -126;

    /// <summary>How far inside the title's left end the thread steps up, and inside its right end the arrow's head stands.</summary>
    const float StepInset = 27;
    const float HeadInset = 21;

    const int PointsInBend = 8;

    public Rect title = null!;
    public LineRenderer line = null!;

    /// <summary>Points up; its origin is the thread's end.</summary>
    public Node head = null!;

    /// <summary>How much of its way the thread has run, from 0 to 1.</summary>
    [Optional] public float part;

    /// <summary>How far it has been pulled out again to the right edge of the screen, from 0 to 1.</summary>
    [Optional] public float gone;

    readonly List<Vector2> _way = [];
    readonly List<Vector2> _run = [];

    public float Part
    {
        get => part;
        set
        {
            part = value;
            Show();
        }
    }

    public float Gone
    {
        get => gone;
        set
        {
            gone = value;
            Show();
        }
    }

    /// <summary>From the middle to the edge of the screen, also where the page keeps margins.</summary>
    float Reach => MathF.Abs(Node.Rect!.FromScreen(Vector2.Zero).X) + head.LocalScale.X;

    protected override void OnWake() => Show();

    void Show()
    {
        LayWay();
        float length = Polyline.Length(Span(_way));
        _way.Add(new Vector2(Reach, High));
        float all = Polyline.Length(Span(_way));
        Polyline.Cut(Span(_way), gone * all, float.Lerp(part * length, all, gone), _run);
        line.SetPoints(Span(_run));
        head.Active = _run.Count > 1;
        if (head.Active)
            Polyline.PutHead(head, _run[^1], _run[^2]);

        static Span<Vector2> Span(List<Vector2> points) => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(points);
    }

    /// <summary>The title may have grown since: its picture depends on the language.</summary>
    void LayWay()
    {
        const float Bend = (High - Low) / 2;
        float step = -title.Width / 2 + StepInset;
        _way.Clear();
        _way.Add(new Vector2(-Reach, Low));
        AddBend(new(step - Bend, Low), new(step, Low), new(step, Low + Bend));
        AddBend(new(step, High - Bend), new(step, High), new(step + Bend, High));
        _way.Add(new Vector2(title.Width / 2 - HeadInset, High));
    }

    void AddBend(Vector2 from, Vector2 corner, Vector2 to)
    {
        for (int i = 0; i <= PointsInBend; i++)
        {
            float t = (float)i / PointsInBend;
            _way.Add(Vector2.Lerp(Vector2.Lerp(from, corner, t), Vector2.Lerp(corner, to, t), t));
        }
    }
}
