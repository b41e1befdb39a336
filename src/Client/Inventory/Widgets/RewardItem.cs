/*
 * Shows a reward's picture, marks and amount. The Setup overloads fill in the picture and empty
 * the label, so SetAmount or SetText comes after them. The fullest overload also decides how
 * amounts are written, while the shorter ones keep the present format.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A reward's picture with its marks and amount.</summary>
public sealed class RewardItem : Component
{
    [FromTemplate] Q7Image? iconImage;
    [FromTemplate] Q7Image rarityIcon = null!;
    [FromTemplate] ItemRaritySpriteHolder rarityIconSprite = null!;
    [FromTemplate] Q7Image[] attributeIcons = [];
    [FromTemplate] ItemAttributeSpriteHolder attributeIconSprite = null!;
    [FromTemplate] Label? label;

    /// <summary>Larger amounts end in a plus. 0 is no limit.</summary>
    [FromTemplate] int maxAmount;
    [FromTemplate] Q7Button? button;
    [FromTemplate] bool useComma;
    [FromTemplate] bool useCross = true;

    public void Setup(ClientItemMst? master, IconSize iconSize)
    {
        // A null master changes nothing, so the earlier reward stays on show.
        if (master != null) Setup(master.Id, master.Rarity, master.Attributes, master.Category, master.Type, iconSize);
    }

    public void Setup(
        string id, ItemRarity rarity, IReadOnlyList<ItemAttribute> attributes, ItemCategory category, ItemType itemType, IconSize iconSize)
    {
        Setup(id, iconSize);
        ShowMarks(rarity, attributes);
        // Overrides the template's setting from here on, so amounts have no commas after this
        // overload.
        useComma = false;
        // Function items get a cross only if they are tickets. Others get it unless their category
        // is None, Badge or a number that the enum doesn't define.
        useCross = category == ItemCategory.Function
            ? itemType.IsFunctionTicket()
            : category is not (ItemCategory.None or ItemCategory.Badge) && Enum.IsDefined(category);
    }

    public void Setup(Sprite? sprite, ItemRarity rarity, IReadOnlyList<ItemAttribute> attributes)
    {
        iconImage?.Sprite = sprite;
        ShowMarks(rarity, attributes);
        SetText("");
    }

    /// <summary>
    /// Leaves rarity and attributes as they were; SetRarity changes the rarity mark on its own.
    /// </summary>
    public void Setup(string itemId, IconSize iconSize)
    {
        iconImage?.SetItemThumbnailAsync(iconSize, itemId, setNativeSize: false, variant: "");
        SetText("");
    }

    public void SetText(string text) => label?.Text = text;

    /// <summary>
    /// The plus marks an amount over the limit but doesn't cap it: with a limit of 999, a cross and
    /// commas, 1200 becomes "x1,200+", while 999 becomes "x999".
    /// </summary>
    public void SetAmount(int amount)
    {
        var number = useComma ? amount.ToGrouped() : $"{amount}";
        SetText((useCross ? "x" : "") + number + (maxAmount > 0 && amount > maxAmount ? "+" : ""));
    }

    public void SetRarity(ItemRarity rarity) => rarityIconSprite.Show(rarityIcon, rarity);

    /// <summary>Each call adds one more listener.</summary>
    public void SetButtonAction(Action? onClick) => button?.Clicked.Subscribe(_ => onClick?.Invoke()).AddTo(this);

    void ShowMarks(ItemRarity rarity, IReadOnlyList<ItemAttribute> attributes)
    {
        SetRarity(rarity);
        attributeIconSprite.Show(attributeIcons, attributes);
    }
}
