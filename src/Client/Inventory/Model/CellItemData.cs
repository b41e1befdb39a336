namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>One cell of an inventory list at the moment it was built. Only its three reactive values follow later changes.</summary>
public sealed record CellItemData
{
    public Mode Mode { get; init; } = Mode.NORMAL;
    public ClientItemMst Master { get; init; } = new();

    /// <summary>For a wish or another player's item, a record made for the cell. Its stock is always the signed-in player's.</summary>
    public UserItem UserItem { get; init; } = new();

    /// <summary>The copies that are worn or placed.</summary>
    public int EquipedCount { get; init; }
    public bool RecycleSelect { get; init; }
    public ReadOnlyReactiveProperty<WishType>? Wished { get; init; }
    public ReadOnlyReactiveProperty<bool>? Locked { get; init; }
    public Property<bool>? Selected { get; init; }

    /// <summary>The marks that the tab asks for. <see cref="Options"/> are those that this item gets.</summary>
    public ItemShow ShowFlag { get; init; }
    public string IdForWish { get; init; } = "";

    /// <summary>A wish has come true since the last visit of the wish tab.</summary>
    public bool IsBadge { get; init; }
    public PeloraNoteExchangeItemType? PeloraNoteExchangeItemType { get; init; }

    public string Id => Master.Id;

    public ItemShow Options
    {
        get
        {
            var recycles = Mode == Mode.RECYCLE && RecycleSelect;
            var options = ShowFlag | ItemShow.Background;
            if (recycles) options |= ItemShow.DeleteButton;
            if (recycles || Selected is { Value: true }) options |= ItemShow.SelectA | ExchangeFrame;

            options &= Master.IsPresent ? ~ItemShow.CannotPresent : ~(ItemShow.DoubleIcon | ItemShow.ItemLockButton);
            if (UserItem.Stock < 1) options &= ~ItemShow.HavingIcon;
            if (UserItem.Stock < 2) options &= ~ItemShow.DoubleIcon;
            if (Locked is not { CurrentValue: true }) options &= ~ItemShow.ItemLockIcon;
            return options;
        }
    }

    ItemShow ExchangeFrame => PeloraNoteExchangeItemType switch
    {
        Proto.PeloraNoteExchangeItemType.Give => ItemShow.SelectExchangeGive,
        Proto.PeloraNoteExchangeItemType.Wish => ItemShow.SelectExchangeWish,
        _ => ItemShow.None,
    };
}
