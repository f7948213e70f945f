using Engine;

namespace Pelko;

/// <summary>Makes temporary files and fills them from the network.</summary>
public class LocalFileUtils
{
    /// <summary>Bytes.</summary>
    public const int LargestDownload = 16 * 1024 * 1024;

    static readonly Static<LocalFileUtils> _current = new();
    static readonly HttpClient _http = new() { Timeout = TimeSpan.FromSeconds(30), MaxResponseContentBufferSize = LargestDownload };

    /// <summary>Can be replaced.</summary>
    public static LocalFileUtils Instance
    {
        get => _current.GetOrMake(() => new LocalFileUtils());
        set => _current.Value = value;
    }

    /// <summary>Names a file below the temporary folder and makes its folders; the file itself need not exist yet.</summary>
    /// <exception cref="ArgumentException">A name is empty or would lead elsewhere.</exception>
    public virtual Task<FileInfo> CreateTemporaryFileAsync(string fileName, IReadOnlyList<string>? subDirectories = null)
    {
        if (string.IsNullOrEmpty(fileName))
            throw new ArgumentException("fileName cannot be null or empty.");
        string folder = Path.Combine([Folders.Current.Temporary, .. (subDirectories ?? []).Select(CheckName)]);
        var file = new FileInfo(Path.Combine(folder, CheckName(fileName)));
        Directory.CreateDirectory(folder);
        return Task.FromResult(file);
    }

    /// <summary>The file appears only when its download is complete.</summary>
    /// <exception cref="HttpRequestException">The address can't be reached, or gives more than <see cref="LargestDownload"/>.</exception>
    public virtual async Task<T> DownloadFileAndRead<T>(string url, FileInfo file, Func<string, T> deserializer, CancellationToken cancellation = default)
    {
        string partial = file.FullName + ".tmp";
        byte[] content = await _http.GetByteArrayAsync(url, cancellation).ConfigureAwait(false);
        await File.WriteAllBytesAsync(partial, content, cancellation).ConfigureAwait(false);
        SafeFile.Replace(file.FullName, partial);
        Log.D("Downloaded file success: " + file.FullName, nameof(LocalFileUtils));
        return deserializer(await File.ReadAllTextAsync(file.FullName, cancellation).ConfigureAwait(false));
    }

    static string CheckName(string name) =>
        name.AsSpan().IndexOfAny(Path.GetInvalidFileNameChars()) < 0 && name.AsSpan().Trim(" .").Length > 0
            ? name
            : throw new ArgumentException($"'{name}' is no name of a file or folder");
}
