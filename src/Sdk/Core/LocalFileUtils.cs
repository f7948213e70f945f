using Engine;

namespace Pelko;

/// <summary>Makes temporary files and fills them from the network.</summary>
public class LocalFileUtils
{
    static readonly Static<LocalFileUtils> _current = new();
    static readonly HttpClient _http = new() { Timeout = TimeSpan.FromSeconds(30) };

    /// <summary>Can be replaced.</summary>
    public static LocalFileUtils Instance
    {
        get => _current.GetOrMake(() => new LocalFileUtils());
        set => _current.Value = value;
    }

    /// <summary>Names a file below the temporary folder and makes its folders; the file itself need not exist yet.</summary>
    public virtual Task<FileInfo> CreateTemporaryFileAsync(string fileName, IReadOnlyList<string>? subDirectories = null)
    {
        if (string.IsNullOrEmpty(fileName))
            throw new ArgumentException("fileName cannot be null or empty.");
        string folder = Path.Combine([Folders.Current.Temporary, .. subDirectories ?? []]);
        Directory.CreateDirectory(folder);
        return Task.FromResult(new FileInfo(Path.Combine(folder, fileName)));
    }

    /// <summary>The file appears only when its download is complete.</summary>
    public virtual async Task<T> DownloadFileAndRead<T>(string url, FileInfo file, Func<string, T> deserializer, CancellationToken cancellation = default)
    {
        string partial = file.FullName + ".tmp";
        await using (var source = await _http.GetStreamAsync(url, cancellation).ConfigureAwait(false))
        await using (var target = File.Create(partial))
            await source.CopyToAsync(target, cancellation).ConfigureAwait(false);
        File.Move(partial, file.FullName, overwrite: true);
        Log.D("Downloaded file success: " + file.FullName, nameof(LocalFileUtils));
        return deserializer(await File.ReadAllTextAsync(file.FullName, cancellation).ConfigureAwait(false));
    }
}
