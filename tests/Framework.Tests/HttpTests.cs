using System.Net;
using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Engine;
using TQ;

namespace Framework.Tests;

public sealed class HttpTests : TestApp
{
    const string Address = "https://service.example/ask";

    readonly List<(string Head, string Body)> _sent = [];
    (int Code, string Text) _answer = (200, "{}");
    (int Code, string To)? _moved;
    string _characterSet = "utf-8";

    public HttpTests()
    {
        StartGame();
        GameSettingData.Setting!.hostUrl = "https://service.example";
        Web.Client = new HttpClient(new Service(this));
    }

    [Theory]
    [InlineData(Address, "1 2&", Address + "?a=1+2%26")]
    [InlineData(Address + "?b", "1", Address + "?b&a=1")]
    [InlineData(Address, null, Address)]
    public void QuestionsGoIntoTheAddress(string url, string? value, string asked)
    {
        App.Http.AddHeader("token", "old");
        App.Http.AddHeader("gone", "");
        App.Http.RemoveHeader("gone");
        var query = value is null ? [] : new Dictionary<string, string> { ["a"] = value };
        Assert.Equal("{}", Wait(App.Http.GetString(url, query, new Dictionary<string, string> { ["Token"] = "new", ["content-type"] = "text/plain" })));
        Assert.Equal(($"GET {asked} token=new Content-Type=text/plain", ""), Assert.Single(_sent));
    }

    [Fact]
    public void WhatFailsGivesNothingAndNoSecretIsLogged()
    {
        _answer = (500, "secret");
        Dictionary<string, string> data = new() { ["key"] = "secret" };
        Assert.Null(Wait(App.Http.GetString(Address, data)));
        Assert.Null(Wait(App.Http.PostBinary(Address, data)));
        Assert.Contains("GetJson " + Address, Assert.Throws<HttpRequestException>(() => Wait(App.Http.GetJson(Address, data))).Message);
        _answer = (0, "");
        Assert.Null(Wait(App.Http.Get(Address, data)));
        _answer = (200, "[]");
        Assert.Throws<FormatException>(() => Wait(App.Http.PostJson(Address, data)));
        int count = _sent.Count;
        Assert.Null(Wait(App.Http.Post(Address, null)));
        Assert.Equal(count, _sent.Count);
        Assert.Equal(4, Logged.Count(line => line.Contains(Address)));
        Assert.DoesNotContain(Lines, static line => line.Contains("secret"));
    }

    [Theory]
    [InlineData(307, "/new", "POST https://service.example/new token=1 Content-Type=application/json", "{\"a\":\"b\"}")]
    [InlineData(302, "/new", "GET https://service.example/new token=1", "")]
    [InlineData(308, "https://service.example:8443/new", null, "")]
    [InlineData(302, "https://other.example/new", null, "")]
    [InlineData(307, "http://service.example/new", null, "")]
    public void MovedAddressesAreFollowedWhereThatIsSafe(int code, string to, string? asked, string body)
    {
        _moved = (code, to);
        App.Http.AddHeader("token", "1");
        Assert.Equal(asked is null ? null : "{}", Wait(App.Http.PostString(Address, new Dictionary<string, string> { ["a"] = "b" })));
        if (asked is not null)
            Assert.Equal((asked, body), _sent[1]);
        Assert.Equal(asked is null ? 1 : 2, _sent.Count);
    }

    [Fact]
    public void OtherHostsHearNothingOfThePlayer()
    {
        _moved = (308, "https://other.example/new");
        Assert.Equal("{}", Wait(App.Http.GetString(Address, headers: new Dictionary<string, string> { ["token"] = "1" })));
        Assert.Equal(("GET https://other.example/new ", ""), _sent[1]);
    }

    [Fact]
    public void AnswersOfUnknownCharacterSetsAreRead()
    {
        (_answer, _characterSet) = ((200, "{\"name\":\"Ä\"}"), "utf8");
        Assert.Equal("Ä", (string?)Wait(App.Http.GetJson(Address))["name"]);
        Assert.Equal(_answer.Text, Wait(App.Http.PostString(Address, new Dictionary<string, string>())));
    }

    [Theory]
    [InlineData("", "iuwAKSG6wzF32YHC41LolQ==")]
    [InlineData("{\"data\":\"x\"}", "1FyqzUd0a0qvOkZjv9layw==")]
    [InlineData("0123456789abcdef", "xD8Uk0ME+eqsyLX1SgosgEFZ4LGlv2JejLCFrMTgB6E=")]
    [InlineData("关 ü", null)]
    public void TheBackendReadsWhatIsEncryptedHere(string plain, string? cipher)
    {
        Assert.Equal(cipher ?? CryptoAES.Encrypt(plain), CryptoAES.Encrypt(plain));
        Assert.Equal(plain, CryptoAES.Decrypt(CryptoAES.Encrypt(plain)));
    }

    [Fact]
    public void DamagedOrUnconfiguredEncryptionFails()
    {
        Assert.Throws<FormatException>(static () => CryptoAES.Decrypt("no Base64!"));
        Assert.ThrowsAny<CryptographicException>(static () => CryptoAES.Decrypt(Convert.ToBase64String(new byte[15])));
        GameSettingData.Setting!.ClearBuiltInInfo();
        Assert.Contains("aesKey", Assert.Throws<InvalidOperationException>(static () => CryptoAES.Encrypt("")).Message);
    }

    [Fact]
    public void TheBackendsCopyReplacesAllValuesOrNone()
    {
        List<string> told = [];
        App.Event.AddEvent(BuiltinEventDefine.Storage.UpdateComplete, () => told.Add("updated"));
        App.LocalStorage.SetData("own", 1);
        Reply("""{ "storage_version": 7, "data": { "intData": { "own": 2 }, "stringData": {}, "floatData": {} } }""");
        Assert.Throws<FormatException>(() => Wait(App.LocalStorage.DownloadStorage()));
        Assert.Equal((1, 0), (App.LocalStorage.GetData("own", 0), App.LocalStorage.GetStorageVersion()));
        Reply("""{ "storage_version": 7, "data": { "intData": { "a": 2 }, "stringData": {}, "floatData": { "b": 0.5 }, "boolData": { "c": true } } }""");
        Wait(App.LocalStorage.DownloadStorage());
        Assert.Equal((2, 0.5f, true, 7), (App.LocalStorage.GetData("a", 0), App.LocalStorage.GetData("b", 0f), App.LocalStorage.GetData("c", false), App.LocalStorage.GetStorageVersion()));
        Assert.Equal("{\"a\":0,\"b\":1,\"c\":3,\"STORAGE_VERSION_KEY\":0}", Preferences.GetString("STORAGE_ALL_KEYS_KEY"));
        Assert.Equal(["updated"], told);
    }

    [Theory]
    [InlineData("0", null, 8)]
    [InlineData("3", "token 失效或过期，重新获取token", 0)]
    [InlineData("7", null, 0)]
    public void TheBackendGetsAllValues(string code, string? fault, int version)
    {
        int refused = 0;
        App.Event.AddEvent(BuiltinEventDefine.Gateway.TokenInvalid, () => refused++);
        App.LocalStorage.SetData("name", "Ä");
        Reply("""{ "storage_version": 8 }""", code);
        Wait(App.LocalStorage.UploadStorage());
        var envelope = JsonNode.Parse(CryptoAES.Decrypt((string)JsonNode.Parse(_sent[^1].Body)!["data"]!))!;
        var sent = Json.Read<RemoteStorageData>((string)envelope["data"]!).data!;
        Assert.Equal(("Ä", 1f), (sent.stringData!["name"], sent.floatData!["BGM_VOLUME"]));
        Assert.Equal((version, fault is null ? 0 : 1), (App.LocalStorage.GetStorageVersion(), refused));
        Assert.Equal(fault is not null, Logged.Contains(fault!));
    }

    /// <param name="code">With "0" it counts as success, and the data is encrypted.</param>
    void Reply(string data, string code = "0") =>
        _answer = (200, $$"""{ "err_code": {{code}}, "data": "{{(code == "0" ? CryptoAES.Encrypt(data) : "")}}" }""");

    /// <summary>Answers what the test says; code 0 stands for nobody who answers.</summary>
    sealed class Service(HttpTests test) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            var headers = request.Headers.Concat(request.Content?.Headers.Where(static header => header.Key != "Content-Length") ?? []);
            test._sent.Add(($"{request.Method} {request.RequestUri} {string.Join(' ', headers.Select(static header => $"{header.Key}={header.Value.Single()}"))}",
                request.Content is null ? "" : await request.Content.ReadAsStringAsync(cancel)));
            if (test._moved is { } moved)
            {
                test._moved = null;
                return new HttpResponseMessage((HttpStatusCode)moved.Code) { Headers = { Location = new Uri(moved.To, UriKind.RelativeOrAbsolute) } };
            }
            return test._answer.Code == 0
                ? throw new HttpRequestException("offline")
                : new HttpResponseMessage((HttpStatusCode)test._answer.Code) { Content = new StringContent(test._answer.Text, new MediaTypeHeaderValue("text/plain", test._characterSet)) };
        }
    }
}
