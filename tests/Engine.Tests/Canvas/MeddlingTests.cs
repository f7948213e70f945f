using System.Numerics;

namespace Engine.Tests;

/// <summary>Does something of its own in each pointer event.</summary>
public sealed class Poked : Component, IPointerDown, IPointerUp, IPointerClick, IPointerExit, IDragPrepare, IDragBegin, IDrag, IDragEnd
{
    public static Action<Poked, string, int>? Then { get; set; }

    void IPointerDown.OnPointerDown(PointerEvent e) => Then?.Invoke(this, "down", e.Finger);

    void IPointerUp.OnPointerUp(PointerEvent e) => Then?.Invoke(this, "up", e.Finger);

    void IPointerClick.OnPointerClick(PointerEvent e) => Then?.Invoke(this, "click", e.Finger);

    void IPointerExit.OnPointerExit(PointerEvent e) => Then?.Invoke(this, "exit", e.Finger);

    void IDragPrepare.OnDragPrepare(PointerEvent e) => Then?.Invoke(this, "prepare", e.Finger);

    void IDragBegin.OnDragBegin(PointerEvent e) => Then?.Invoke(this, "begin", e.Finger);

    void IDrag.OnDrag(PointerEvent e) => Then?.Invoke(this, "drag", e.Finger);

    void IDragEnd.OnDragEnd(PointerEvent e) => Then?.Invoke(this, "end", e.Finger);
}

public sealed class MeddlingTests : CanvasGame
{
    [Fact]
    public void PointerEventsMayDoAnythingToWhatTheyTouch()
    {
        List<string> logged = [];
        void Note(LogLevel level, string line) => logged.Add(line);
        EngineLog.Written += Note;
        for (int seed = 2700; seed < 3000; seed++)
        {
            var random = new Random(seed);
            var view = Show("");
            List<Node> nodes = [view];
            void Add()
            {
                var node = new Node($"{nodes.Count}", nodes[random.Next(nodes.Count)]);
                node.Add<Rect>().SetSize(random.Next(100, 900), random.Next(100, 900));
                node.Rect!.AnchoredPosition = new Vector2(random.Next(-300, 300), random.Next(-300, 300));
                node.Add<Image>();
                if (random.Next(3) > 0)
                    node.Add<Poked>();
                nodes.Add(node);
            }
            for (int i = 0; i < 12; i++)
                Add();
            HashSet<(Poked, int)> dragged = [];
            Poked.Then = (poked, what, finger) =>
            {
                Assert.True(poked.IsActive);
                if (what is "drag" or "end")
                    Assert.Contains((poked, finger), dragged);
                if (what is "begin")
                    dragged.Add((poked, finger));
                else if (what is "end")
                    dragged.Remove((poked, finger));
                var node = nodes[random.Next(1, nodes.Count)];
                switch (random.Next(12))
                {
                    case 0: node.Destroy(); break;
                    case 1: node.DestroyNow(); break;
                    case 2: node.Active = !node.Active; break;
                    case 3: node.Get<Poked>()?.Enabled = random.Next(2) == 0; break;
                    case 4: Add(); break;
                    case 5: node.SetParent(view); break;
                    case 6: node.Get<Image>()?.Destroy(); break;
                    case 7: throw new FormatException("on purpose");
                }
            };
            var at = new Vector2[3];
            for (int i = 0; i < 60; i++)
            {
                int finger = random.Next(3);
                at[finger] = random.Next(3) == 0 ? new Vector2(random.Next(1080), random.Next(1920)) : at[finger] + new Vector2(random.Next(-40, 40), random.Next(-40, 40));
                switch (random.Next(4))
                {
                    case 0: Host.PointerDown(finger, at[finger]); break;
                    case 1: Host.PointerUp(finger, at[finger]); break;
                    default: Host.PointerMove(finger, at[finger]); break;
                }
                if (random.Next(2) == 0)
                    Frames();
            }
            for (int finger = 0; finger < 3; finger++)
                Host.PointerUp(finger, at[finger]);
            Frames(2);
            view.DestroyNow();
            Frames();
        }
        Poked.Then = null;
        EngineLog.Written -= Note;
        Assert.All(logged, line => Assert.Contains("on purpose", line));
    }
}
