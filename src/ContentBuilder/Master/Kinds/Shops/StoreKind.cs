/*
 * Completes each store from its JSON, checks it and makes its goods known elsewhere. Complete
 * refuses a wrong folder name or store type, then derives the ids, currency and stage and copies
 * the store's data to its entrances. Faults relies on the derived currency for its price limit.
 * Publish enters the sold items in the obtain route and adds the store to every item theme of
 * which it sells something, so the themes' item lists must be filled by then.
 */
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>Stores. Product ids, the currency, the stage, the item themes' stores and the obtain route are derived.</summary>
sealed class StoreKind() : ContentKind<StoreEntry>("stores/*/store.json")
{
    const int MostLooks = 2, HighestVoziPrice = 500;

    static readonly StoreType[] Types = [StoreType.BrandStore, StoreType.BrandStoreCart, StoreType.BrandStoreSingle, StoreType.ZoridoStore];

    protected override void Complete(MessageFile<StoreEntry> file, Sources sources)
    {
        var store = file.Message;
        if (!file.Name.EndsWith("store", StringComparison.Ordinal) || !file.Name.All(char.IsAsciiLetterLower))
            throw file.Fault("", "a store's folder is a lower-case word that ends in 'store'");
        if (store.Detail is not { } detail || !Types.Contains(detail.StoreType)) throw file.Fault("store_type", "it is no kind of store");

        detail.StoreId = file.Name;
        detail.CurrencyType = detail.StoreType == StoreType.ZoridoStore ? CurrencyType.Zorido : CurrencyType.Vozi;
        detail.CoordeInfo = new ShopCoordeInfo();
        // A store may do without a room, and its stage then has no pot items.
        if (store.Room != "") detail.CoordeInfo.PotItems.AddRange(sources.Named<PotEquipItemInfo>(store.Room, file).EquipItems);
        foreach (var look in store.Looks) sources.Named<Coordinate>(look, file);
        foreach (var entrance in store.Entrances)
        {
            entrance.Id = file.Name;
            entrance.Type = detail.StoreType;
            // Protobuf string fields refuse null, so a store without a locked page gets an empty
            // invitation id.
            entrance.InvitationId = detail.LockedPageInfo?.InvitationId ?? "";
            if (entrance.Name == "") entrance.Name = detail.Name;
        }
        foreach (var (index, offer) in store.Offers.Index())
        {
            // Ids follow the place in the file: the third offer of "foostore" is "foostore_03". An
            // offer put in between renumbers all that come after it.
            offer.ProductId = $"{file.Name}_{index + 1:00}";
            // A quantity that is left out reads as 0 and becomes 1.
            offer.Qty = Math.Max(1, offer.Qty);
        }
    }

    protected override IEnumerable<ContentException> Faults(MessageFile<StoreEntry> file, Sources sources)
    {
        var store = file.Message;
        var tiers = store.Detail.DiscountInfoList;
        if (store.Entrances.Count == 0 || store.Entrances.Any(entrance => entrance.Thumbnail == ""))
            yield return file.Fault("entrances", "the store needs an entrance, and each a thumbnail");
        if (store.Looks.Count > MostLooks) yield return file.Fault("looks", $"the stage takes {MostLooks} looks at most");
        if (store.Offers.Any(offer => offer.Price < 1)) yield return file.Fault("offers", "an offer has no price");
        // Only Vozi prices have an upper limit, and only the first offer above it is reported.
        if (store.Detail.CurrencyType == CurrencyType.Vozi && store.Offers.FirstOrDefault(offer => offer.Price > HighestVoziPrice) is { } dear)
            yield return file.Fault(dear.ItemId, $"{dear.ItemId} costs {dear.Price} zu");
        // A store without tiers passes both tests. Tiers of 1 for 0, 2 for 10 and 3 for 20 percent
        // pass; with 10 percent for 3 as well they fail, since both numbers must rise at each
        // step.
        if (tiers is [not { Count: 1, Rate: 0 }, ..] || tiers.Zip(tiers.Skip(1)).Any(pair => !Rises(pair.First, pair.Second)))
            yield return file.Fault("discount_info_list", "the tiers begin with 1 for 0 percent, and rise in both");
        // All is true of an empty list, so a two-piece store without any tiers is caught here too.
        if (store.Detail.StoreType == StoreType.BrandStoreSingle && tiers.All(tier => tier.Count != 2))
            yield return file.Fault("store_type", "a two-piece store needs a tier for 2");
        foreach (var id in store.PromotedThemeIds) sources.Named<GachaTheme>($"{id}", file);
    }

    protected override void Publish(IReadOnlyList<StoreEntry> entries, Sources sources)
    {
        foreach (var store in entries)
        {
            var sold = store.Offers.Select(offer => offer.ItemId).ToList();
            var isZorido = store.Detail.StoreType == StoreType.ZoridoStore;
            sources.AddToRoute(isZorido ? "zorido_store" : "store", isZorido ? "zivコレクション" : "ブランドストア", sold);
            // One sold item is enough for a theme to list the store. ThemeKind keeps presents out
            // of ItemIdList, so selling only a theme's present doesn't count.
            foreach (var theme in sources.All<ItemTheme>().Select(file => file.Message).Where(theme => theme.ItemIdList.Any(sold.Contains)))
                theme.StoreList.Add(new StoreInfo { Id = store.Detail.StoreId, StoreType = store.Detail.StoreType });
        }
    }

    /// <summary>
    /// Both comparisons are strict, and a rate below 100 keeps a discount from making the goods
    /// free.
    /// </summary>
    static bool Rises(Varnel.Ostrel.Proto.Store.DiscountInfo from, Varnel.Ostrel.Proto.Store.DiscountInfo to) =>
        from.Count < to.Count && from.Rate < to.Rate && to.Rate < 100;
}
