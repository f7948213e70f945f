namespace Authoring;

/// <summary>The pictures that boards are cut to, by name, as they are drawn in "pictures.txt": "#" is a cell of the board.</summary>
static class BoardPictures
{
    public static readonly Dictionary<string, string[]> All = Read();

    static Dictionary<string, string[]> Read()
    {
        using var text = new StreamReader(typeof(BoardPictures).Assembly.GetManifestResourceStream("pictures.txt")!);
        return text.ReadToEnd().ReplaceLineEndings("\n").Trim().Split("\n\n")
            .Select(picture => picture.Split('\n')).ToDictionary(lines => lines[0], lines => lines[1..]);
    }
}
