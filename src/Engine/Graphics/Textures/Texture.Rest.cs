namespace Engine;

/// <summary>
/// Caches keep templates, and with them their pages, long after they were in sight. So when textures take too much memory, those that
/// were painted longest ago are evicted ("rest"): they drop their pixels. Painting one decodes its file again ("wakes" it).
/// </summary>
public partial class Texture
{
    /// <summary>Frames out of sight before eviction. Decoding is felt, so what a list has just scrolled away mostly stays.</summary>
    const int UsualIdle = 600, IdleInNeed = 8;

    static readonly List<WeakReference<Texture>> awake = [];

    /// <summary>Bytes of the textures that are being decoded.</summary>
    static long coming;

    /// <summary>Whether this frame has begun to decode any.</summary>
    static bool wakes;

    /// <summary>Gives the file that it was decoded from, if any: mostly from the disk, or it would take memory all the time.</summary>
    Func<ReadOnlyMemory<byte>>? source;
    WeakReference<Texture>? entry;
    Task<Texture>? waking;
    long used;
    bool rests;

    /// <summary>Bytes of pixels from which on textures are put to rest; at a sixth more it is urgent.</summary>
    internal static long Budget { get; set; } = 192 << 20;

    static long Limit => Budget * 7 / 6;

    internal static long Bytes => GpuTexture.Bytes + PixelLevels.Bytes;

    /// <summary>The bytes of its pixels with their mipmaps.</summary>
    long Size => SizeOf(Width, Height);

    /// <summary>Between two frames.</summary>
    internal static void Trim()
    {
        if (Engine.Gpu.Frames % 600 == 0) awake.RemoveAll(static one => !one.TryGetTarget(out var texture) || texture.Destroyed);
        MakeRoom(bytes: 0, IdleInNeed);
    }

    /// <summary>It will be painted in this frame. All that rest begin to wake at once, each on a worker.</summary>
    internal void Use()
    {
        used = Engine.Gpu.Frames;
        if (source is null || entry is not null) return;

        awake.Add(entry = new(this));
        if (!rests) return;

        wakes = true;
        Interlocked.Add(ref coming, Size);
        waking = DecodeAgainAsync(source);
    }

    /// <summary>Once all that a frame shows is known: the others give way before those that wake have their pixels.</summary>
    internal static void MakeRoomForWaking()
    {
        if (!wakes) return;

        wakes = false;
        MakeRoom(bytes: 0, idleInNeed: 0);
        Engine.Gpu.LetGo();
    }

    static void MakeRoom(long bytes, int idleInNeed)
    {
        while (LongestIdle(Bytes + coming + bytes, idleInNeed) is { } idle) idle.Rest();
    }

    /// <summary>A room's templates bring pages that may never show, such as those of its popups. False if there is no room for more.</summary>
    static bool TryReserve(long bytes)
    {
        if (Loop.IsHere) MakeRoom(bytes, IdleInNeed);
        if (Bytes + coming + bytes > Limit) return false;

        Interlocked.Add(ref coming, bytes);
        return true;
    }

    static Texture? LongestIdle(long needed, int idleInNeed)
    {
        if (needed <= Budget) return null;

        Texture? longest = null;
        var leastIdle = needed > Limit ? idleInNeed : UsualIdle;
        foreach (var one in awake)
            if (one.TryGetTarget(out var texture) && texture is { Destroyed: false, pixels: null }
                && texture.used < (longest?.used ?? Engine.Gpu.Frames - leastIdle)) longest = texture;
        return longest;
    }

    Task<Texture> DecodeAgainAsync(Func<ReadOnlyMemory<byte>> from) => Task.Run(() =>
    {
        var again = DecodeAgain(from, toPaint: true);
        Interlocked.Add(ref coming, -Size);
        return again;
    });

    static long SizeOf(int width, int height) => 4L * width * height * 4 / 3;

    void Rest()
    {
        Wake();
        awake.Remove(entry!);
        entry = null;
        Levels?.Free();
        Levels = null;
        gpu?.Free();
        gpu = null;
        rests = true;
    }

    void Wake()
    {
        if (!rests || Destroyed) return;

        Use();
        Levels = waking!.GetAwaiter().GetResult().Levels;
        waking = null;
        rests = false;
    }
}
