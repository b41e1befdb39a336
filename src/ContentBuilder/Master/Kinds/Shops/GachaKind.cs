/*
 * Completes each gacha theme from its JSON, checks it and enters it in the shared data. Complete
 * sets the id, stage and prices, has Lineup pick the rewards of a gacha that lists none, and has
 * Prizes turn rewards into chances. What the stage's models wear is gathered first, because Share
 * divides the fashion items between the gachas A and B by it. Faults then tests the derived prices
 * and chances, and Publish adds the theme to its item theme's stores and to the obtain route.
 */
using System.Globalization;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>Gacha themes. Stage, lineups, each prize's chance, the item theme's store and the obtain route are derived.</summary>
sealed class GachaKind() : ContentKind<GachaTheme>("gachas/*/gacha.json")
{
    /// <summary>
    /// Themes with ids from 1 to 99 are completed and checked like the others, but Publish leaves
    /// them out. The highest price holds for a single draw, with a limit of its own for tickets.
    /// </summary>
    const int FirstId = 1, FirstShopId = 100, LastId = 999, MostLooks = 4, MultiDraws = 7, HighestPrice = 200, HighestTickets = 1;

    protected override void Complete(MessageFile<GachaTheme> file, Sources sources)
    {
        var theme = file.Message;
        if (!int.TryParse(file.Name, out var id) || id is < FirstId or > LastId)
            throw file.Fault("", $"a gacha theme's folder is a number from {FirstId} to {LastId}");
        if (theme.Detail is not { DetailInfoList.Count: > 0 } detail) throw file.Fault("detail", "the theme has no gacha");

        var items = sources.Named<ItemTheme>(theme.Theme, file);
        theme.Id = id;
        if (detail.Name == "") detail.Name = items.Name;
        detail.CoordeInfo = new ShopCoordeInfo { PotItems = { sources.Named<PotEquipItemInfo>(theme.Room, file).EquipItems } };
        // The server completes them to outfits. Before the gacha A stand the first and the third, before B the second and the fourth.
        HashSet<string>[] worn = [[], []];
        foreach (var (index, look) in theme.Looks.Index())
        {
            // ReplaceTexts serves only to visit the item ids: the callback notes each one and
            // hands it back unchanged. A look without Wearing adds nothing.
            sources.Named<Coordinate>(look, file).Wearing?.ReplaceTexts((_, itemId) =>
            {
                worn[index % worn.Length].Add(itemId);
                return itemId;
            });
        }
        foreach (var (index, gacha) in detail.DetailInfoList.Index())
        {
            // The last digit is the gacha's position, which leaves room for ten: theme 123 has the
            // gachas 1230, 1231 and so on.
            gacha.GachaId = id * 10 + index;
            // Zero counts as unset. An OriginPrice of 30 with a DiscountRate of 10 gives 30 * 90 /
            // 100 = 27, and the multi draw then costs 27 * 7 = 189. The single price must be
            // settled first, as the other builds on it.
            if (gacha.Price == 0) gacha.Price = gacha.OriginPrice * (100 - gacha.DiscountRate) / 100;
            if (gacha.PriceMulti == 0) gacha.PriceMulti = gacha.Price * MultiDraws;
            if (gacha.TurnTypes.Count == 0) gacha.TurnTypes.AddRange([TurnType.Single, TurnType.Multi]);
            // A lineup written in the file wins over the derived one. Prizes must come after this,
            // since it reads both the GachaId and the ItemList.
            if (gacha.ItemList.Count == 0) gacha.ItemList.AddRange(Lineup(gacha.Type, items, worn, sources));
            theme.Prizes.AddRange(Prizes(theme, gacha, sources));
        }
    }

    protected override IEnumerable<ContentException> Faults(MessageFile<GachaTheme> file, Sources sources)
    {
        var theme = file.Message;
        var gachas = theme.Detail.DetailInfoList;
        if (theme.Thumbnail == "") yield return file.Fault("thumbnail", "the theme has no thumbnail");
        if (theme.Looks.Count is 0 or > MostLooks) yield return file.Fault("looks", $"the stage takes 1 to {MostLooks} looks");
        if (gachas.DistinctBy(gacha => gacha.Type).Count() < gachas.Count) yield return file.Fault("type", "two gachas have one type");
        // ThemeKind takes the ids in PresentIdList out of ItemIdList, from which Lineup draws. A
        // present missing from that list may thus turn up as a prize as well.
        var theirs = sources.Named<ItemTheme>(theme.Theme, file).PresentIdList;
        foreach (var present in theme.Detail.PresentInfoList.Where(present => !theirs.Contains(present.ItemId)))
            yield return file.Fault(present.ItemId, $"{present.ItemId} isn't in the theme's present_id_list, so the gacha also draws it");
        foreach (var gacha in gachas)
        {
            // The theme keeps the prizes of all its gachas in one list; only the GachaId tells
            // them apart.
            var prizes = theme.Prizes.Where(prize => prize.GachaId == gacha.GachaId).ToList();
            var sum = Math.Round(prizes.Sum(prize => prize.Percent), 6);
            if (sum != 100) yield return file.Fault("odds", $"the odds of {gacha.Type.WireName()} add up to {sum}, not 100");
            // A rarity without raised odds keeps its usual ones, so raising one means lowering
            // another: with odds of 5, 25 and 70, raising only the 5 to 10 gives 105 and a fault.
            if (Math.Round(prizes.Sum(prize => prize.RaisedPercent), 6) != 100 && theme.RaisedOdds.Count > 0)
                yield return file.Fault("raised_odds", $"the raised odds of {gacha.Type.WireName()} don't add up to 100");
            if (gacha.Price > (theme.Detail.CurrencyType == "ticket" ? HighestTickets : HighestPrice))
                yield return file.Fault("origin_price", $"a draw of {gacha.Type.WireName()} costs {gacha.Price}");
            // A rarity missing from the odds gets 0 percent here, whereas a bag drops it. The sum
            // can still be 100, so it needs this check of its own.
            if (prizes.Exists(prize => prize.Percent <= 0)) yield return file.Fault("odds", "a rarity of the lineup has no chance");
            if (gacha.Type == GachaType.FashionPair && gacha.ItemList.Any(reward => reward.ItemList.Count < 2))
                yield return file.Fault("FASHION_PAIR", "each prize of a pair gacha has two items");
        }
    }

    protected override void Publish(IReadOnlyList<GachaTheme> entries, Sources sources)
    {
        foreach (var file in Read(sources).Where(file => file.Message.Id >= FirstShopId))
        {
            var theme = file.Message;
            var store = new StoreInfo { Id = theme.Id.ToString(CultureInfo.InvariantCulture), StoreType = StoreType.Gacha };
            sources.Named<ItemTheme>(theme.Theme, file).StoreList.Add(store);
            sources.AddToRoute("gacha", "ガチャ", [
                .. theme.Prizes.SelectMany(prize => prize.Reward.ItemList, (_, item) => item.ItemId),
                .. theme.Detail.PresentInfoList.Select(present => present.ItemId),
            ]);
        }
    }

    /// <summary>
    /// Chances are split by reward, not by item: odds of 6 over 4 rewards of one rarity give 1.5
    /// each, however many items a reward holds.
    /// </summary>
    static IEnumerable<Prize> Prizes(GachaTheme theme, DetailInfo gacha, Sources sources) =>
        from reward in gacha.ItemList
        group reward by RarityOf(reward, sources) into alike
        from reward in alike
        let odds = theme.Odds.GetValueOrDefault(alike.Key.WireName())
        select new Prize
        {
            GachaId = gacha.GachaId,
            Reward = reward,
            Rarity = alike.Key,
            Percent = odds / (double)alike.Count(),
            RaisedPercent = theme.RaisedOdds.GetValueOrDefault(alike.Key.WireName(), odds) / (double)alike.Count(),
        };

    /// <summary>What of the item theme fits the gacha's type, the rarest first. A pair is two of a kind.</summary>
    /// <param name="worn">What the models before the gachas A and B wear.</param>
    static IEnumerable<GachaReward> Lineup(GachaType type, ItemTheme theme, HashSet<string>[] worn, Sources sources)
    {
        // Whatever isn't one of the three pot types is treated as fashion; Mix skips this filter
        // and takes both.
        var category = type is GachaType.Pot or GachaType.PotA or GachaType.PotB ? ItemCategory.Pot : ItemCategory.Fashion;
        var copies = type == GachaType.FashionPair ? 2 : 1;
        var items = theme.ItemIdList.Select(id => sources.Items.Find(id)!)
            .Where(item => type == GachaType.Mix || item.Category == category)
            .OrderByDescending(item => item.Rarity).ToList();
        // The pot gachas take turns down the sorted list, 0, 2, 4 for A and 1, 3, 5 for B, so both
        // get rare ones. Share runs once for each fashion gacha; the two halves only fit together
        // because the same input gives the same split.
        var lineup = type switch
        {
            GachaType.FashionA => Share(items, worn)[0],
            GachaType.FashionB => Share(items, worn)[1],
            GachaType.PotA => items.Where((_, index) => index % 2 == 0),
            GachaType.PotB => items.Where((_, index) => index % 2 == 1),
            _ => items,
        };
        // A pair is a single reward that holds its item twice, which meets the count of two in
        // Faults. Both entries are the same Reward object, so changing one changes the other.
        return lineup.Select(item => new Reward { ItemId = item.Id, Qty = 1 })
            .Select(item => new GachaReward { ItemList = { Enumerable.Repeat(item, copies) } });
    }

    /// <summary>Each gacha gives all that its own models wear; what nobody wears goes where there is less of its rarity.</summary>
    static IEnumerable<ClientItemMst>[] Share(List<ClientItemMst> items, HashSet<string>[] worn)
    {
        // An item counts as worn if its own id or one of its SetItemIds is worn. What models on
        // both sides wear lands in both shares.
        var shares = Array.ConvertAll(worn, ids => items.FindAll(item => ids.Overlaps([item.Id, .. item.SetItemIds])));
        // ToList settles the leftovers before the loop adds to the shares they are computed from.
        // If A has two items of a rarity and B one, the next goes to B; on a tie A comes first.
        foreach (var item in items.Except(shares.SelectMany(share => share)).ToList())
            shares.MinBy(share => share.Count(other => other.Rarity == item.Rarity))!.Add(item);
        return [.. shares.Select(share => share.OrderByDescending(item => item.Rarity))];
    }

    /// <summary>
    /// A reward is as rare as its rarest item. An unknown item counts as None, and DefaultIfEmpty
    /// keeps Max from throwing on a reward without items.
    /// </summary>
    static ItemRarity RarityOf(GachaReward reward, Sources sources) =>
        reward.ItemList.Select(item => sources.Items.Find(item.ItemId)?.Rarity ?? ItemRarity.None).DefaultIfEmpty().Max();
}
