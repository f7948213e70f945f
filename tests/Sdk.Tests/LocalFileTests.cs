using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Pelko.Tests;

public sealed class LocalFileTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("")]
    [InlineData("..")]
    [InlineData("../saves")]
    [InlineData("/etc/passwd")]
    [InlineData("a", "..")]
    [InlineData("a", "b", "/tmp")]
    public void NoNameLeadsOutOfTheTemporaryFolder(string name, params string[] folders)
    {
        Assert.Throws<ArgumentException>(() => Make(name, folders));
        Assert.Equal(Path.Combine(_game.Folder, "tmp", "c", "a..b"), Make("a..b", "c").FullName);
    }

    [Theory]
    [InlineData("5\r\n\r\nhello", "hello")]
    [InlineData("20000000\r\n\r\nhello", null)]
    public void DownloadIsKeptOnlyWholeAndOfABearableSize(string answer, string? text)
    {
        var file = Make("file");
        if (text is null)
            Assert.Throws<HttpRequestException>(() => Download(file, answer));
        else
            Assert.Equal(text, Download(file, answer));
        Assert.Equal(text is not null, File.Exists(file.FullName));
    }

    static FileInfo Make(string name, params string[] folders) =>
        LocalFileUtils.Instance.CreateTemporaryFileAsync(name, folders).GetAwaiter().GetResult();

    static string Download(FileInfo file, string answer)
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var download = LocalFileUtils.Instance.DownloadFileAndRead($"http://{server.LocalEndpoint}/", file, static text => text);
        using var client = server.AcceptSocket();
        client.Receive(new byte[1000]);
        client.Send(Encoding.ASCII.GetBytes("HTTP/1.1 200 OK\r\nContent-Length: " + answer));
        return download.GetAwaiter().GetResult();
    }
}
