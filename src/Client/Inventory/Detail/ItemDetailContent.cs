/*
 * Shows an item's picture, or the icon of a bonus that is no item, and keeps the lock and the wish
 * count up to date while it is on the screen. Setup and SetupMonthBonusIcon both go through
 * ShowMarks and FollowWish, so each replaces what the other has left. The two live values hang on
 * subscriptions that are swapped whenever another item is shown.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>The picture block of an item's detail, with its marks and the wish button.</summary>
public sealed class ItemDetailContent : Component
{
    [FromTemplate] Image stage = null!;

    /// <summary>By rarity, beginning with none.</summary>
    [FromTemplate] Color[] stageColors = [];
    [FromTemplate] Q7Image itemThumb = null!;
    [FromTemplate] Image bonusIcon = null!;
    [FromTemplate] Q7Image rareIcon = null!;

    /// <summary>Each lies in a frame of its own.</summary>
    [FromTemplate] Q7Image[] attributeIcons = [];

    /// <summary>It stands beside the name, so the screen hands it over.</summary>
    [FromTemplate] Q7Image? itemTypeIcon;
    [FromTemplate] Node wishRoot = null!;
    [FromTemplate] Q7Button wishButton = null!;
    [FromTemplate] WishGraphic wishGraphic = null!;
    [FromTemplate] Label wishCountLabel = null!;
    [FromTemplate] Node lockImg = null!;
    [FromTemplate] Node? cannotPresent;
    [FromTemplate] ItemRaritySpriteHolder rarityIcons = null!;
    [FromTemplate] ItemTypeSpriteHolder itemTypeIcons = null!;
    [FromTemplate] ItemAttributeSpriteHolder attributeSprites = null!;
    [FromTemplate] ShopMonthBonusSpriteHolder bonusItemIcons = null!;

    /// <summary>
    /// Each holds one subscription at a time. Setting a new one, or null, disposes of the last, so
    /// the changes of an earlier item no longer reach the icons.
    /// </summary>
    SerialDisposable? lockBinding, wishBinding;

    public Observable<Unit> WishObservable => wishButton.Clicked;

    public void Setup(
        ClientItemMst master, ReadOnlyReactiveProperty<WishType>? wishProperty, int wishCount, ReadOnlyReactiveProperty<bool>? lockProperty)
    {
        // Items of other categories are shown as None, whatever rarity their master has.
        var hasRarity = master.Category is ItemCategory.Fashion or ItemCategory.Pot or ItemCategory.PelorinPerfume;
        ShowMarks(hasRarity ? master.Rarity : ItemRarity.None, master.Attributes, master.Type);
        bonusIcon.Node.Active = false;
        itemThumb.Node.Active = true;
        itemThumb.SetItemThumbnailExAsync(master.Category, IconSize.L, master.Id, setNativeSize: true);
        cannotPresent?.Active = !master.IsPresent;
        // An item without a lock property gets no subscription that could set the icon, so it is
        // put out first.
        HideLock();
        (lockBinding ??= new SerialDisposable().AddTo(this)).Disposable = lockProperty?.Subscribe(isLocked => lockImg.Active = isLocked);
        // Without a wish property, or for a type outside the list, the whole wish block is hidden.
        FollowWish(InventoryDefine.ContainsItemType(master.Type, SubCategory.ALL) ? wishProperty : null, wishCount);
    }

    /// <summary>Shows a bonus that is no item, and so has none of an item's marks.</summary>
    public void SetupMonthBonusIcon(MonthBonusType type)
    {
        ShowMarks(ItemRarity.None, [], ItemType.None);
        itemThumb.Node.Active = false;
        bonusIcon.Node.Active = true;
        bonusIcon.Sprite = bonusItemIcons.Get(type);
        cannotPresent?.Active = false;
        FollowWish(null, 0);
    }

    public void SetLockIconActive(bool active)
    {
        // Showing the icon leaves the subscription as it is. Hiding it also ends the subscription,
        // or the next change of the lock would bring the icon back.
        if (active) lockImg.Active = true;
        else HideLock();
    }

    /// <summary>Fades the plain wish until the next item is shown.</summary>
    public void SetWishImage() => wishGraphic.ChangeWishImage();

    void HideLock()
    {
        lockBinding?.Disposable = null;
        lockImg.Active = false;
    }

    void ShowMarks(ItemRarity rarity, IReadOnlyList<ItemAttribute> attributes, ItemType type)
    {
        // A value the enum doesn't name takes the first colour; a named one needs an entry at its
        // own index.
        stage.Color = stageColors[Enum.IsDefined(rarity) ? (int)rarity : 0];
        rarityIcons.Show(rareIcon, rarity);
        attributeSprites.Show(attributeIcons, attributes);
        // Runs after the icons are set, so that each frame, the icon's parent, takes over its
        // icon's state.
        foreach (var icon in attributeIcons) icon.Node.Parent!.Active = icon.Node.Active;
        if (itemTypeIcon is not null) itemTypeIcons.Show(itemTypeIcon, type);
    }

    void FollowWish(ReadOnlyReactiveProperty<WishType>? wish, int wishCount)
    {
        wishBinding?.Disposable = null;
        wishGraphic.ResetWishImage();
        wishRoot.Active = wish != null;
        if (wish == null) return;

        // The given count includes the player, whose share is taken out once and added back for
        // each new state. With 10 wishes and the player's among them, 9 remain: the label shows 9
        // without the wish and 10 with it. The lower bound keeps a count of 0 from turning into
        // -1.
        var wishCountExceptMe = Math.Max(0, wishCount - MyShare(wish.CurrentValue));
        (wishBinding ??= new SerialDisposable().AddTo(this)).Disposable = wish.Subscribe(state =>
        {
            wishCountLabel.Text = $"{wishCountExceptMe + MyShare(state)}";
            wishGraphic.Set(state);
        });

        static int MyShare(WishType state) => state == WishType.None ? 0 : 1;
    }
}
