using System.Collections.Concurrent;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Levels;

/// <summary>A small HTTPS server on this machine with a certificate of its own, which only <see cref="Client"/> trusts.</summary>
sealed class LevelServer : IDisposable
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly X509Certificate2 _certificate = MakeCertificate();
    readonly ConcurrentDictionary<string, Func<Stream, Task>> _answers = [];

    /// <param name="source">The keys of another server that hands out the same files.</param>
    public LevelServer(DeliverySource? source = null)
    {
        Source = source ?? MakeSource();
        _listener.Start();
        _ = Task.Run(Listen);
    }

    /// <summary>The keys with which <see cref="Hand"/> packs, and which a copy of the game must have been built with.</summary>
    public DeliverySource Source { get; }

    public string Root => $"https://localhost:{((IPEndPoint)_listener.LocalEndpoint).Port}";

    /// <summary>What was asked for, in order.</summary>
    public ConcurrentQueue<string> Requests { get; } = [];

    public HttpClient Client => new(new SocketsHttpHandler
    {
        AllowAutoRedirect = false,
        SslOptions = { RemoteCertificateValidationCallback = (_, certificate, _, _) => certificate?.GetCertHashString() == _certificate.GetCertHashString() },
    });

    /// <summary>Hands out a file under its logical path, such as "main/level/501.json".</summary>
    public void Hand(string logicalPath, string json) => Answer(logicalPath, 200, Source.MakeCodec()!.Encode(json));

    /// <param name="length">What the answer claims to hold.</param>
    public void Answer(string logicalPath, int status, byte[]? body = null, int? length = null, string header = "") => Answer(logicalPath, async stream =>
    {
        await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status} x\r\nConnection: close\r\nContent-Length: {length ?? body?.Length ?? 0}\r\n{header}\r\n"));
        await stream.WriteAsync(body ?? []);
    });

    public void Answer(string logicalPath, Func<Stream, Task> answer) => _answers["/" + Source.MakeCodec()!.ToCdnPath(logicalPath)] = answer;

    public void Dispose()
    {
        _listener.Stop();
        _certificate.Dispose();
    }

    async Task Listen()
    {
        while (true)
        {
            try
            {
                _ = Serve(await _listener.AcceptTcpClientAsync());
            }
            catch (Exception closed) when (closed is SocketException or ObjectDisposedException or InvalidOperationException)
            {
                return;
            }
        }
    }

    async Task Serve(TcpClient client)
    {
        try
        {
            using var _ = client;
            using var stream = new SslStream(client.GetStream());
            await stream.AuthenticateAsServerAsync(_certificate);
            using var reader = new StreamReader(stream, Encoding.ASCII, leaveOpen: true);
            var path = (await reader.ReadLineAsync())!.Split(' ')[1];
            while (await reader.ReadLineAsync() is { Length: > 0 })
            {
            }
            Requests.Enqueue(path);
            if (_answers.TryGetValue(path, out var answer))
                await answer(stream);
            else
                await stream.WriteAsync("HTTP/1.1 404 x\r\nConnection: close\r\nContent-Length: 0\r\n\r\n"u8.ToArray());
        }
        catch (Exception gone) when (gone is IOException or System.Security.Authentication.AuthenticationException)
        {
            // The game has seen enough.
        }
    }

    static X509Certificate2 MakeCertificate()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var names = new SubjectAlternativeNameBuilder();
        names.AddDnsName("localhost");
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256);
        request.CertificateExtensions.Add(names.Build());
        using var made = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        return X509CertificateLoader.LoadPkcs12(made.Export(X509ContentType.Pfx), null);
    }

    static DeliverySource MakeSource()
    {
        var source = new DeliverySource();
        source.MakeMissingKeys();
        return source;
    }
}
