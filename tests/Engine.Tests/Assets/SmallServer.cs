/*
 * Serves one client at a time on a loopback port, from a task that the constructor starts. For
 * each client it reads until the request is whole, keeps the text in Heard, waits for Delay, then
 * sends what Answer returns, byte for byte, and closes the connection. A test sets Answer and
 * Delay before it sends its request to Url. Dispose ends the listener, NextAsync then gives null,
 * and the loop stops.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Engine.Tests.Assets;

/// <summary>Answers each web request with the bytes that a test chose, also broken ones.</summary>
sealed class SmallServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free one, so the address is known only after Start.
    /// </summary>
    readonly TcpListener listener = new(IPAddress.Loopback, 0);

    public SmallServer()
    {
        listener.Start();
        Url = $"http://{listener.LocalEndpoint}/";
        _ = Task.Run(ServeAsync);
    }

    public string Url { get; }
    public string Heard { get; private set; } = "";
    public Func<byte[]> Answer { get; set; } = () => [];
    public TimeSpan Delay { get; set; }

    /// <summary>
    /// A positive missing announces more than is sent: a body of 10 bytes with missing 5 claims 15,
    /// and the client sees the connection close too early. Extra headers must each end with their
    /// own line break, as the empty line follows at once.
    /// </summary>
    public static byte[] Page(string status, byte[] body, string headers = "", int missing = 0) =>
        [
            .. Encoding.Latin1.GetBytes(
                $"HTTP/1.1 {status}\r\nContent-Length: {body.Length + missing}\r\nConnection: close\r\n{headers}\r\n"), .. body,
        ];

    public void Dispose() => listener.Dispose();

    async Task ServeAsync()
    {
        var buffer = new byte[100_000];
        while (await NextAsync() is { } client)
        {
            using var _ = client;
            var stream = client.GetStream();
            int count = 0, read;
            // A request may arrive in pieces, so each read goes behind the last and the whole text
            // so far is tested again.
            do count += read = await stream.ReadAsync(buffer.AsMemory(count));
            while (read > 0 && !IsWhole(Heard = Encoding.Latin1.GetString(buffer, 0, count)));
            // The client closed before its request was whole, so it gets no answer and the next
            // one is served.
            if (read == 0) continue;

            await Task.Delay(Delay);
            try
            {
                await stream.WriteAsync(Answer());
            }
            catch (IOException)
            {
                // A client may give up; the next one wants to be served.
            }
        }
    }

    /// <summary>Null once the server has ended.</summary>
    async Task<TcpClient?> NextAsync()
    {
        try
        {
            return await listener.AcceptTcpClientAsync();
        }
        catch (Exception end) when (end is SocketException or InvalidOperationException)
        {
            // Disposing the listener makes the waiting accept throw; ObjectDisposedException is
            // caught too, as it derives from InvalidOperationException.
            return null;
        }
    }

    /// <summary>
    /// Latin-1 gives one character a byte, so text lengths can be compared with Content-Length. If
    /// the empty line begins at 60 and the length is 5, 60 + 4 + 5 = 69 characters are needed.
    /// Without that header the request ends with its head.
    /// </summary>
    static bool IsWhole(string heard)
    {
        var end = heard.IndexOf("\r\n\r\n", StringComparison.Ordinal);
        if (end < 0) return false;

        var length = heard.Split("\r\n").FirstOrDefault(line => line.StartsWith("Content-Length:", StringComparison.Ordinal));
        return length == null || heard.Length - end - 4 >= int.Parse(length.Split(':')[1]);
    }
}
