using System.Text;

namespace Engine;

/// <summary>The first template, record, drawing and text of a process are slow. Worker threads read one of each while the window opens.</summary>
static class WarmUp
{
    public static void Begin()
    {
        Task.Run(static () => Template.Parse("""<Node name="a"><Rect size="1 1"/><Image color="#FFFFFF"/><Text text="a" align="Left"/></Node>""", "warm-up")).Forget();
        Task.Run(static () => Json.Write(Json.Read<State>("""{ "name": "a", "length": 1, "tracks": [] }"""))).Forget();
        Task.Run(static () => Sprite.Read(Encoding.UTF8.GetBytes("""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1 1"><path d="M0 0 L1 1"/></svg>"""), "warm-up.svg")).Forget();
        Task.Run(Fonts.Warm).Forget();
    }
}
