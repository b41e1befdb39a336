namespace Engine;

using System.Net;
using System.Text;

/// <summary>One HTTP request. It runs on another thread; its properties change only between frames.</summary>
public sealed class WebRequest(string url) : IDisposable
{
    // A proxy set for the player's browser can't reach a server on this machine.
    static readonly HttpClient near = Client(useProxy: false), far = Client(useProxy: true);

    readonly CancellationTokenSource end = new();
    volatile float progress;
    WebAnswer answer = WebAnswer.None;

    public string Url => url;
    public string Method { get; set; } = "GET";
    public byte[]? Body { get; set; }
    public Dictionary<string, string> Headers { get; } = [];

    /// <summary>Seconds until the call is given up, 0 for never.</summary>
    public float Timeout { get; set; }

    /// <summary>
    /// Where the answer goes instead of <see cref="Bytes"/>. The file appears in one step, after a complete answer
    /// with a status from 200 to 299.
    /// </summary>
    public string? SaveTo { get; set; }

    public bool Done { get; private set; }

    /// <summary>The part of the answer that has arrived, as far as its length is known.</summary>
    public float Progress => Done ? 1 : progress;

    /// <summary>0 when no server answered.</summary>
    public int Status => answer.Status;
    public Failure Failure => answer.Failure;
    public string Error => answer.Error;
    public byte[] Bytes => answer.Bytes;
    public string Text => Encoding.UTF8.GetString(answer.Bytes);

    /// <summary>The answer as a picture, or null if it is none.</summary>
    public Texture? Texture => answer.Texture;

    /// <summary>A header of the answer, or null.</summary>
    public string? Answered(string header) => answer.Headers.GetValueOrDefault(header);

    public WebRequest Send()
    {
        if (Timeout > 0) end.CancelAfter(TimeSpan.FromSeconds(Timeout));
        var token = end.Token;
        var fetching = Task.Run(() => FetchAsync(token));
        // Without the query, which may hold a key.
        Errands.Add(fetching, url.Split('?')[0], () =>
        {
            if (!Done) Finish(fetching.Result);
        });
        return this;
    }

    /// <summary>Ends when the answer is there, or the call has failed.</summary>
    public async Task SendAsync(CancellationToken token = default)
    {
        Send();
        await Wait.Until(() => Done, token);
    }

    /// <summary>Ends a call that still runs.</summary>
    public void Dispose()
    {
        if (!Done) Finish(WebAnswer.Failed(Failure.Connection, "The request was given up."));
        end.Cancel();
    }

    void Finish(WebAnswer result)
    {
        answer = result;
        Done = true;
    }

    async Task<WebAnswer> FetchAsync(CancellationToken token)
    {
        try
        {
            if (url.StartsWith("file://", StringComparison.OrdinalIgnoreCase)) return await ReadFileAsync(url["file://".Length..], token);

            if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
                return WebAnswer.Failed(Failure.Connection, $"\"{url}\" is no web address.");

            return await CallAsync(address, token);
        }
        catch (OperationCanceledException)
        {
            return WebAnswer.Failed(Failure.Connection, "The request timed out.");
        }
        catch (Exception failure) when (failure is HttpRequestException or HttpIOException)
        {
            return WebAnswer.Failed(Failure.Connection, failure.Message);
        }
        catch (Exception failure)
        {
            return WebAnswer.Failed(Failure.Data, failure.Message);
        }
    }

    static HttpClient Client(bool useProxy) =>
        new(new SocketsHttpHandler { UseProxy = useProxy }) { Timeout = System.Threading.Timeout.InfiniteTimeSpan };

    async Task<WebAnswer> CallAsync(Uri address, CancellationToken token)
    {
        using var message = new HttpRequestMessage(new(Method), address);
        if (Body != null) message.Content = new ByteArrayContent(Body);
        foreach (var (name, value) in Headers)
        {
            if (!message.Headers.TryAddWithoutValidation(name, value)) message.Content?.Headers.TryAddWithoutValidation(name, value);
        }

        using var reply = await (address.IsLoopback ? near : far).SendAsync(message, HttpCompletionOption.ResponseHeadersRead, token);
        var result = new WebAnswer { Status = (int)reply.StatusCode };
        foreach (var (name, values) in reply.Headers.Concat(reply.Content.Headers)) result.Headers[name] = string.Join(", ", values);
        if (result.Status >= 400) result = result with { Failure = Failure.Protocol, Error = $"{result.Status} {reply.ReasonPhrase}" };

        await using var body = await reply.Content.ReadAsStreamAsync(token);
        var length = reply.Content.Headers.ContentLength;
        if (SaveTo != null && reply.IsSuccessStatusCode)
        {
            await SaveAsync(body, length, token);
            return result;
        }
        return await ReadAsync(result, body, length, token);
    }

    async Task<WebAnswer> ReadFileAsync(string path, CancellationToken token)
    {
        if (!Files.Owns(path)) return WebAnswer.Refused(HttpStatusCode.Forbidden, path);
        if (!File.Exists(path)) return WebAnswer.Refused(HttpStatusCode.NotFound, path);

        await using var file = File.OpenRead(path);
        var result = new WebAnswer { Status = 200 };
        if (SaveTo == null) return await ReadAsync(result, file, file.Length, token);

        await SaveAsync(file, file.Length, token);
        return result;
    }

    async Task<WebAnswer> ReadAsync(WebAnswer result, Stream body, long? length, CancellationToken token)
    {
        var memory = new MemoryStream((int)(length ?? 0));
        await CopyAsync(body, memory, length, token);
        var bytes = memory.Capacity == memory.Length ? memory.GetBuffer() : memory.ToArray();
        return result with { Bytes = bytes, Texture = IsPicture(bytes) ? Texture.Decode(bytes) : null };
    }

    async Task SaveAsync(Stream body, long? length, CancellationToken token)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(SaveTo!))!);
        var part = $"{SaveTo}.{Guid.NewGuid():N}.part";
        try
        {
            await using (var file = File.Create(part)) await CopyAsync(body, file, length, token);
            File.Move(part, SaveTo!, overwrite: true);
        }
        finally
        {
            File.Delete(part);
        }
    }

    async Task CopyAsync(Stream from, Stream to, long? length, CancellationToken token)
    {
        var buffer = new byte[1 << 16];
        long copied = 0;
        while (await from.ReadAsync(buffer, token) is > 0 and var count)
        {
            await to.WriteAsync(buffer.AsMemory(0, count), token);
            copied += count;
            if (length > 0) progress = (float)copied / length.Value;
        }
    }

    /// <summary>Whether it begins like a PNG or JPEG file.</summary>
    static bool IsPicture(ReadOnlySpan<byte> bytes) => bytes is [0x89, (byte)'P', (byte)'N', (byte)'G', ..] or [0xFF, 0xD8, 0xFF, ..];
}
