using System.Net;

namespace Pelko.Tests;

public sealed class WeChatRobotTests : IDisposable
{
    /// <summary>There is no game here whose end would take the log along.</summary>
    public void Dispose() => Engine.Statics.ClearAll();

    [Fact]
    public async Task RobotUploadsTheFileAndThenNamesIt()
    {
        var chat = new Chat();
        string file = Path.Combine(Directory.CreateTempSubdirectory("sdk-tests-").FullName, "logs.zip");
        await File.WriteAllTextAsync(file, "content", TestContext.Current.CancellationToken);

        using var robot = new WeChatRobot("https://chat.example/cgi-bin/webhook/send?key=secret", 5, chat);
        Assert.True(await robot.SendFileAsync(file, TestContext.Current.CancellationToken));
        Assert.Contains("https://chat.example/cgi-bin/webhook/upload_media?key=secret&type=file", chat.Requests[0]);
        Assert.Contains("name=\"media\"; filename=\"logs.zip\"\r\nContent-Type: application/octet-stream", chat.Requests[0]);
        Assert.Contains("name=\"filelength\"", chat.Requests[0]);
        Assert.Contains("multipart/form-data; boundary=----WebKitFormBoundary", chat.Requests[0]);
        Assert.Contains("{\"msgtype\":\"file\",\"file\":{\"media_id\":\"m1\"}}", chat.Requests[1]);

        foreach (string? answer in new[] { "{}", "[]", "no answer" })
        {
            chat.Answer = answer;
            Assert.False(await robot.SendFileAsync(file, TestContext.Current.CancellationToken));
        }
        Assert.False(await robot.SendFileAsync(file + ".missing", TestContext.Current.CancellationToken));
        Assert.Throws<ArgumentException>(() => new WeChatRobot("https://chat.example/send?id=1"));
        Assert.DoesNotContain("secret", Assert.Throws<ArgumentException>(() => new WeChatRobot("chat.example/send?key=secret")).Message);
        Directory.Delete(Path.GetDirectoryName(file)!, recursive: true);
    }

    sealed class Chat : HttpMessageHandler
    {
        public List<string> Requests { get; } = [];

        public string Answer { get; set; } = "{\"errcode\":0,\"media_id\":\"m1\"}";

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            Requests.Add($"{request.RequestUri}\n{request.Content!.Headers}" + await request.Content.ReadAsStringAsync(cancellationToken));
            return new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(Answer) };
        }
    }
}
