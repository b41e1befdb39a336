namespace Varnel.Ostrel.Server.World;

using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text.RegularExpressions;
using Microsoft.AspNetCore.Http;

/// <summary>The players' pictures, and the one-time addresses to which they are sent.</summary>
public sealed partial class Pictures(string folder)
{
    const int Largest = 8 << 20;

    static readonly byte[] png = [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A], jpeg = [0xFF, 0xD8, 0xFF];

    readonly ConcurrentDictionary<string, Upload> uploads = new();

    /// <summary>A player may have put copies beside the pictures.</summary>
    [GeneratedRegex(@"^[0-9a-f]{32}\.(png|jpg)$")]
    private static partial Regex FileName { get; }

    public string Folder { get; } = Directory.CreateDirectory(folder).FullName;

    /// <summary>A new upload address's last part; it also identifies the upload afterwards.</summary>
    /// <param name="name">With this the picture's file name will begin.</param>
    public string Expect(long player, string name)
    {
        var key = RandomNumberGenerator.GetHexString(32, lowercase: true);
        uploads[key] = new Upload(player, name);
        return key;
    }

    public static string NewName() => RandomNumberGenerator.GetHexString(24, lowercase: true);

    /// <summary>Takes no picture of this name any more, and answers the files that have come until now.</summary>
    public string[] Forget(string name)
    {
        foreach (var (key, upload) in uploads)
        {
            if (upload.Name == name) uploads.TryRemove(key, out _);
        }
        return [.. Directory.EnumerateFiles(Folder, $"{name}*").Where(file => FileName.IsMatch(Path.GetFileName(file)))];
    }

    /// <summary>The file name of a picture that has arrived, once.</summary>
    public string? Take(string key, long player)
    {
        if (!uploads.TryGetValue(key, out var upload) || upload.Player != player || upload.File is not { } name) return null;
        uploads.TryRemove(key, out _);
        return name;
    }

    public async Task Receive(HttpContext context, string key)
    {
        context.Response.StatusCode = uploads.TryGetValue(key, out var upload) && upload.File is null
            ? await Receive(context.Request, key, upload)
            : StatusCodes.Status403Forbidden;
    }

    async Task<int> Receive(HttpRequest request, string key, Upload upload)
    {
        if (request.ContentLength is not { } length) return StatusCodes.Status411LengthRequired;
        if (length > Largest) return StatusCodes.Status413PayloadTooLarge;

        var picture = new byte[length];
        await request.Body.ReadExactlyAsync(picture, request.HttpContext.RequestAborted);
        if (TypeOf(picture) is not { } type) return StatusCodes.Status415UnsupportedMediaType;

        var name = $"{upload.Name}{RandomNumberGenerator.GetHexString(8, lowercase: true)}{type}";
        var path = Path.Combine(Folder, name);
        try
        {
            // On the disk before anything refers to it, or a power cut would leave an album without its photo.
            await using var file = File.Create(path);
            await file.WriteAsync(picture);
            file.Flush(flushToDisk: true);
        }
        catch (IOException)
        {
            File.Delete(path);
            return StatusCodes.Status507InsufficientStorage;
        }
        if (!uploads.ContainsKey(key))
        {
            File.Delete(path);
            return StatusCodes.Status403Forbidden;
        }
        upload.File = name;
        return StatusCodes.Status200OK;
    }

    static string? TypeOf(ReadOnlySpan<byte> picture) =>
        picture.StartsWith(png) ? ".png" : picture.StartsWith(jpeg) ? ".jpg" : null;

    sealed class Upload(long player, string name)
    {
        public long Player => player;
        public string Name => name;

        /// <summary>Set once the picture has arrived; until then a client may try again.</summary>
        public volatile string? File;
    }
}
