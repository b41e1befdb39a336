/*
 * Completes each bag shop from its short JSON, checks it and enters it in the shared data.
 * Complete throws on a broken structure, then writes ids, stage, prizes and item list into the
 * message itself. Faults and Publish read those derived fields, so they rely on Complete having
 * run. ThemeOf settles which item theme a bag draws from, and Prizes splits the shop's odds over
 * that theme's items. Publish writes outside the shop: into the item themes' store lists and the
 * obtain route.
 */
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>Shops of lucky bags. Stage, lineup, each item's chance, the item themes' store and the obtain route are derived.</summary>
sealed class BagKind() : ContentKind<BagShop>("bags/*/bag.json")
{
    const int MostLooks = 4, HighestPrice = 1000;

    protected override void Complete(MessageFile<BagShop> file, Sources sources)
    {
        var shop = file.Message;
        if (!file.Name.EndsWith("bag", StringComparison.Ordinal) || !file.Name.All(char.IsAsciiLetterLower))
            throw file.Fault("", "a bag shop's folder is a lower-case word that ends in \"bag\"");
        if (shop.Detail is not { StoreType: StoreType.LuckyBag or StoreType.LuckyBagQuenlow or StoreType.LuckyBagChoice } detail)
            throw file.Fault("detail", "the shop's store_type is no kind of bag");
        // Prizes, Faults and the item list all use bag.Product without a null check, so a bag
        // without one must be refused here.
        if (shop.Bags.Count == 0 || shop.Bags.Any(bag => bag.Product is null)) throw file.Fault("bags", "the shop lacks a product");

        shop.Id = file.Name;
        detail.PotItems.AddRange(sources.Named<PotEquipItemInfo>(shop.Room, file).EquipItems);
        foreach (var look in shop.Looks) sources.Named<Coordinate>(look, file);
        foreach (var (index, bag) in shop.Bags.Index())
        {
            // Ids count from 1 in file order: the second bag of "foobag" becomes "foobag_2".
            // Moving a bag within the file therefore changes its id.
            bag.Product.LuckyBagId = $"{shop.Id}_{index + 1}";
            bag.Prizes.AddRange(Prizes(shop, bag, sources.Named<ItemTheme>(ThemeOf(shop, bag), file), sources));
        }
        // The rarest prizes of all bags lead, and the guaranteed items follow. DistinctBy keeps an
        // item's first place, so a guaranteed item that is also a prize stays among the prizes.
        var prizes = shop.Bags.SelectMany(bag => bag.Prizes).OrderByDescending(prize => prize.Rarity);
        detail.ItemList.AddRange(
            prizes.SelectMany(prize => prize.Reward.ItemList).Concat(shop.Bags.SelectMany(bag => bag.Product.MustGetItemList))
                .DistinctBy(item => item.ItemId));
    }

    protected override IEnumerable<ContentException> Faults(MessageFile<BagShop> file, Sources sources)
    {
        var shop = file.Message;
        if (shop.Thumbnail == "") yield return file.Fault("thumbnail", "the shop has no thumbnail");
        if (shop.Looks.Count is 0 or > MostLooks) yield return file.Fault("looks", $"the stage takes 1 to {MostLooks} looks");
        foreach (var bag in shop.Bags)
        {
            var name = bag.Product.LuckyBagName;
            // Shares such as 10 / 3.0 don't add up exactly, hence the rounding. Odds for a rarity
            // of which the bag has no item reach no prize, so the sum then falls short of 100.
            var sum = Math.Round(bag.Prizes.Sum(prize => prize.Percent), 6);
            if (sum != 100) yield return file.Fault("odds", $"the odds of {name} add up to {sum}, not 100");
            if (bag.Product.Price > HighestPrice) yield return file.Fault(name, $"{name} costs {bag.Product.Price} zu");
            // ItemNum includes the guaranteed pieces: with 3 of them a bag must hold at least 4.
            if (bag.Product.ItemNum <= bag.Product.MustGetItemList.Sum(item => item.Qty))
                yield return file.Fault(name, "the bag leaves nothing to luck");
            if (shop.Detail.StoreType != StoreType.LuckyBagChoice && (bag.Theme != "" || bag.Category != ItemCategory.None))
                yield return file.Fault(name, "only a choice shop shows the odds of each bag, so the bags of this one must share theirs");
        }
    }

    protected override void Publish(IReadOnlyList<BagShop> entries, Sources sources)
    {
        foreach (var file in Read(sources))
        {
            var shop = file.Message;
            // Several bags may share a theme; Distinct keeps the shop from being added to it once
            // per bag.
            foreach (var theme in shop.Bags.Select(bag => ThemeOf(shop, bag)).Distinct())
                sources.Named<ItemTheme>(theme, file).StoreList.Add(new StoreInfo { Id = shop.Id, StoreType = shop.Detail.StoreType });
            sources.AddToRoute("lucky_bag", "福袋", shop.Detail.ItemList.Select(item => item.ItemId));
        }
    }

    static string ThemeOf(BagShop shop, Bag bag) => bag.Theme == "" ? shop.Theme : bag.Theme;

    /// <summary>The rarest first. A rarity without odds stays out.</summary>
    static IEnumerable<Prize> Prizes(BagShop shop, Bag bag, ItemTheme theme, Sources sources) =>
        from id in theme.ItemIdList
        let item = sources.Items.Find(id)!
        where bag.Category == ItemCategory.None || item.Category == bag.Category
        group item by item.Rarity into alike
        let odds = shop.Odds.GetValueOrDefault(alike.Key.WireName())
        where odds > 0
        orderby alike.Key descending
        from item in alike
        select new Prize
        {
            // Percent is an even share of the rarity's odds: 30 over 4 items gives 7.5 each. The
            // category filter runs before the grouping, so only items that this bag can give are
            // counted.
            Reward = new GachaReward { ItemList = { new Reward { ItemId = item.Id, Qty = 1 } } },
            Rarity = alike.Key,
            Percent = odds / (double)alike.Count(),
        };
}
