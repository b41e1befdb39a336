/*
 * Renders the pictures of texts that aren't real-time and shares them between texts of equal Hash.
 * Update queues the ids of changed texts and starts a subscription, through which CreateUpdate
 * works the queue off frame by frame and then stops itself. Finished pictures stay in
 * createdTextures, which owns them, until ClearCache destroys them.
 */
namespace Corvel.UI;

partial class NativeTextService
{
    const int CacheMinimum = 20, CacheMaximum = 40;

    static readonly List<int> updateTextureQueue = [];

    /// <summary>The oldest first.</summary>
    static readonly List<TextureCache> createdTextures = [];

    static IDisposable? createUpdate;
    static bool unloadAsyncFlag;

    public static void StartCreateUpdate() => createUpdate ??= Observable.EveryUpdate().Subscribe(_ => CreateUpdate());

    public static void StopCreateUpdate()
    {
        createUpdate?.Dispose();
        createUpdate = null;
    }

    /// <summary>The text's picture, rendered unless an equal text has one.</summary>
    public static TextureCache? GetOrCreateImage(NativeText text)
    {
        if (text.IsRealTime) return null;

        var size = text.Box.Rect.Size;
        // Renders before the cache is looked at, so CreateUpdate asks TryGetCache first to save
        // the work.
        var image = NativeTextPlatform.CreateViewImage(text.GetTextJson(), size.X, size.Y, text.ImageQuality);
        return AddCache(text.Type, text.Hash, image == null ? null : Texture.Decode(image));
    }

    public static bool TryGetCache(string key, out TextureCache? cache)
    {
        cache = key == "" ? null : createdTextures.Find(known => known.Key == key);
        return cache != null;
    }

    public static TextureCache? AddCache(NativeText.RenderType renderType, string key, Texture? texture)
    {
        if (renderType == NativeText.RenderType.RealTime || texture == null) return null;

        if (TryGetCache(key, out var cache))
        {
            // The texture belongs to the cache from the call on. An equal key keeps its older
            // picture, so callers must go on with the returned one.
            texture.Destroy();
            return cache;
        }
        createdTextures.Add(cache = new(key, texture));
        // The 41st picture sets this off: the 41 - 20 = 21 oldest are looked at, never the new
        // one. Without unload nothing is awaited, so it is done before AddCache returns.
        if (createdTextures.Count > CacheMaximum) ClearCache(CacheMinimum, unload: false).Forget();
        return cache;
    }

    /// <summary>Destroys the oldest pictures that no text shows.</summary>
    public static async Task ClearCache(int minimum, bool unload)
    {
        // Take gives nothing for a count below 1. Shown pictures are spared, so more than the
        // minimum may stay. The set must be complete before RemoveAll changes the list that the
        // query reads.
        var old = createdTextures.Take(createdTextures.Count - minimum)
            .Where(cache => !texts.Values.Any(text => text.EqualTexture(cache))).ToHashSet();
        createdTextures.RemoveAll(old.Contains);
        foreach (var cache in old) cache.Texture.Destroy();
        if (!unload || unloadAsyncFlag) return;

        unloadAsyncFlag = true;
        try
        {
            await Bundle.FreeUnusedAsync();
        }
        finally
        {
            // Reset after a failure too, or no later call would unload again.
            unloadAsyncFlag = false;
        }
    }

    static void QueueImage(int id)
    {
        // Keeps one entry for an id and moves it to the end: 5 queued again in [5, 7] gives [7,
        // 5].
        updateTextureQueue.Remove(id);
        updateTextureQueue.Add(id);
    }

    /// <summary>Gives texts their pictures. At most one a frame is rendered.</summary>
    static void CreateUpdate()
    {
        if (updateTextureQueue.Count == 0) StopCreateUpdate();

        while (updateTextureQueue.Count > 0)
        {
            var id = updateTextureQueue[0];
            updateTextureQueue.RemoveAt(0);
            if (!texts.TryGetValue(id, out var text)) continue;

            if (TryGetCache(text.Hash, out var cache))
            {
                text.UpdateTexture(cache);
                continue;
            }

            cache = GetOrCreateImage(text);
            text.UpdateTexture(cache);
            // A failed rendering is tried again in a later frame, behind the others that wait.
            if (cache == null && text.Hash != "") QueueImage(id);
            return;
        }
    }
}
