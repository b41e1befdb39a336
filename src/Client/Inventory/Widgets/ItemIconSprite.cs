namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>Shows an item's picture in the world, through the sprite on its own box.</summary>
public sealed class ItemIconSprite : Component
{
    const float PixelsPerUnit = 100;

    static Func<IconType, IconSize, string, string, Observable<Sprite?>> loadItemThumbnailAsync =
        (_, _, _, _) => Observable.Empty<Sprite?>();
    static Func<string, ItemCategory> getCategory = _ => ItemCategory.None;

    /// <summary>Shown while a picture loads and where none could be loaded.</summary>
    [FromTemplate] Sprite? defaultIcon;

    IDisposable? loading;

    public WorldSprite Renderer => field ??= Node.Get<WorldSprite>()!;

    public static void SetLoadIconMethod(
        Func<IconType, IconSize, string, string, Observable<Sprite?>> loader, Func<string, ItemCategory> category)
    {
        loadItemThumbnailAsync = loader;
        getCategory = category;
    }

    public static IconType IdToType(string id) => Q7Image.CategoryToType(getCategory(id));

    public void SetItemThumbnailAsync(ItemCategory category, IconSize iconSize, string id, bool setNativeSize) =>
        SetItemThumbnailAsync(Q7Image.CategoryToType(category), iconSize, id, setNativeSize);

    public void SetItemThumbnailAsync(IconSize iconSize, string id, bool setNativeSize) =>
        SetItemThumbnailAsync(IdToType(id), iconSize, id, setNativeSize);

    public void SetItemThumbnailAsync(IconType iconType, IconSize iconSize, string id, bool setNativeSize)
    {
        if (!BeginLoad(iconSize, id)) return;

        loading = loadItemThumbnailAsync(iconType, iconSize, id, "").Subscribe(sprite => OnLoadFinish(sprite, setNativeSize));
    }

    public Task SetItemThumbnailAsyncCanAwait(IconSize iconSize, string id, bool setNativeSize) =>
        SetItemThumbnailAsyncCanAwait(IdToType(id), iconSize, id, setNativeSize);

    /// <summary>Ends when the picture is shown.</summary>
    public async Task SetItemThumbnailAsyncCanAwait(IconType iconType, IconSize iconSize, string id, bool setNativeSize)
    {
        if (!BeginLoad(iconSize, id)) return;

        var sprite = await loadItemThumbnailAsync(iconType, iconSize, id, "ex").FirstOrDefaultAsync(cancellationToken: Gone);
        OnLoadFinish(sprite, setNativeSize);
    }

    protected override void OnDestroy() => loading?.Dispose();

    /// <summary>False when the item is shown already.</summary>
    bool BeginLoad(IconSize iconSize, string id)
    {
        if (SpriteWaiter.IsIconOf(Renderer.Sprite, iconSize, id)) return false;

        loading?.Dispose();
        Renderer.Sprite = defaultIcon;
        return true;
    }

    void OnLoadFinish(Sprite? sprite, bool setNativeSize)
    {
        Enabled = true;
        Renderer.Sprite = sprite ?? defaultIcon;
        if (sprite != null && !setNativeSize) Node.Scale = new(Box.Rect.Size / (sprite.Area.Size / sprite.Density / PixelsPerUnit), 1);
    }
}
