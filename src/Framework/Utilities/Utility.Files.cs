using Engine;

namespace TQ;

public static partial class Utility
{
    public static class Files
    {
        /// <returns>The file's text, or an empty one when it can't be read.</returns>
        public static string ReadStringByFile(string path)
        {
            if (!Exists(path))
                return "";
            try
            {
                return File.ReadAllText(path);
            }
            catch (Exception failure)
            {
                LogKit.E($"Load text fail ! message:{failure.Message}");
                return "";
            }
        }

        /// <returns>The file's bytes, or null when it can't be read.</returns>
        public static byte[]? ReadBytesByFile(string path)
        {
            if (!Exists(path))
                return null;
            try
            {
                return File.ReadAllBytes(path);
            }
            catch (Exception failure)
            {
                LogKit.E(failure);
                return null;
            }
        }

        /// <summary>Replaces the file as a whole and makes its folder when it is missing.</summary>
        public static void WriteStringByFile(string path, string text) => WriteBytesByFile(path, System.Text.Encoding.UTF8.GetBytes(text));

        /// <inheritdoc cref="WriteStringByFile"/>
        public static void WriteBytesByFile(string path, byte[] bytes)
        {
            try
            {
                if (System.IO.Path.GetDirectoryName(path) is { Length: > 0 } folder)
                    Directory.CreateDirectory(folder);
                File.WriteAllBytes(path, bytes);
            }
            catch (Exception failure)
            {
                LogKit.E($"File Write Fail! \n{failure.Message}");
            }
        }

        /// <summary>Replaces the file as a whole. The folder must exist; a failure reaches who awaits.</summary>
        public static Task WriteBytesByFileAsync(string path, byte[] bytes) => File.WriteAllBytesAsync(path, bytes);

        /// <summary>Copies a shipped file, named from the assets folder, over the destination. A failure reaches the caller.</summary>
        public static void CopyStreamingAssetsFile(string from, string dest) =>
            File.Copy($"{Folders.Current.Assets}/{from}", dest, overwrite: true);

        static bool Exists(string path)
        {
            if (File.Exists(path))
                return true;
            LogKit.I($"path dont exists ! : {path}");
            return false;
        }
    }
}
