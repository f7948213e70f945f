using System.IO.Compression;
using Engine;
using Pelko.SDK.Norvex.Logger;

namespace Pelko;

/// <summary>All logs in one file, for those who look into a player's trouble.</summary>
static class LogZip
{
    /// <summary>Packs them as they are now; they may be written meanwhile.</summary>
    /// <returns>The file's path, or "" with a line in the log that says why there is none.</returns>
    public static string Make(string name)
    {
        try
        {
            string folder = OfflineLog.GetLogRootDir();
            if (!Directory.Exists(folder) || !Directory.EnumerateFiles(folder).Any())
            {
                Log.W("Log root directory is empty or does not exist. Cannot create ZIP file.");
                return "";
            }
            Directory.CreateDirectory(Folders.Current.Temporary);
            string path = Path.Combine(Folders.Current.Temporary, $"{name}_debug_log.zip");
            using var zip = new ZipArchive(File.Create(path), ZipArchiveMode.Create);
            foreach (string log in Directory.EnumerateFiles(folder))
            {
                using var lines = new FileStream(log, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
                using var packed = zip.CreateEntry(Path.GetFileName(log)).Open();
                lines.CopyTo(packed);
            }
            Log.I($"成功创建ZIP文件: {path}");
            return path;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.E($"创建ZIP文件失败: {fault.Message}");
            return "";
        }
    }
}
