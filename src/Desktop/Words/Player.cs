/*
 * Each word here hands its body to drive.AsPlayer, so it runs as a call of the player's own, with
 * call.Me as the key to what is read or changed. Words that change something are marked Reloads;
 * the checks aren't, and report a mismatch as an InvalidOperationException. Books gets its numbers
 * from Counts, which sets the client's user model beside the server's stock.
 */
namespace Desktop;

using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

/// <summary>Words that change the player on the server, and compare what client and server know.</summary>
static class Player
{
    [Word("level", Reloads = true)]
    static void Level(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        // Exp goes back to 0 with the level, so "level 12" stands at the very start of 12,
        // whatever was earned before.
        var growth = call.Edit<Growth>(call.Me);
        growth.Level = int.Parse(rest);
        growth.Exp = 0;
    });

    [Word("give", Reloads = true)]
    static void Give(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        // Exactly two words parted by one space: a second space would make a third, empty word,
        // and be refused.
        if (rest.Split(' ') is not [var what, var number] || !int.TryParse(number, out var count))
            throw new InvalidOperationException("It takes an item, vozi, zorido or all, and a number");

        // Several items may belong to one set, so "all" turns items into the ids of their sets and
        // drops duplicates. Any other word is taken as an item id as it stands.
        var ids = what switch
        {
            "vozi" => [Wallet.VoziId],
            "zorido" => [Wallet.ZoridoId],
            "all" => call.Content.Items.Values
                .Where(item => item.Category is ItemCategory.Fashion or ItemCategory.Pot or ItemCategory.PelorinPerfume)
                .Select(item => call.Content.SetOf(item).Id).Distinct(),
            _ => [what],
        };
        // The count is for each id, not shared out: "give all 2" asks for 2 of every set.
        call.Give(call.Me, ids.Select(id => new Reward { ItemId = id, Qty = count }), Source.Other);
    });

    [Word("unlock", Reloads = true)]
    static void Unlock(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var state = call.Edit<TutorialState>(call.Me);
        // UnionWith only adds, so flags already done stay. Unknwn is left out.
        state.Done.UnionWith(Enum.GetValues<TutorialFlag>().Where(flag => flag != TutorialFlag.Unknwn));
        // Nothing may remain startable once all is marked as done.
        state.MayStart.Clear();
    });

    /// <summary>"dress OUTFIT OUTFIT": the avatars wear these, named as for "avatars".</summary>
    [Word("dress", Reloads = true)]
    static void Dress(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var names = rest.Split(' ');
        var outfits = call.Edit<Outfits>(call.Me);
        outfits.First = AvatarWords.Outfit(drive, names[0]);
        outfits.Second = AvatarWords.Outfit(drive, names[1]);
        var profile = call.Edit<ProfileState>(call.Me);
        // Zip pairs each name with the portrait in the same place and stops at the shorter list.
        // Only the part before the first "+" is looked up, and a name that is no Coordinate keeps
        // the old portrait.
        profile.Portraits = [.. names.Zip(profile.Portraits, (name, old) => PortraitOf(name.Split('+')[0]) ?? old)];

        string? PortraitOf(string look) => call.Content.Names<Coordinate>().Contains(look) ? $"looks/{look}.png" : null;
    });

    /// <summary>"wearing 1|2 ID...": fails unless this avatar's saved outfit has all these items, perfume included.</summary>
    [Word("wearing")]
    static void Wearing(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        // Anything but "1" as the first word means the second outfit.
        var words = rest.Split(' ');
        var outfits = call.Get<Outfits>(call.Me);
        var outfit = words[0] == "1" ? outfits.First : outfits.Second;
        // The perfume is kept apart from the worn ids, so it is added here to be checked like
        // them.
        var worn = outfit.WornIds().Append(outfit.PerfumeId).ToList();
        // Only missing items count: with a, b and c worn, "wearing 1 a b" passes, while "wearing 1
        // a d" fails.
        if (words[1..].Except(worn).Any()) throw new InvalidOperationException($"It wears {string.Join(' ', worn)}");
    });

    [Word("books")]
    static void Books(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        // All differences are gathered before anything is thrown, so one run names them all.
        var differences = Counts(call, drive.Provider.UserModel)
            .Where(count => count.Client != count.Server)
            .Select(count => $"{count.What}: the client has {count.Client}, the server {count.Server}").ToList();
        if (differences.Count > 0) throw new InvalidOperationException(string.Join("; ", differences));
    });

    /// <summary>"ledger [TEXT]": prints the player's level, money and collection, and fails unless that line is the given one.</summary>
    [Word("ledger")]
    static void Ledger(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var wallet = call.Get<Wallet>(call.Me);
        // A lookup gives an empty group for a category without items, so its sum or count is 0.
        // Tickets and fruit add up stock; fashion and furniture count entries.
        var owned = call.All<OwnedItem>(call.Me).ToLookup(item => call.Item(item.Id).Category, item => item.Stock);
        var line = $"{call.Today:MM-dd}: level {call.Get<Growth>(call.Me).Level}, {wallet.Vozi} zu, {wallet.Zorido} ziv, "
            + $"{owned[ItemCategory.GachaTicket].Sum()} tickets, {owned[ItemCategory.PelorinFruit].Sum()} fruit, "
            + $"{owned[ItemCategory.Fashion].Count()} kinds of fashion, {owned[ItemCategory.Pot].Count()} of furniture";
        // Printed before the comparison, so that the true line is seen even when the check fails.
        Console.WriteLine(line);
        if (rest != "" && rest != line) throw new InvalidOperationException($"It was {rest}");
    });

    /// <summary>
    /// An iterator: it runs only while Books enumerates it, inside the same call. Client and Server
    /// must be equal in each row it yields.
    /// </summary>
    static IEnumerable<(string What, long Client, long Server)> Counts(Call call, IUserModel user)
    {
        var wallet = user.Wallet;
        var money = call.Get<Wallet>(call.Me);
        yield return ("vozi", wallet.ChangedVoziInfo.CurrentValue.TotalVozi, money.Vozi);
        yield return ("zorido", wallet.TotalZorido.CurrentValue, money.Zorido);

        // Needs one entry for each id, as ToDictionary throws on a duplicate.
        var stock = call.All<OwnedItem>(call.Me).ToDictionary(item => item.Id, item => item.Stock);
        var draws = stock.Where(item => call.Item(item.Key).Category == ItemCategory.GachaTicket).Sum(item => item.Value);
        // While TicketDirty is set, the client may know more than there is: 12 known against 10
        // held gives 10 and no difference, but 8 against 10 still shows.
        var knownDraws = wallet.LootTicket.Total.CurrentValue;

        // Of new tickets the client learns the end only when it loads them again, as every screen that shows them does.
        yield return ("gacha tickets", wallet.TicketDirty ? Math.Min(knownDraws, draws) : knownDraws, draws);

        // The union of both sides also catches an item that only one of them has.
        foreach (var id in stock.Keys.Union(user.OwnItem.AllItems.Select(item => item.Id)))
        {
            // The first arm that fits wins, so the special types stand before the broad
            // categories; null means not compared. An event ticket without a known end fails the
            // time test and goes on to be counted. A BreachTicket falls through to the later arms
            // while TicketDirty is set.
            int? known = call.Item(id) switch
            {
                // The server sends the count of key fragments wherever it shows.
                { Type: ItemType.ReproductGachaEvent } => null,
                // The tour's items take effect on the server alone.
                { Type: ItemType.EventBivarsTourPoint or ItemType.EventBivarsTourExpUp } => null,
                // Once their event is over, no screen shows them.
                { Category: ItemCategory.EventTicket }
                    when wallet.EventTicket.GetOrDefault(id)?.EndTime.ToUtc() <= TimeUtility.CurrentUtc => null,
                { Category: ItemCategory.EventTicket } => wallet.EventTicket.GetCountProperty(id).CurrentValue,
                { Type: ItemType.ExclusiveTicket } => wallet.ExclusiveTicket.GetCountProperty(id).CurrentValue,
                { Type: ItemType.BreachTicket } when !wallet.TicketDirty => wallet.BreachTicket.TicketCount,
                { Category: ItemCategory.GachaTicket or ItemCategory.Function } => null,
                _ => Math.Max(0, user.OwnItem.HavingCount(id)),
            };
            // An item that the server doesn't hold counts as 0 there.
            if (known != null) yield return (id, known.Value, stock.GetValueOrDefault(id));
        }
    }
}
