using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>One folder of a package in one file.</summary>
public sealed class PackedFile
{
    /// <summary>The file's SHA-256 and ".pack".</summary>
    public string name = null!;
    public long size;
    public PackageFolder content = null!;

    internal static string HashOf(ReadOnlySpan<byte> bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes));

    internal static string NameOf(ReadOnlySpan<byte> bytes) => HashOf(bytes) + ".pack";

    /// <summary>Lists come from servers too, so that no name may lead out of the folder.</summary>
    internal string In(string folder) => Path.Combine(folder, Path.GetFileName(name));

    internal bool LiesIn(string folder) => new FileInfo(In(folder)) is { Exists: true } file && file.Length == size;

    /// <returns>Null when the file is missing or not as it was packed.</returns>
    internal byte[]? Read(string folder) => LiesIn(folder) && File.ReadAllBytes(In(folder)) is var bytes && NameOf(bytes) == name ? bytes : null;
}

/// <summary>
/// One version of a packed package. Its folder looks the same in the program, on a server and with the player: "NAME.version" holds
/// the version, "VERSION.json" lists the packed files, and these lie beside it.
/// </summary>
sealed class PackedVersion
{
    /// <summary>Below it the shipped assets have a folder for each package.</summary>
    public const string Shipped = "Packages";

    readonly byte[] _list;

    PackedVersion(byte[] list)
    {
        (Name, _list) = (NameOf(list), list);
        Files = Json.Read<List<PackedFile>>(AssetReaders.Decode(list), ListOf(Name));
    }

    public PackedVersion(IEnumerable<PackedFile> files)
        : this(Encoding.UTF8.GetBytes(Json.Write(files.ToList())))
    {
    }

    /// <summary>The begin of its list's SHA-256.</summary>
    public string Name { get; }

    public IReadOnlyList<PackedFile> Files { get; }

    /// <exception cref="InvalidDataException">The list is not the one of this version.</exception>
    public static PackedVersion Parse(string name, byte[] list) =>
        name == NameOf(list) ? new PackedVersion(list) : throw new InvalidDataException($"{ListOf(name)} is damaged");

    /// <summary>The version that lies in a package's folder.</summary>
    /// <exception cref="InvalidDataException">One of its files is damaged.</exception>
    public static PackedVersion Read(string folder, string package)
    {
        var name = File.ReadAllText(Path.Combine(folder, FileOf(package)));
        return IsName(name) ? Parse(name, File.ReadAllBytes(Path.Combine(folder, ListOf(name)))) : throw new InvalidDataException($"{FileOf(package)} is damaged");
    }

    /// <summary>The name of the version that lies in a package's folder, or "".</summary>
    public static string NameIn(string folder, string package)
    {
        try
        {
            return Path.Combine(folder, FileOf(package)) is var file && File.Exists(file) ? File.ReadAllText(file) : "";
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return "";
        }
    }

    /// <summary>Whether an assets folder has any.</summary>
    public static bool LieIn(string assets) =>
        Path.Combine(assets, Shipped) is var folder && Directory.Exists(folder) && Directory.EnumerateFiles(folder, FileOf("*"), SearchOption.AllDirectories).Any();

    public static string FileOf(string package) => package + ".version";

    public static string ListOf(string version) => version + ".json";

    public static bool IsName(string text) => text.Length == 16 && text.All(char.IsAsciiHexDigitLower);

    /// <summary>Makes this the version of a package's folder, in which the packed files lie already.</summary>
    public void Write(string folder, string package)
    {
        PackageWriter.Write(Path.Combine(folder, ListOf(Name)), _list);
        PackageWriter.Write(Path.Combine(folder, FileOf(package)), Encoding.UTF8.GetBytes(Name));
    }

    /// <summary>Opens all files, each from the first folder that has it undamaged.</summary>
    /// <exception cref="InvalidDataException">One lies in none of them.</exception>
    public PackageContent Open(string package, Unscramble? unscramble, params string[] folders)
    {
        var files = new PackedFiles(Files.Select(file =>
        {
            var bytes = folders.Select(file.Read).FirstOrDefault(static bytes => bytes is not null)
                ?? throw new InvalidDataException($"{file.name} is missing or damaged");
            return unscramble?.Invoke(bytes) ?? bytes;
        }));
        return new PackageContent(files, new PackageList { folders = [.. Files.Select(static file => file.content)] }.Sort(package, files.Paths));
    }

    static string NameOf(byte[] list) => PackedFile.HashOf(list)[..16];
}
