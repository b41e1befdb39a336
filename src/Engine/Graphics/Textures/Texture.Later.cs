namespace Engine;

using SkiaSharp;

public partial class Texture
{
    /// <summary>Every picture file states its size within so many bytes.</summary>
    const int Head = 1 << 18;

    /// <summary>
    /// A texture whose size is known at once and whose pixels are decoded on a worker; it must not be painted before the task ends.
    /// Null if the file is no picture, or too large a one. Where memory is short or no frame is painted, it is decoded once it is in sight.
    /// </summary>
    internal static Texture? Announce(Func<ReadOnlyMemory<byte>> source, out Task arrival, bool toPaint = true)
    {
        arrival = Task.CompletedTask;
        var file = source();
        using var data = SKData.CreateCopy(file.Span[..Math.Min(Head, file.Length)]);
        using var codec = SKCodec.Create(data);
        if (codec is null || codec.Info.Width > Largest || codec.Info.Height > Largest) return null;

        var (width, height) = (codec.Info.Width, codec.Info.Height);
        if (toPaint && !(Device.IsWatched && TryReserve(SizeOf(width, height))))
            return new(width, height, pixels: null) { source = source, rests = true };

        var texture = new Texture(width, height, pixels: []);
        arrival = FillAsync();
        return texture;

        async Task FillAsync()
        {
            if (await Loop.Background(DecodeNow) is not { } decoded)
            {
                Log.Error($"{texture}: the picture is damaged");
                texture.Destroy();
                return;
            }
            if (texture.Destroyed)
            {
                decoded.Destroy();
                return;
            }
            texture.Take(decoded, source);
        }

        Texture? DecodeNow()
        {
            var decoded = Decode(file, toPaint);
            if (toPaint) Interlocked.Add(ref coming, -texture.Size);
            return decoded;
        }
    }

    void Take(Texture decoded, Func<ReadOnlyMemory<byte>> from)
    {
        if (decoded.pixels is { } straight) lent = new(straight, () => DecodeAgain(from, toPaint: false).pixels!);
        else source = from;
        Levels = decoded.Levels;
        pixels = null;
        Use();
    }

    /// <summary>On any thread. If the disk fails, the picture is clear until it is decoded the next time.</summary>
    Texture DecodeAgain(Func<ReadOnlyMemory<byte>> from, bool toPaint)
    {
        try
        {
            if (Decode(from(), toPaint) is { } again) return again;
        }
        catch (IOException failure)
        {
            Log.Error($"{this}: {failure.Message}");
        }
        var clear = new Rgba[Width * Height];
        return new(Width, Height, clear) { Levels = toPaint ? PixelLevels.FromStraight(clear, Width, Height) : null };
    }
}
