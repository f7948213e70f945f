using System.ComponentModel;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Text;
using TQ;

#pragma warning disable SYSLIB0014 // The mail client takes the certificates that it trusts from nowhere else.

namespace Framework.Tests;

public sealed class MailTests : TestApp
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);

    public MailTests()
    {
        StartGame();
        _listener.Start();
    }

    [Fact]
    public void ALetterGoesToAProviderThatIsTrusted()
    {
        Assert.IsType<System.Security.Authentication.AuthenticationException>(Send().Error?.GetBaseException());
        ServicePointManager.ServerCertificateValidationCallback = static (_, _, _, _) => true;
        try
        {
            var serving = Serve();
            var end = Send(serving);
            Assert.Null(end.Error);
            Assert.Contains("p1", $"{end.UserState}");
            string letter = Wait(serving);
            foreach (string part in new[] { "AUTH login", "MAIL FROM:<me@example.org>", "RCPT TO:<a@example.org>", "RCPT TO:<b@example.org>", "Subject: Hello", "Text" })
                Assert.Contains(part, letter, StringComparison.OrdinalIgnoreCase);
        }
        finally
        {
            ServicePointManager.ServerCertificateValidationCallback = null;
        }
    }

    [Fact]
    public void ALetterThatIsTooLongForAnAddressLosesItsEnd()
    {
        const string Start = "mailto:a@example.org,b@example.org?subject=1%20%2B%201&body=";
        string[] to = ["a@example.org", "b@example.org"];
        Assert.Equal($"{Start}%0A%E7%8C%AB%E7%8C%AB", MailKit.GetAddress(to, "1 + 1", "\n猫猫", 1000));
        Assert.Equal($"{Start}%0A%E7%8C%AB", MailKit.GetAddress(to, "1 + 1", "\n猫猫", Start.Length + 20));
    }

    public override void Dispose()
    {
        _listener.Dispose();
        base.Dispose();
    }

    AsyncCompletedEventArgs Send(Task? serving = null)
    {
        serving ??= Serve();
        AsyncCompletedEventArgs? end = null;
        App.Mail.SendMailTo(
            "localhost", "p1", "me@example.org", "password", ["a@example.org", "b@example.org"], "Hello", "Text", (_, e) => end = e,
            ((IPEndPoint)_listener.LocalEndpoint).Port);
        StepUntil(() => end is not null);
        return end!;
    }

    /// <summary>Takes one letter as mail providers do: over TLS, from those who log in.</summary>
    /// <returns>All that the client has said.</returns>
    async Task<string> Serve()
    {
        var said = new StringBuilder();
        using var client = await _listener.AcceptTcpClientAsync();
        Stream stream = client.GetStream();
        await Say("220 ready");
        while (await Hear() is { } line)
        {
            if (line == "STARTTLS")
            {
                await Say("220 go on");
                var secure = new SslStream(stream);
                await secure.AuthenticateAsServerAsync(WebServer.MakeCertificate());
                stream = secure;
            }
            else if (line == "DATA")
            {
                await Say("354 go on");
                while (await Hear() is not ".")
                {
                }
                await Say("250 taken");
                break;
            }
            else
            {
                await Say(line.StartsWith("EHLO") ? "250-localhost\r\n250-STARTTLS\r\n250 AUTH LOGIN"
                    : line.StartsWith("AUTH") ? "334 UGFzc3dvcmQ6"
                    : line.Contains(' ') ? "250 good" : "235 welcome");
            }
        }
        return said.ToString();

        async Task Say(string line) => await stream.WriteAsync(Encoding.ASCII.GetBytes(line + "\r\n"));

        async Task<string?> Hear()
        {
            var line = new StringBuilder();
            var letter = new byte[1];
            while (await stream.ReadAsync(letter) == 1 && letter[0] != '\n')
                line.Append((char)letter[0]);
            said.Append(line).Append('\n');
            return line.Length == 0 ? null : line.ToString().TrimEnd('\r');
        }
    }
}
