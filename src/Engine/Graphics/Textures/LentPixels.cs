namespace Engine;

/// <summary>
/// The pixels of a picture that others are mixed from. Once they have been read, the collector may take them; then they are decoded again
/// when they are next needed.
/// </summary>
sealed class LentPixels(Func<Rgba[]> decode)
{
    readonly WeakReference read = new(null);
    Rgba[]? unread;
    bool prepared;

    /// <summary>Decodes them on a worker before they are first needed; null if that was asked for already.</summary>
    public Task? Prepare()
    {
        if (prepared) return null;

        prepared = true;
        return Task.Run(() =>
        {
            lock (read)
                if (read.Target is null) unread = decode();
        });
    }

    /// <summary>On any thread.</summary>
    public Rgba[] Read()
    {
        lock (read)
        {
            var pixels = unread ?? (Rgba[]?)read.Target ?? decode();
            read.Target = pixels;
            unread = null;
            return pixels;
        }
    }
}
