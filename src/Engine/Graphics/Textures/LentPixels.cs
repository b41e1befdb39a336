namespace Engine;

/// <summary>
/// The pixels of a picture that others are mixed from. Once they have been read, the collector may take them; then they are decoded again
/// when they are next needed.
/// </summary>
sealed class LentPixels(Rgba[] pixels, Func<Rgba[]> decode)
{
    readonly WeakReference read = new(null);
    Rgba[]? unread = pixels;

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
