using System.Text;

namespace Engine;

/// <summary>The first template, record, drawing, text and hash of a process are slow. Worker threads make one of each while the window opens.</summary>
static class WarmUp
{
    /// <returns>Done when all have been made. A process that ends earlier may crash, since native code still runs.</returns>
    public static Task Begin() => Task.WhenAll(
        Try(static () => Template.Parse("""<Node name="a"><Rect size="1 1"/><Image color="#FFFFFF"/><Text text="a" align="Left"/></Node>""", "warm-up")),
        Try(static () => Json.Write(Json.Read<State>("""{ "name": "a", "length": 1, "tracks": [] }"""))),
        Try(static () => Sprite.Read(Encoding.UTF8.GetBytes("""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1 1"><path d="M0 0 L1 1"/></svg>"""), "warm-up.svg")),
        Try(static () => PackedFile.HashOf([])),
        Try(Fonts.Warm));

    static Task Try(Action read) => Task.Run(() =>
    {
        try
        {
            read();
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure);
        }
    });
}
