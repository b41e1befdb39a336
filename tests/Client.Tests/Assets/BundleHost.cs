/*
 * Serves bundles, manifests and lists from memory over a bare HTTP listener on the loopback
 * address. Offer builds a version of the content and fills the table of files, from which
 * AnswerAsync serves each connection on a task of its own. Tests steer it by setting Faults under
 * a bundle's name and look at Requests and Bundles afterwards. Requests and tests run on different
 * threads, so the tables they share are concurrent ones.
 */
namespace Client.Tests.Assets;

using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Engine;

/// <summary>A content server that can be told to fail in any way.</summary>
sealed class BundleHost : IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free port, which Address reads back once the listener has
    /// started.
    /// </summary>
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    /// <summary>
    /// Keyed by the path after "/assets/", such as "v1/Android/pot/items/1".
    /// </summary>
    readonly ConcurrentDictionary<string, byte[]> files = new();

    public BundleHost()
    {
        listener.Start();
        Task.Run(AcceptAsync);
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/assets";

    /// <summary>What a request for a bundle meets instead of it.</summary>
    public ConcurrentDictionary<string, Fault> Faults { get; } = new();

    /// <summary>Raised on another thread while the rest of an answer is still to come.</summary>
    public event Action? Halfway;

    /// <summary>
    /// Holds names without version and platform, in order of arrival, failed requests included.
    /// </summary>
    public ConcurrentQueue<string> Requests { get; } = new();

    /// <summary>
    /// The hashes of the latest offer: a name offered again gets its new hash here, while the older
    /// version's files stay available.
    /// </summary>
    public Dictionary<string, Hash128> Bundles { get; } = [];

    /// <summary>Offers a version of the content: a bundle for each name, with one template in it. "a>b" uses the template of b.</summary>
    public void Offer(string version, params IEnumerable<string> names)
    {
        StringBuilder manifest = new("<BundleManifest>"), sizes = new(), crcs = new();
        // "a>b" becomes (a, b); a plain "a" becomes (a, "") and needs nothing.
        foreach (var (name, need) in names.Select(name => name.Split('>') is [var user, var used] ? (user, used) : (name, "")))
        {
            var use = need == "" ? "" : $"<Use template='{need}:thing'/>";
            var bundle = new BundleWriter(name);
            bundle.Add("thing.xml", Encoding.UTF8.GetBytes($"<Node name='{name} {version}'>{use}</Node>"));
            // The bytes depend on the length of the name, and their number makes an answer long
            // enough to be cut or damaged in the middle.
            bundle.Add("noise.bin", Enumerable.Range(0, 30_000).Select(i => (byte)(i * name.Length)).ToArray());
            var bytes = bundle.ToArray();
            var hash = Bundles[name] = new(BitConverter.ToUInt128(System.Security.Cryptography.MD5.HashData(bytes)));
            manifest.Append($"<bundle name='{name}' hash='{hash}' needs='{need}'/>");
            sizes.Append($"{name} {bytes.Length}\n");
            crcs.Append($"{name} {Crc.Of(bytes)}\n");
            files[$"{version}/Android/{name}"] = bytes;
        }
        var list = new BundleWriter("Android");
        list.Add("AssetBundleManifest.xml", Encoding.UTF8.GetBytes(manifest.Append("</BundleManifest>").ToString()));
        files[$"{version}/Android/Android"] = list.ToArray();
        files[$"{version}/Android/AssetSize"] = Encoding.UTF8.GetBytes(sizes.ToString());
        files[$"{version}/Android/AssetCrc"] = Encoding.UTF8.GetBytes(crcs.ToString());
        files[$"{version}/Android/AssetCrcEnc"] = [];
        // Makes this version the default and drops earlier routes, so a test with routes of its
        // own must call Route after its last Offer.
        Route($$"""{"type":0,"hash":"{{version}}"}""");
    }

    /// <summary>Replaces the routes to the versions by these JSON objects.</summary>
    public void Route(string items) => files["manifest/manifest_routes"] = Encoding.UTF8.GetBytes($$"""{"items":[{{items}}]}""");

    /// <summary>
    /// Meant for a single offered version: with two, either one's bytes may come back, as the
    /// dictionary keeps no order.
    /// </summary>
    public byte[] BytesOf(string name) => files.First(file => file.Key.EndsWith("/Android/" + name)).Value;

    public void Dispose() => listener.Dispose();

    async Task AcceptAsync()
    {
        while (true)
        {
            try
            {
                var client = await listener.AcceptTcpClientAsync();
                _ = Task.Run(() => AnswerAsync(client));
            }
            catch (Exception stopped) when (stopped is SocketException or InvalidOperationException)
            {
                return;
            }
        }
    }

    async Task AnswerAsync(TcpClient client)
    {
        using var _ = client;
        var stream = client.GetStream();
        var path = (await new StreamReader(stream).ReadLineAsync())!.Split(' ')[1]["/assets/".Length..];
        // At most three parts, of which the last counts: "v1/Android/pot/items/1" gives
        // "pot/items/1", and "manifest/manifest_routes" gives "manifest_routes". Faults are looked
        // up under this name, so they hold for all versions.
        var name = path.Split('/', 3)[^1];
        Requests.Enqueue(name);
        Faults.TryGetValue(name, out var fault);
        // The client is disposed on return, so the connection closes without a byte of an answer.
        if (fault == Fault.HangUp) return;

        var body = files.GetValueOrDefault(path);
        var status = fault switch
        {
            Fault.Refused => "403 Forbidden",
            Fault.Busy => "503 Busy",
            _ => body is null ? "404 Not Found" : "200 OK",
        };
        body = status == "200 OK" ? body! : "<html>sorry</html>"u8.ToArray();
        // Flips one bit in a copy, as the array in the table is shared with other requests. The
        // length stays right, so only a look at the content can tell.
        if (fault == Fault.Damaged) (body = [.. body])[body.Length / 2] ^= 4;

        // Without a length the client can't know that something is missing.
        var length = fault == Fault.CutUnnoticed ? "" : $"Content-Length: {body.Length}\r\n";
        await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\n{length}Connection: close\r\n\r\n"));
        await stream.WriteAsync(body.AsMemory(0, body.Length / 2));
        // Half of the body is written by now, and the handler runs on this request's thread before
        // the rest follows.
        Halfway?.Invoke();
        if (fault is not (Fault.Cut or Fault.CutUnnoticed)) await stream.WriteAsync(body.AsMemory(body.Length / 2));
    }
}
