namespace Engine;

/// <summary>
/// A texture that comes from a file rests until it is in sight: it has no pixels. Painting it wakes it, which decodes the file. Caches keep
/// templates, and with them their textures, long after they were in sight; so when these take too much memory, those that were painted
/// longest ago are put to rest again.
/// </summary>
public partial class Texture
{
    /// <summary>Frames out of sight before a texture may rest. Decoding is felt, so what a list has just scrolled away mostly stays.</summary>
    const int UsualIdle = 600, IdleInNeed = 8;

    /// <summary>Bytes whose upload is hardly felt in a frame.</summary>
    const int UploadedAtOnce = 12 << 20;

    /// <summary>Those that can rest and don't, in the order in which they woke.</summary>
    static readonly List<WeakReference<Texture>> awake = [];

    /// <summary>Bytes of those that wait for a worker to decode them.</summary>
    static long coming;

    FileReader? source;
    WeakReference<Texture>? entry;
    Task<PixelLevels>? waking;

    /// <summary>The last frame that contained it, and the last in which it was visible or new.</summary>
    long used, shown;

    /// <summary>Bytes of pixels from which on textures are put to rest; at a sixth more it is urgent.</summary>
    internal static long Budget { get; set; } = 192 << 20;

    static long Limit => Budget * 7 / 6;

    internal static long Bytes => GpuTexture.Bytes + PixelLevels.Bytes;

    /// <summary>The bytes of its pixels with their mipmaps.</summary>
    long Size => 4L * Width * Height * 4 / 3;

    internal bool Uploaded => gpu is not null;

    bool Rests => source is not null && gpu is null && Levels is null && pixels is null;

    /// <summary>
    /// A page has covered it for a while. A room stays in the scene behind any number of pages, and would keep its memory beside theirs.
    /// </summary>
    bool IsBuried => used >= Engine.Gpu.Frames - 1 && shown < Engine.Gpu.Frames - UsualIdle;

    /// <summary>Once all that a frame shows is known, and before it is painted: what begins to wake will soon need the room.</summary>
    internal static void Trim()
    {
        if (Engine.Gpu.Frames % 600 == 0) awake.RemoveAll(static one => !one.TryGetTarget(out var texture) || texture.Destroyed);
        MakeRoom();
        Engine.Gpu.LetGo();
    }

    /// <summary>
    /// Decodes it before it is in sight. Null if that isn't needed, if nobody looks, or if there is no room: a room's templates bring pages
    /// that may never show, such as those of its popups.
    /// </summary>
    internal Task? Prepare()
    {
        if (!Device.IsWatched) return null;
        if (lent is not null) return lent.Prepare() is { } work ? Loop.Outside(work) : null;
        if (!Rests || waking is not null) return null;

        if (MakeRoom(Size) > Limit) return null;

        Show();
        return Loop.Outside(waking!);
    }

    /// <summary>Ends when all that was in sight in the last frame, or hidden behind something, is decoded.</summary>
    internal static Task AwaitWaking()
    {
        var all = new List<Task>();
        foreach (var one in awake)
            if (one.TryGetTarget(out var texture) && texture.waking is { } work) all.Add(work);
        return Loop.Outside(Task.WhenAll(all));
    }

    /// <summary>Uploads a few of those that were in sight in the last frame; false once none is left.</summary>
    internal static bool UploadSome()
    {
        long bytes = 0;
        foreach (var one in awake)
        {
            if (!one.TryGetTarget(out var texture) || texture.Destroyed || texture.Uploaded || texture.used < Engine.Gpu.Frames) continue;

            _ = texture.Gpu;
            bytes += texture.Size;
            if (bytes > UploadedAtOnce) return true;
        }
        return false;
    }

    /// <summary>
    /// It is in this frame's picture, though something may hide it. All that rest begin to wake at once, each on a worker.
    /// </summary>
    internal void Use()
    {
        if (used < Engine.Gpu.Frames - 1) shown = Engine.Gpu.Frames;
        used = Engine.Gpu.Frames;
        if (waking is { IsCompleted: true }) TakeDecoded();
        if (source is null || entry is not null || IsBuried) return;

        awake.Add(entry = new(this));
        if (Rests) waking = WakeAsync(source);
    }

    /// <summary>It will be painted in this frame.</summary>
    internal void Show()
    {
        shown = Engine.Gpu.Frames;
        Use();
    }

    /// <summary>Puts to rest what has been out of sight for longest. Returns the bytes that all others need, and so many more.</summary>
    static long MakeRoom(long more = 0)
    {
        while (true)
        {
            var needed = Bytes + Interlocked.Read(ref coming) + more;
            if (LongestIdle(needed) is not { } idle) return needed;

            idle.Rest();
        }
    }

    static Texture? LongestIdle(long needed)
    {
        if (needed <= Budget) return null;

        Texture? longest = null;
        var isUrgent = needed > Limit;
        var last = Engine.Gpu.Frames - 1 - (isUrgent ? IdleInNeed : UsualIdle);
        foreach (var one in awake)
        {
            if (!one.TryGetTarget(out var texture) || texture.Destroyed) continue;

            var seen = isUrgent && texture.IsBuried ? texture.shown : texture.used;
            if (seen > last) continue;
            if (texture is not { pixels: null, waking: null or { IsCompleted: true } }) continue;

            // A cover hides all at once. What woke first is rather shared by many screens, so the others go before it.
            last = seen;
            longest = texture;
        }
        return longest;
    }

    Task<PixelLevels> WakeAsync(FileReader file)
    {
        Interlocked.Add(ref coming, Size);
        return Task.Run(() =>
        {
            Interlocked.Add(ref coming, -Size);  // from now on they count as pixels
            return DecodeFrom(file, PixelLevels.Decode) ?? PixelLevels.Clear(Width, Height, out _).Shrink();
        });
    }

    void Wake()
    {
        if (!Rests) return;

        Show();
        if (waking is not null) TakeDecoded();
    }

    void TakeDecoded()
    {
        Levels = waking!.GetAwaiter().GetResult();
        waking = null;
    }

    void Rest()
    {
        if (waking is not null) TakeDecoded();
        awake.Remove(entry!);
        entry = null;
        Levels?.Free();
        Levels = null;
        gpu?.Free();
        gpu = null;
    }
}
