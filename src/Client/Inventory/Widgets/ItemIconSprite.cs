/*
 * Loads an item's picture into a world sprite and stretches it to the box. Callers either start a
 * load and go on, or await it; both ways begin in BeginLoad, which puts up the default icon, and
 * end in OnLoadFinish.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>Shows an item's picture in the world, through the sprite on its own box.</summary>
public sealed class ItemIconSprite : Component
{
    const float PixelsPerUnit = 100;

    /// <summary>Shown while a picture loads and where none could be loaded.</summary>
    [FromTemplate] Sprite? defaultIcon;

    /// <summary>
    /// The subscription of the load that isn't awaited. A new load of either kind ends it first.
    /// </summary>
    SerialDisposable? loading;

    public WorldSprite Renderer => field ??= Node.Get<WorldSprite>()!;

    public void SetItemThumbnailAsync(ItemCategory category, IconSize iconSize, string id, bool setNativeSize) =>
        SetItemThumbnailAsync(Q7Image.CategoryToType(category), iconSize, id, setNativeSize);

    /// <summary>
    /// Lets the id decide the icon type where no category is known.
    /// </summary>
    public void SetItemThumbnailAsync(IconSize iconSize, string id, bool setNativeSize) =>
        SetItemThumbnailAsync(Q7Image.IdToType(id), iconSize, id, setNativeSize);

    public void SetItemThumbnailAsync(IconType iconType, IconSize iconSize, string id, bool setNativeSize)
    {
        if (!BeginLoad(iconSize, id)) return;

        loading ??= new SerialDisposable().AddTo(this);
        loading.Disposable =
            Q7Image.LoadItemThumbnailAsync(iconType, iconSize, id, "").Subscribe(sprite => OnLoadFinish(sprite, setNativeSize));
    }

    public Task SetItemThumbnailAsyncCanAwait(IconSize iconSize, string id, bool setNativeSize) =>
        SetItemThumbnailAsyncCanAwait(Q7Image.IdToType(id), iconSize, id, setNativeSize);

    /// <summary>Ends when the picture is shown.</summary>
    public async Task SetItemThumbnailAsyncCanAwait(IconType iconType, IconSize iconSize, string id, bool setNativeSize)
    {
        if (!BeginLoad(iconSize, id)) return;

        // Takes the first picture only. A load that ends without one gives null, so the default
        // icon stays; cancelling through Gone ends the wait with an exception, and nothing more is
        // shown.
        var sprite = await Q7Image.LoadItemThumbnailAsync(iconType, iconSize, id, "ex").FirstOrDefaultAsync(cancellationToken: Gone);
        OnLoadFinish(sprite, setNativeSize);
    }

    /// <summary>False when the item is shown already.</summary>
    bool BeginLoad(IconSize iconSize, string id)
    {
        if (SpriteWaiter.IsIconOf(Renderer.Sprite, iconSize, id)) return false;

        // Dropped before the default icon goes up, so that a late picture of the previous item
        // can't replace the new one.
        loading?.Disposable = null;
        Renderer.Sprite = defaultIcon;
        return true;
    }

    void OnLoadFinish(Sprite? sprite, bool setNativeSize)
    {
        Enabled = true;
        Renderer.Sprite = sprite ?? defaultIcon;
        // Width and height are scaled separately to fill the box. A sprite 200 wide with density 2
        // measures 200 / 2 / 100 = 1 unit, so a box 3 wide gives a scale of 3. Native size and a
        // failed load leave the scale as it was.
        if (sprite != null && !setNativeSize) Node.Scale = new(Box.Rect.Size / (sprite.Area.Size / sprite.Density / PixelsPerUnit), 1);
    }
}
