namespace Varnel.Ostrel.Server.World;

using System.Security.Cryptography;
using System.Threading.Channels;
using Varnel.Ostrel.Proto.Platform;

/// <summary>
/// Stands in for a platform's push service: who plays on which device, and the messages that wait for it. It ends with the server, so the
/// next start brings no old news.
/// </summary>
public sealed class Devices
{
    /// <summary>For each device; beyond that the oldest are dropped.</summary>
    const int MostWaiting = 20;

    const int MostDevices = 100;

    readonly Lock gate = new();
    readonly Dictionary<string, Device> byToken = [];
    readonly CancellationTokenSource closing = new();

    /// <summary>A device begins to listen, and hears nothing that came before.</summary>
    /// <param name="token">What the device was given before; it keeps that for as long as this server runs.</param>
    /// <returns>The device's secret. Only who knows it hears its messages.</returns>
    public string Enter(string token)
    {
        lock (gate)
        {
            if (byToken.TryGetValue(token, out var known))
            {
                known.Take();
                return token;
            }

            // Any program on this machine can ask for ever more. Nobody plays where these listen.
            if (byToken.Count >= MostDevices)
                foreach (var (idle, _) in byToken.Where(one => one.Value.Player == 0).ToList()) byToken.Remove(idle);

            token = RandomNumberGenerator.GetHexString(64, lowercase: true);
            byToken.Add(token, new());
            return token;
        }
    }

    /// <summary>From now on this player's messages go to the device, and no longer those of whoever played there before.</summary>
    public void Register(string token, long player)
    {
        lock (gate)
        {
            if (byToken.TryGetValue(token, out var device)) device.Player = player;
        }
    }

    /// <summary>The player has gone for good.</summary>
    public void Forget(long player)
    {
        lock (gate)
        {
            foreach (var device in byToken.Values.Where(device => device.Player == player)) device.Player = 0;
        }
    }

    public bool Reach(long player)
    {
        lock (gate) return byToken.Values.Any(device => device.Player == player);
    }

    /// <summary>What has come for a device, or comes within this time; null for an unknown token.</summary>
    public async Task<PushMessages?> ReceiveAsync(string token, TimeSpan patience, CancellationToken gone)
    {
        if (Find(token) is not { } device) return null;

        if (patience > TimeSpan.Zero)
        {
            using var end = CancellationTokenSource.CreateLinkedTokenSource(gone, closing.Token);
            end.CancelAfter(patience);
            await device.AwaitAsync(end.Token);
        }
        return gone.IsCancellationRequested ? new() : new() { Messages = { device.Take() } };
    }

    internal void Send(long player, PushMessage message)
    {
        lock (gate)
        {
            foreach (var device in byToken.Values.Where(device => device.Player == player)) device.Add(message);
        }
    }

    /// <summary>Nobody may wait for messages when the server stops.</summary>
    internal void Close() => closing.Cancel();

    Device? Find(string token)
    {
        lock (gate) return byToken.GetValueOrDefault(token);
    }

    sealed class Device
    {
        readonly Channel<PushMessage> waiting =
            Channel.CreateBounded<PushMessage>(new BoundedChannelOptions(MostWaiting) { FullMode = BoundedChannelFullMode.DropOldest });

        /// <summary>0 until somebody is signed in there.</summary>
        public long Player { get; set; }

        public void Add(PushMessage message) => waiting.Writer.TryWrite(message);

        public async Task AwaitAsync(CancellationToken end)
        {
            try
            {
                await waiting.Reader.WaitToReadAsync(end);
            }
            catch (OperationCanceledException)
            {
                // Nothing has come.
            }
        }

        public List<PushMessage> Take()
        {
            var messages = new List<PushMessage>();
            while (waiting.Reader.TryRead(out var message)) messages.Add(message);
            return messages;
        }
    }
}
