namespace Engine;

/// <summary>The game's way to the web.</summary>
public static class Web
{
    const int ChunkBytes = 0x10000, MostRedirections = 5;

    static readonly Static<HttpClient> _client = new();

    /// <summary>Follows no redirections, and leaves it to each request how long it waits. Tests hand in one that trusts their own server.</summary>
    public static HttpClient Client
    {
        get => _client.GetOrMake(static () => new HttpClient(new SocketsHttpHandler { AllowAutoRedirect = false }) { Timeout = Timeout.InfiniteTimeSpan });
        set => _client.Value = value;
    }

    /// <summary>Appends an answer's content to a stream.</summary>
    /// <param name="most">How long the stream may get.</param>
    /// <param name="received">Hears the stream's length after each part.</param>
    /// <returns>False as soon as there is more.</returns>
    public static async Task<bool> CopyTo(this HttpContent content, Stream target, long most, Action<long>? received = null, CancellationToken cancel = default)
    {
        using var stream = await content.ReadAsStreamAsync(cancel).ConfigureAwait(false);
        var chunk = new byte[ChunkBytes];
        for (int count; (count = await stream.ReadAsync(chunk, cancel).ConfigureAwait(false)) > 0; received?.Invoke(target.Length))
        {
            if (target.Length + count > most)
                return false;
            target.Write(chunk, 0, count);
        }
        return true;
    }

    /// <summary>
    /// Brings what an address holds to the end of a stream. One that holds something already gets the rest, where the server can go on.
    /// Redirections are followed, but only to addresses that are safe from listeners.
    /// </summary>
    /// <param name="patience">Seconds without any news after which it fails.</param>
    /// <param name="isForAll">The patience is for the whole of it, news or not.</param>
    /// <inheritdoc cref="CopyTo"/>
    /// <exception cref="HttpRequestException">There is no answer, or no good one.</exception>
    /// <exception cref="IOException">The answer broke off, is too long, or the stream can't take it.</exception>
    /// <exception cref="TimeoutException"/>
    public static async Task Receive(
        string address, Stream target, long most, double patience, Action<long, long?>? received = null, bool isForAll = false, CancellationToken cancel = default)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        void Wait() => limit.CancelAfter(TimeSpan.FromSeconds(patience));
        Wait();
        try
        {
            using var response = await Ask(new Uri(address), MakeRequest, HttpCompletionOption.ResponseHeadersRead, limit.Token).ConfigureAwait(false);
            response.EnsureSuccessStatusCode();
            if (response.StatusCode != System.Net.HttpStatusCode.PartialContent)
                target.SetLength(0);
            target.Seek(0, SeekOrigin.End);
            long? all = target.Length + response.Content.Headers.ContentLength;
            bool isWhole = await response.Content.CopyTo(target, most, length =>
            {
                if (!isForAll)
                    Wait();
                received?.Invoke(length, all);
            }, limit.Token).ConfigureAwait(false);
            if (!isWhole)
                throw new IOException($"More than {most} bytes came");
        }
        catch (OperationCanceledException) when (!cancel.IsCancellationRequested)
        {
            throw new TimeoutException(isForAll ? $"It took longer than {patience:0.#} s" : $"Nothing came for {patience} s");
        }

        HttpRequestMessage MakeRequest(Uri place)
        {
            var request = new HttpRequestMessage(HttpMethod.Get, place);
            if (target.Length > 0)
                request.Headers.Range = new(target.Length, null);
            return request;
        }
    }

    /// <summary>Asks an address, or where its answer leads, but only addresses that are safe from listeners.</summary>
    /// <param name="makeRequest">Makes the request for each of them. Where an answer is to be fetched elsewhere, nothing is posted again.</param>
    public static async Task<HttpResponseMessage> Ask(
        Uri address, Func<Uri, HttpRequestMessage> makeRequest, HttpCompletionOption completion, CancellationToken cancel)
    {
        bool isTaken = false;
        for (int redirections = 0; ; redirections++)
        {
            using var request = makeRequest(address);
            if (isTaken)
                (request.Method, request.Content) = (HttpMethod.Get, null);
            var response = await Client.SendAsync(request, completion, cancel).ConfigureAwait(false);
            if ((int)response.StatusCode is not (301 or 302 or 303 or 307 or 308) || response.Headers.Location is not { } next || redirections == MostRedirections)
                return response;
            response.Dispose();
            isTaken |= (int)response.StatusCode < 307;
            address = new Uri(address, next);
            if (address.Scheme != Uri.UriSchemeHttps)
                throw new HttpRequestException($"The server leads to {address.GetLeftPart(UriPartial.Path)}, which is not safe");
        }
    }
}
