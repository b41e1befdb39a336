/*
 * Opens a layer and fills it with three lists: the items of each of two avatars and those of the
 * room. The player's own items come from local data, another player's from the server, both in the
 * same reply type, so that one path filters, describes and sorts them. The layer is set up before
 * the items arrive, and may be gone by then.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Lists what a player's avatars wear and what stands in their room.</summary>
public sealed class WearListHandler(IAppHandlers handlers) : AbstractHandler(handlers)
{
    /// <summary>
    /// Hair parts are listed as single items, so their two types are added to those of ALL.
    /// </summary>
    static readonly ItemSortingParameter ByType = new()
    {
        SortType = ItemSortType.ItemType,
        Ascending = true,
        TypeFilter = [.. InventoryDefine.GetItemTypes(SubCategory.ALL), ItemType.FrontHair, ItemType.BackHair],
    };

    /// <summary>
    /// Null is allowed and opens nothing; OpenWearListAsync passes on its loaded profile unchecked.
    /// </summary>
    public void Open(IProfileData? profile)
    {
        if (profile != null) OpenListAsync(profile).Forget(Gone);
    }

    /// <summary>Without the items the list closes, so that it can be opened again.</summary>
    async Task OpenListAsync(IProfileData profile)
    {
        var layer = await OpenAsync<WearListLayer>();
        layer.Setup(profile.Myself, item => Service.ItemDetail.Open(item.IdForWish, allowGotoShop: true), UserModel.Wishlist.ToggleWish);
        // The call only reads, so it can be repeated. The own items need no call and are never
        // null.
        var worn = profile.Myself ? OwnItems() : await Network.TryCallAsync(
            to => new EquipList.EquipListClient(to).ListAsync(new() { Mycode = profile.Mycode }), repeatable: true);
        // The player may have closed the layer during the call, hence Live on both branches.
        if (worn == null) layer.Live()?.Close();
        else layer.Live()?.UpdateList(
        [
            new(profile.Avorin1ThumbUrl, profile.AvorinName1.CurrentValue, GetFilteredList(worn.ItemListPelorin1)),
            new(profile.Avorin2ThumbUrl, profile.AvorinName2.CurrentValue, GetFilteredList(worn.ItemListPelorin2)),
            new(ThumbUrl: null, "ネスタヴァル", GetFilteredList(worn.ItemListPot)),
        ]);
    }

    EquippedItemListReply OwnItems()
    {
        // Needs at least two outfits, the first for Avorin1 and the second for Avorin2. The
        // perfume isn't among the worn ids and is added separately.
        var outfits = UserModel.Fashion.Coordinates;
        return new()
        {
            ItemListPelorin1 = { outfits[0].Wearing.ToIds(), outfits[0].PerfumeId },
            ItemListPelorin2 = { outfits[1].Wearing.ToIds(), outfits[1].PerfumeId },
            ItemListPot = { UserModel.Pot.GetLayouts().Select(placed => placed.ItemId) },
        };
    }

    /// <summary>Leaves out what the item master doesn't know.</summary>
    WearListItemData[] GetFilteredList(IEnumerable<string> itemIds) =>
        [.. Service.Sorting.Execute(itemIds.Select(Master.Item.GetOrDefault).OfType<ClientItemMst>().Select(Describe), ByType)];

    WearListItemData Describe(ClientItemMst master)
    {
        var isHairPart = master.Type is ItemType.FrontHair or ItemType.BackHair;
        // A hair part is wished for as its set: part h1 of set s1 gives s1, and without a known
        // set it stays h1.
        var id = isHairPart ? Master.Item.SetItemGetOrDefault(master.Id)?.Id ?? master.Id : master.Id;
        // Ownership is looked up by the part's own id. If it isn't owned, an empty entry stands in
        // under the id used for wishes.
        var owned = UserModel.OwnItem.GetOrDefault(master.Id) ?? new UserItem { Id = id };
        return new(master, owned, id, UserModel.Wishlist.GetWishedProperty(id), UserModel.Wishlist.IsLocked(id));
    }
}
