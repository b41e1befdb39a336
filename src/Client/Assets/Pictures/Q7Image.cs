/*
 * Puts item pictures on an image through a loader and a category lookup that all instances share.
 * The overloads turn an id or a category into an IconType and end in the one that takes the type,
 * which shows the load icon and subscribes to the loader. Until SetLoadIconMethod has run, the
 * loader gives nothing, so that icon stays.
 */
namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;

/// <summary>Shows a sprite, or the picture of an item by its id.</summary>
public class Q7Image : Image
{
    static Sprite? loadIcon;
    static Func<string, ItemCategory> getCategory = static _ => ItemCategory.None;

    SerialDisposable? loading;

    /// <summary>Gives the picture of an item, or of its variant; null where there is none.</summary>
    public static Func<IconType, IconSize, string, string, Observable<Sprite?>> LoadItemThumbnailAsync { get; private set; } =
        static (_, _, _, _) => Observable.Empty<Sprite?>();

    /// <summary>Shown while a picture loads and where none could be loaded.</summary>
    public static void SetLoadIcon(Sprite? sprite) => loadIcon = sprite ?? loadIcon;

    public static void SetLoadIconMethod(
        Func<IconType, IconSize, string, string, Observable<Sprite?>> loader, Func<string, ItemCategory> category)
    {
        LoadItemThumbnailAsync = loader;
        getCategory = category;
    }

    public static IconType IdToType(string id) => CategoryToType(getCategory(id));

    /// <summary>
    /// Three categories share System. Those not listed, such as None, become Unknown, for which
    /// SpriteWaiter has no folder and gives null.
    /// </summary>
    public static IconType CategoryToType(ItemCategory category) => category switch
    {
        ItemCategory.Fashion => IconType.Fashion,
        ItemCategory.Pot => IconType.Pot,
        ItemCategory.PelorinPerfume => IconType.Perfume,
        ItemCategory.PelorinFruit => IconType.Fruit,
        ItemCategory.Badge => IconType.Badge,
        ItemCategory.EventTicket => IconType.EventTicket,
        ItemCategory.CurrencyVozi or ItemCategory.Function or ItemCategory.GachaTicket => IconType.System,
        _ => IconType.Unknown,
    };

    public void SetItemThumbnailAsync(IconSize iconSize, string id, bool setNativeSize, string variant) =>
        SetItemThumbnailAsync(IdToType(id), iconSize, id, setNativeSize, variant);

    public void SetItemThumbnailAsync(ItemCategory category, IconSize iconSize, string id, bool setNativeSize, string variant) =>
        SetItemThumbnailAsync(CategoryToType(category), iconSize, id, setNativeSize, variant);

    public void SetItemThumbnailExAsync(IconSize iconSize, string id, bool setNativeSize) =>
        SetItemThumbnailAsync(iconSize, id, setNativeSize, "ex");

    public void SetItemThumbnailExAsync(ItemCategory category, IconSize iconSize, string id, bool setNativeSize) =>
        SetItemThumbnailAsync(category, iconSize, id, setNativeSize, "ex");

    public void SetItemThumbnailAsync(IconType iconType, IconSize iconSize, string id, bool setNativeSize, string variant)
    {
        // An empty id leaves the present picture and a running load alone.
        if (string.IsNullOrEmpty(id)) return;

        // Ends the older load even if the wanted picture is already there, or its late answer
        // would replace this one.
        loading?.Disposable = null;
        if (SpriteWaiter.IsIconOf(Sprite, iconSize, id))
        {
            Show(Sprite);
            return;
        }

        // The icon goes in before subscribing: a loader that remembers the picture may answer at
        // once, and the icon would then cover it.
        Sprite = loadIcon;
        loading ??= new SerialDisposable().AddTo(this);
        loading.Disposable = LoadItemThumbnailAsync(iconType, iconSize, id, variant).Subscribe(Show);

        void Show(Sprite? sprite)
        {
            Enabled = true;
            // A load that gives null keeps the load icon, and the image isn't resized to it.
            Sprite = sprite ?? loadIcon;
            if (sprite is not null && setNativeSize) NativeSize();
        }
    }

    public void UpdateSprite(Sprite? sprite) => Sprite = sprite;
}
