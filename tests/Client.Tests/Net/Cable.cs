/*
 * Relays TCP between the phone and the server, so that tests can disturb a connection without
 * touching either end. Accept pairs each incoming connection with a new one to Server and starts
 * two background threads, one per direction. Each thread passes a gate between reading and
 * writing: Hold closes the one towards the phone, Mute the one towards the server. Cut drops the
 * open pairs and reopens both gates, while Dispose also stops new connections.
 */
namespace Client.Tests.Net;

using System.Net;
using System.Net.Sockets;

/// <summary>Lies between the phone and a server, and can be cut or hold back what either says.</summary>
sealed class Cable : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly List<TcpClient> ends = [];
    /// <summary>
    /// A set gate lets bytes pass. flows guards what the server says, speaks what the phone says.
    /// </summary>
    readonly ManualResetEventSlim flows = new(true), speaks = new(true);
    bool isGone;

    public Cable()
    {
        listener.Start();
        Address = listener.LocalEndpoint.ToString()!;
        new Thread(Accept) { IsBackground = true }.Start();
    }

    public string Address { get; }

    /// <summary>Where the other end is, or empty if nobody is there.</summary>
    public string Server { get; set; } = "";

    /// <summary>Bytes that the server has said so far.</summary>
    public int Heard;

    public void Hold() => flows.Reset();

    public void Release() => flows.Set();

    /// <summary>From now on nothing that the phone says arrives.</summary>
    public void Mute() => speaks.Reset();

    public void Cut()
    {
        lock (ends)
        {
            foreach (var end in ends) end.Dispose();
            ends.Clear();
        }
        // The gates open only after the sockets are closed. Threads that waited there then wake
        // up, fail to write and end; the other way round the held bytes would still get through.
        flows.Set();
        speaks.Set();
    }

    public void Dispose()
    {
        listener.Stop();
        // Set before Cut. A pair that Accept adds too late for this Cut finds the flag and cuts
        // itself.
        lock (ends) isGone = true;
        Cut();
    }

    void Accept()
    {
        try
        {
            while (true)
            {
                var phone = listener.AcceptTcpClient();
                if (Server == "")
                {
                    // Closed at once, so the phone sees a lost connection and doesn't wait for a
                    // server that isn't there.
                    phone.Dispose();
                    continue;
                }

                var target = IPEndPoint.Parse(Server);
                var server = new TcpClient { NoDelay = phone.NoDelay = true };
                server.Connect(target);
                lock (ends) ends.AddRange([phone, server]);
                if (isGone) Cut();
                Start(() => Copy(phone, server, _ => speaks.Wait()));
                Start(() => Copy(server, phone, count =>
                {
                    Interlocked.Add(ref Heard, count);
                    flows.Wait();
                }));
            }
        }
        catch (Exception error) when (error is SocketException or InvalidOperationException) { }
    }

    static void Start(Action copy) => new Thread(() => copy()) { IsBackground = true }.Start();

    static void Copy(TcpClient from, TcpClient to, Action<int> passing)
    {
        var buffer = new byte[1 << 16];
        try
        {
            while (from.GetStream().Read(buffer) is > 0 and var count)
            {
                passing(count);
                to.GetStream().Write(buffer, 0, count);
            }
        }
        catch (Exception error) when (error is IOException or ObjectDisposedException or InvalidOperationException) { }
        // The end of one direction closes both sockets, which ends the thread of the other
        // direction as well.
        from.Dispose();
        to.Dispose();
    }
}
