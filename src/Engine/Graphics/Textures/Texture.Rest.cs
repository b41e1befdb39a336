namespace Engine;

/// <summary>
/// Caches keep templates, and with them their pages, long after they were in sight. So when textures take too much memory, those that
/// were painted longest ago are evicted ("rest"): they drop their pixels. Painting one decodes its file again ("wakes" it).
/// </summary>
public partial class Texture
{
    /// <summary>Frames out of sight before eviction. Decoding is felt, so what a list has just scrolled away mostly stays.</summary>
    const int UsualIdle = 600, IdleInNeed = 8, IdleInDireNeed = 1;

    static readonly List<WeakReference<Texture>> awake = [];

    /// <summary>Bytes of the textures that this frame has begun to decode.</summary>
    static long coming;

    /// <summary>Gives the file that it was decoded from, if any: mostly from the disk, or it would take memory all the time.</summary>
    Func<ReadOnlyMemory<byte>>? source;
    WeakReference<Texture>? entry;
    Task<Texture>? waking;
    long used;
    bool rests;

    /// <summary>Bytes of pixels from which on textures are put to rest; at a sixth more it is urgent, at a third more dire.</summary>
    internal static long Budget { get; set; } = 192 << 20;

    internal static long Bytes => GpuTexture.Bytes + PixelLevels.Bytes;

    /// <summary>The bytes of its pixels with their mipmaps.</summary>
    long Size => 4L * Width * Height * 4 / 3;

    /// <summary>Between two frames.</summary>
    internal static void Trim()
    {
        if (Engine.Gpu.Frames % 600 == 0) awake.RemoveAll(static one => !one.TryGetTarget(out var texture) || texture.Destroyed);
        coming = 0;
        MakeRoom(bytes: 0);
    }

    /// <summary>It will be painted in this frame. All that rest begin to wake at once, each on a worker.</summary>
    internal void Use()
    {
        used = Engine.Gpu.Frames;
        if (source is null || entry is not null) return;

        awake.Add(entry = new(this));
        if (!rests) return;

        coming += Size;
        waking = DecodeAgainAsync(source);
    }

    /// <summary>Once all that a frame shows is known: the others give way before those that wake have their pixels.</summary>
    internal static void MakeRoomForWaking()
    {
        if (coming == 0) return;

        MakeRoom(bytes: 0);
        Engine.Gpu.LetGo();
    }

    /// <summary>A whole room is decoded between two frames, so the one before it has to give way first.</summary>
    static void MakeRoom(long bytes)
    {
        coming += bytes;
        while (Bytes + coming > Budget && LongestIdle(Bytes + coming) is { } idle) idle.Rest();
    }

    static Texture? LongestIdle(long needed)
    {
        Texture? longest = null;
        var leastIdle = needed > Budget * 4 / 3 ? IdleInDireNeed : needed > Budget * 7 / 6 ? IdleInNeed : UsualIdle;
        foreach (var one in awake)
            if (one.TryGetTarget(out var texture) && texture is { Destroyed: false, pixels: null }
                && texture.used < (longest?.used ?? Engine.Gpu.Frames - leastIdle)) longest = texture;
        return longest;
    }

    Task<Texture> DecodeAgainAsync(Func<ReadOnlyMemory<byte>> from) => Task.Run(() => DecodeAgain(from, toPaint: true));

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
