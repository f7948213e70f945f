using System.Net;
using System.Net.Http.Headers;
using System.Text;
using System.Text.Json;

namespace Pelko;

/// <summary>Sends files to a group of an outside chat service through the group's robot.</summary>
public sealed class WeChatRobot : IDisposable
{
    const int SmallestFile = 5;
    const int LargestFile = 20971520;
    const string UploadPath = "/cgi-bin/webhook/upload_media";

    readonly HttpClient _http;
    readonly Uri _webhook;
    readonly string _key;

    /// <param name="webhookUrl">Must hold the robot's key as the query parameter "key".</param>
    /// <param name="timeout">Seconds for each of the two requests.</param>
    /// <exception cref="ArgumentException">The address lacks the key.</exception>
    public WeChatRobot(string webhookUrl, int timeout = 30, HttpMessageHandler? handler = null)
    {
        (_webhook, _key) = ReadUrl(webhookUrl);
        _http = new HttpClient(handler ?? new SocketsHttpHandler { AutomaticDecompression = DecompressionMethods.GZip | DecompressionMethods.Deflate })
        {
            Timeout = TimeSpan.FromSeconds(timeout),
        };
        _http.DefaultRequestHeaders.Add("Accept", "application/json, text/plain, */*");
        _http.DefaultRequestHeaders.Add("User-Agent",
            "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/120.0.0.0 Safari/537.36");
    }

    /// <summary>Sends a file of 5 bytes to 20 MB. A failure is logged.</summary>
    /// <returns>Whether the group has it.</returns>
    public async Task<bool> SendFileAsync(string filePath, CancellationToken cancellationToken = default)
    {
        try
        {
            if (Refusal(new FileInfo(filePath)) is { } refusal)
                return Fail(refusal);
            string mediaId = await Upload(filePath, cancellationToken).ConfigureAwait(false);
            return await Send(mediaId, cancellationToken).ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            return Fail("文件发送操作已取消");
        }
        catch (HttpRequestException e)
        {
            return Fail("网络请求失败: " + e.Message);
        }
        catch (JsonException e)
        {
            return Fail("JSON解析失败: " + e.Message);
        }
        catch (Exception e)
        {
            return Fail("企业微信机器人操作失败: " + e.Message);
        }
    }

    public void Dispose() => _http.Dispose();

    static (Uri, string) ReadUrl(string webhookUrl)
    {
        if (!Uri.TryCreate(webhookUrl, UriKind.Absolute, out var url))
            throw new ArgumentException("解析WebHook URL失败"); // The address holds the key.
        if (url.Query.Length < 2)
            throw new ArgumentException("WebHook URL中缺少query参数");
        string? key = url.Query[1..].Split('&').FirstOrDefault(part => part.StartsWith("key="))?[4..];
        if (string.IsNullOrEmpty(key))
            throw new ArgumentException("WebHook URL中缺少key参数");
        return (url, key);
    }

    static string? Refusal(FileInfo file) => file switch
    {
        { Exists: false } => "文件不存在: " + file.FullName,
        { Length: < SmallestFile } => $"文件太小，最小大小为 {SmallestFile} 字节",
        { Length: > LargestFile } => $"文件太大，最大大小为 {LargestFile / 1048576.0:F1} MB",
        _ => null,
    };

    async Task<string> Upload(string filePath, CancellationToken cancellationToken)
    {
        string name = Path.GetFileName(filePath);
        await using var content = new FileStream(filePath, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var media = new StreamContent(content);
        media.Headers.TryAddWithoutValidation("Content-Disposition", $"form-data; name=\"media\"; filename=\"{name}\"");
        media.Headers.ContentType = new MediaTypeHeaderValue("application/octet-stream");
        string boundary = "----WebKitFormBoundary" + Guid.NewGuid().ToString("N")[..16];
        using var form = new MultipartFormDataContent(boundary)
        {
            media,
            { new StringContent(name), "\"filename\"" },
            { new StringContent(content.Length.ToString()), "\"filelength\"" },
        };
        // The service wants quotation marks around names, and none around the boundary.
        form.Headers.ContentType = MediaTypeHeaderValue.Parse("multipart/form-data; boundary=" + boundary);

        var address = new Uri(_webhook, $"{UploadPath}?key={_key}&type=file");
        var reply = await Post(address, form, cancellationToken).ConfigureAwait(false);
        if (reply.TryGetProperty("media_id", out var id) && id.GetString() is { Length: > 0 } mediaId)
            return mediaId;
        throw new InvalidDataException("上传响应中缺少media_id");
    }

    async Task<bool> Send(string mediaId, CancellationToken cancellationToken)
    {
        string message = JsonSerializer.Serialize(new { msgtype = "file", file = new { media_id = mediaId } });
        using var content = new StringContent(message, Encoding.UTF8, "application/json");
        var reply = await Post(_webhook, content, cancellationToken).ConfigureAwait(false);
        if (reply.TryGetProperty("errcode", out var code) && code.GetInt32() != 0)
            return Fail("发送消息失败: " + reply);
        return true;
    }

    async Task<JsonElement> Post(Uri address, HttpContent content, CancellationToken cancellationToken)
    {
        using var response = await _http.PostAsync(address, content, cancellationToken).ConfigureAwait(false);
        response.EnsureSuccessStatusCode();
        return JsonSerializer.Deserialize<JsonElement>(await response.Content.ReadAsStringAsync(cancellationToken).ConfigureAwait(false));
    }

    static bool Fail(string message)
    {
        Log.E(message, nameof(WeChatRobot));
        return false;
    }
}
