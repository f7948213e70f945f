using System.Text;

/// <summary>Reads files while others write them, which Windows allows only to those who say so.</summary>
static class OpenFile
{
    public static byte[] ReadBytes(string path)
    {
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        return bytes;
    }

    public static string ReadText(string path) => Encoding.UTF8.GetString(ReadBytes(path));

    public static string[] ReadLines(string path) => ReadText(path).TrimEnd('\n').Split('\n');
}
