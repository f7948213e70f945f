using System.Net;
using System.Text;
using System.Text.Json.Nodes;
using Engine;
using Texts = System.Collections.Generic.IReadOnlyDictionary<string, string>;

namespace TQ;

/// <summary>
/// Asks web services. What goes wrong on the way is logged and answered with nothing, but calls for JSON fail then. The log never shows
/// what was sent or has come.
/// </summary>
public sealed class HttpKit
{
    const double SecondsToAnswer = 30;

    readonly Dictionary<string, string> _defaultHeaders = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Sets a header for all requests from now on; those of a call win over it.</summary>
    public void AddHeader(string key, string value) => _defaultHeaders[key] = value;

    public void RemoveHeader(string key) => _defaultHeaders.Remove(key);

    /// <returns>Whatever was answered, for the caller to dispose, or null when nothing was.</returns>
    public Task<HttpResponseMessage?> Get(string url, Texts? queryDict = null, Texts? headers = null) =>
        Send(HttpMethod.Get, UrlAppendParams(url, queryDict), "", headers);

    /// <summary>Sends the data as a JSON object; nothing without data.</summary>
    /// <inheritdoc cref="Get"/>
    public async Task<HttpResponseMessage?> Post(string url, Texts? postData, Texts? headers = null) =>
        postData is null ? null : await Send(HttpMethod.Post, url, Utility.Json.Serialize(postData), headers);

    /// <returns>Null when the answer is no good one.</returns>
    public async Task<string?> GetString(string url, Texts? queryDict = null, Texts? headers = null) =>
        await Read(await Get(url, queryDict, headers), ReadText);

    /// <inheritdoc cref="GetString"/>
    public async Task<byte[]?> GetBinary(string url, Texts? queryDict = null, Texts? headers = null) =>
        await Read(await Get(url, queryDict, headers), static content => content.ReadAsByteArrayAsync());

    /// <inheritdoc cref="GetString"/>
    public async Task<string?> PostString(string url, Texts? postData, Texts? headers = null) =>
        await Read(await Post(url, postData, headers), ReadText);

    /// <inheritdoc cref="GetString"/>
    public async Task<byte[]?> PostBinary(string url, Texts? postData, Texts? headers = null) =>
        await Read(await Post(url, postData, headers), static content => content.ReadAsByteArrayAsync());

    /// <exception cref="HttpRequestException">There is no good answer.</exception>
    /// <exception cref="FormatException">The answer is no JSON object.</exception>
    public async Task<JsonObject> GetJson(string url, Texts? queryDict = null, Texts? headers = null) =>
        Parse(await GetString(url, queryDict, headers), $"GetJson {url}");

    /// <inheritdoc cref="GetJson"/>
    public async Task<JsonObject> PostJson(string url, Texts? postData, Texts? headers = null) =>
        Parse(await PostString(url, postData, headers), $"PostJson {url}");

    /// <summary>Asks the backend, whose answer holds an "err_code", and with "0" encrypted "data", which is a plain object in the result.</summary>
    /// <inheritdoc cref="GetJson"/>
    /// <exception cref="System.Security.Cryptography.CryptographicException">The data was encrypted with another key.</exception>
    public async Task<JsonObject> GetJsonWithDecrypto(string url, Texts? queryDict = null, Texts? headers = null) =>
        OpenEnvelope(await GetJson(url, queryDict, headers));

    /// <summary>The same, with data that is encrypted on its way there too.</summary>
    /// <inheritdoc cref="GetJsonWithDecrypto"/>
    public async Task<JsonObject> PostJsonWithDecrypto(string url, Texts? postData, Texts? headers = null)
    {
        Dictionary<string, string> envelope = [];
        if (postData is not null)
            envelope["data"] = CryptoAES.Encrypt(Utility.Json.Serialize(postData));
        return OpenEnvelope(await PostJson(url, envelope, headers));
    }

    async Task<HttpResponseMessage?> Send(HttpMethod method, string url, string body, Texts? headers)
    {
        string place = url.Split('?')[0];
        Dictionary<string, string> all = new(_defaultHeaders, StringComparer.OrdinalIgnoreCase);
        foreach (var (key, value) in headers ?? new Dictionary<string, string>())
            all[key] = value;
        all.TryAdd("Content-Type", "application/json");
        try
        {
            LogKit.I($"Http: Send==>{place} ,{body.Length}");
            using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(SecondsToAnswer));
            var response = await Web.Ask(new Uri(url), MakeRequest, HttpCompletionOption.ResponseContentRead, limit.Token);
            if (!response.IsSuccessStatusCode)
                LogKit.E($"{place}: {(int)response.StatusCode} {response.ReasonPhrase}");
            LogKit.I($"Http: Receive==>{place} ,{response.Content.Headers.ContentLength}");
            return response;
        }
        catch (Exception failure)
        {
            LogKit.E($"{place}: {failure}");
            return null;
        }

        HttpRequestMessage MakeRequest(Uri address)
        {
            // Headers and data may tell who the player is, which is nothing for another host.
            bool isElsewhere = address.Authority != new Uri(url).Authority;
            if (isElsewhere && body != "")
                throw new HttpRequestException($"The server leads to {address.Authority}, which is not to get what was posted");
            var request = new HttpRequestMessage(method, address) { Content = new ByteArrayContent(Encoding.UTF8.GetBytes(body)) };
            foreach (var (key, value) in isElsewhere ? [] : all)
                _ = request.Headers.TryAddWithoutValidation(key, value) || request.Content.Headers.TryAddWithoutValidation(key, value);
            return request;
        }
    }

    static string UrlAppendParams(string url, Texts? queryDict)
    {
        if (queryDict is null or { Count: 0 })
            return url;
        var pairs = queryDict.Select(static pair => $"{WebUtility.UrlEncode(pair.Key)}={WebUtility.UrlEncode(pair.Value)}");
        return $"{url}{(url.Contains('?') ? '&' : '?')}{string.Join('&', pairs)}";
    }

    static async Task<T?> Read<T>(HttpResponseMessage? response, Func<HttpContent, Task<T>> read) where T : class
    {
        using (response)
            return response is { IsSuccessStatusCode: true } ? await read(response.Content) : null;
    }

    static async Task<string> ReadText(HttpContent content)
    {
        try
        {
            return await content.ReadAsStringAsync();
        }
        catch (InvalidOperationException)
        {
            // The answer names a character set that nobody knows, such as "utf8".
            content.Headers.ContentType = null;
            return await content.ReadAsStringAsync();
        }
    }

    static JsonObject Parse(string? text, string request) => string.IsNullOrEmpty(text)
        ? throw new HttpRequestException($"{request} failed")
        : Json.Read<JsonObject>(text, request);

    static JsonObject OpenEnvelope(JsonObject reply)
    {
        if (reply["err_code"]?.ToString() == "0")
            reply["data"] = Json.Read<JsonObject>(CryptoAES.Decrypt(reply["data"]?.ToString() ?? ""), "data");
        return reply;
    }
}
