namespace Desktop;

using System.IO.Pipes;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Engine;

/// <summary>
/// A second start on the same data leaves its link to the game that runs there, and ends. Other users' programs are turned away on both
/// sides.
/// </summary>
sealed class SecondStart : IDisposable
{
    const PipeOptions OwnUser = PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous;

    static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    readonly CancellationTokenSource ended = new();

    SecondStart(NamedPipeServerStream pipe, Action<string> heard) => Task.Run(() => ListenAsync(pipe, heard));

    /// <summary>False if no game runs on this data, or it doesn't answer.</summary>
    public static async Task<bool> TryLeaveToAsync(string data, string link)
    {
        // Asking a pipe that nobody has opened costs 50 ms.
        var name = NameOf(data);
        if (Path.IsPathRooted(name) && !File.Exists(name)) return false;

        using var late = new CancellationTokenSource(patience);
        try
        {
            await using var pipe = new NamedPipeClientStream(".", name, PipeDirection.InOut, OwnUser);
            await pipe.ConnectAsync(timeout: 0, late.Token);
            await pipe.WriteAsync(Encoding.UTF8.GetBytes(link + '\n'), late.Token);
            return await pipe.ReadAsync(new byte[1], late.Token) == 1;
        }
        catch (Exception nobody) when (nobody is TimeoutException or IOException or UnauthorizedAccessException or OperationCanceledException)
        {
            return false;
        }
    }

    /// <param name="heard">Gets the link of each later start, or an empty text, on another thread.</param>
    public static SecondStart? Await(string data, Action<string> heard)
    {
        try
        {
            var name = NameOf(data);
            // Opening the pipe would replace whatever has its name.
            if (new FileInfo(name) is { Exists: true, Length: > 0 }) throw new IOException($"{name} is somebody else's file.");

            return new(new(name, PipeDirection.InOut, 1, PipeTransmissionMode.Byte, OwnUser), heard);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or SocketException or ArgumentOutOfRangeException)
        {
            // The system takes no long path, and what is wrong with the folder is told elsewhere.
            Log.Note($"Links won't reach this game while it runs: {failure.Message}");
            return null;
        }
    }

    public void Dispose() => ended.Cancel();

    async Task ListenAsync(NamedPipeServerStream pipe, Action<string> heard)
    {
        await using var open = pipe;
        while (!ended.IsCancellationRequested)
            try
            {
                await pipe.WaitForConnectionAsync(ended.Token);
                await HearAsync(pipe, heard);
                pipe.Disconnect();
            }
            catch (Exception refused) when (refused is UnauthorizedAccessException or OperationCanceledException)
            {
                // Another user's program has knocked, or the game ends.
            }
    }

    async Task HearAsync(NamedPipeServerStream pipe, Action<string> heard)
    {
        using var late = CancellationTokenSource.CreateLinkedTokenSource(ended.Token);
        late.CancelAfter(patience);
        try
        {
            using var reader = new StreamReader(pipe, leaveOpen: true);
            if (await reader.ReadLineAsync(late.Token) is not { } link) return;

            heard(link);
            await pipe.WriteAsync(new byte[1], late.Token);
        }
        catch (Exception broken) when (broken is IOException or OperationCanceledException)
        {
            // The other program has ended early, or says nothing.
        }
    }

    /// <summary>In the data folder nobody else can take the place, as they could in the folder for temporary files.</summary>
    static string NameOf(string data)
    {
        var folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(data));
        return OperatingSystem.IsWindows()
            ? $"nestaval-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(folder)))[..16]}"
            : Path.Combine(folder, "links");
    }
}
