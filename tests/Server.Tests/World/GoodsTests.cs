/*
 * Checks how items and money come and go: the history as a ledger, what may leave a bag, payment,
 * expiry and growth. Nearly all tests join a player on a fresh TestWorld and work through
 * World.Act, whose Call gives, takes and pays. A rule that is broken surfaces as a Refusal thrown
 * out of Act, which also undoes what the same Act did before.
 */
namespace Varnel.Ostrel.Server.Tests.World;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

public sealed class GoodsTests
{
    [Fact]
    public async Task The_history_adds_up_to_bag_and_wallet_also_once_its_old_entries_are_dropped()
    {
        await using var test = await TestWorld.StartAsync();
        var player = (await test.JoinAsync()).Id;

        test.Server.World.Act(player, call =>
        {
            // Hats come in two rows of one gift and are partly taken again, leaving 3 - 2 = 1, so
            // the ledger has to add up several entries of one item, with both signs.
            call.Give(player, [Reward(TestContent.Hat, 2), Reward(Wallet.VoziId, 50), Reward(TestContent.Hat, 1)], Source.Gacha);
            call.Take(player, TestContent.Hat, 2, Source.Recycle);
            call.Pay(Wallet.VoziId, price: 120, shown: 120, Source.Shop);
            // Growth can bring level rewards, which must be booked like any other gift.
            call.Grow(exp: 500);
        });
        CheckBooks();
        Assert.Contains(TitlesOfEntries(), title => title == Source.Gacha.Title);

        // Entries 31 days old are still there and those 62 days old are gone. So the gacha entries
        // survive the first round only, and after the third round just the Care entries of months
        // 2 and 3 remain.
        for (var month = 1; month <= 3; month++)
        {
            test.Server.World.Move(TimeSpan.FromDays(31));
            test.Server.World.Act(player, call => call.Give(player, [Reward(TestContent.Hat, month)], Source.Care));
            CheckBooks();
            Assert.Equal(month == 1, TitlesOfEntries().Contains(Source.Gacha.Title));
        }
        Assert.Equal(2, TitlesOfEntries().Count);

        List<string> TitlesOfEntries() =>
            test.Server.World.Act(player, call => call.All<HistoryEntry>(player).Select(entry => entry.Source.Title).ToList());

        // Compares what the player has with what was booked, item by item. The sums in
        // OpeningBalance stand in for entries that were dropped; without them the books would fail
        // from the second month on. Both sides are sorted because their order says nothing, and
        // counts are widened to long so that the pairs have one type.
        void CheckBooks() => test.Server.World.Act(player, call =>
        {
            var wallet = call.Get<Wallet>(player);
            var owned = call.All<OwnedItem>(player).Select(item => (item.Id, (long)item.Stock))
                .Concat([(Wallet.VoziId, wallet.Vozi), (Wallet.ZoridoId, wallet.Zorido)]);
            var booked = call.All<HistoryEntry>(player).Select(entry => (entry.ItemId, Count: (long)entry.Count))
                .Concat(call.Get<OpeningBalance>(player).Sums.Select(sum => (ItemId: sum.Key, Count: sum.Value)))
                .GroupBy(row => row.ItemId, (item, same) => (item, same.Sum(row => row.Count)));
            Assert.Equal(owned.Order(), booked.Order());
        });
    }

    [Fact]
    public void Vozi_that_were_given_are_spent_before_those_that_were_bought()
    {
        var wallet = new Wallet { PaidVozi = 100, FreeVozi = 30 };

        // Of the 50, 30 come from FreeVozi until it is empty and the other 20 from PaidVozi, which
        // leaves 80.
        wallet.Add(Wallet.VoziId, -50);

        Assert.Equal((80, 0), (wallet.PaidVozi, wallet.FreeVozi));
    }

    [Theory]
    [InlineData(2, 1, true)]
    [InlineData(2, 2, false)] // one copy always stays
    [InlineData(3, 2, false)] // both avatars wear it
    public async Task A_gift_leaves_one_copy_and_those_worn(int owned, int given, bool allowed)
    {
        await using var test = await TestWorld.StartAsync();
        var player = (await test.JoinAsync()).Id;

        // Record.Exception gives null when nothing is thrown, which is the allowed case; otherwise
        // the type must be exactly Refusal.
        var attempt = Record.Exception(() => test.Server.World.Act(player, call =>
        {
            // Three copies mark the case where both avatars wear the hat. Two must then stay, so
            // giving 2 of 3 is refused although one copy would be left.
            if (owned == 3)
            {
                var outfits = call.Edit<Outfits>(player);
                outfits.First.Wearing.Accessories.Add(new WearingItem { Id = TestContent.Hat });
                outfits.Second.Wearing.Accessories.Add(new WearingItem { Id = TestContent.Hat });
            }
            call.Give(player, [Reward(TestContent.Hat, owned)], Source.Shop);
            call.Take(player, TestContent.Hat, given, Source.Gift);
            return true;
        }));

        Assert.Equal(allowed ? null : typeof(Refusal), attempt?.GetType());
    }

    /// <summary>
    /// Wearing a part ties up the set it belongs to. Two avatars with the same part need two sets,
    /// so none of the 2 can go; with different parts, one set serves both and the other can be
    /// recycled.
    /// </summary>
    [Fact]
    public async Task A_hair_set_counts_as_worn_with_its_parts()
    {
        await using var test = await TestWorld.StartAsync();
        var player = (await test.JoinAsync()).Id;

        Assert.Throws<Refusal>(() => Give(WornBy(TestContent.FrontHair, TestContent.FrontHair)));
        // The stock is 2 - 1 = 1. The refused attempt before it has left nothing behind, or its 2
        // sets would count here as well.
        Assert.Equal(1, Give(WornBy(TestContent.FrontHair, TestContent.BackHair)));

        int Give(Action<Outfits> dress) => test.Server.World.Act(player, call =>
        {
            dress(call.Edit<Outfits>(player));
            call.Give(player, [Reward(TestContent.HairSet, 2)], Source.Shop);
            call.Take(player, TestContent.HairSet, 1, Source.Recycle);
            return call.Get<OwnedItem>(player, TestContent.HairSet).Stock;
        });

        static Action<Outfits> WornBy(string first, string second) => outfits =>
        {
            outfits.First.Wearing.FrontHair = new() { Id = first };
            outfits.Second.Wearing.FrontHair = new() { Id = second };
        };
    }

    /// <summary>
    /// The lock depends on the Source: a gift is refused while a badge may still use the item up.
    /// The stock goes from 3 to 2 by the badge and, once unlocked, to 1 by the gift.
    /// </summary>
    [Fact]
    public async Task What_is_locked_can_be_used_but_not_given_away()
    {
        await using var test = await TestWorld.StartAsync();
        var player = await test.JoinAsync();
        test.Server.World.Act(player.Id, call => call.Give(player.Id, [Reward(TestContent.Hat, 3)], Source.Shop));
        // Locking goes through the player's own connection, as a client would do it, while taking
        // uses Act directly.
        var locks = new LockItemList.LockItemListClient(player.Connection);

        await locks.LockAsync(new ItemActionRequest { ItemId = TestContent.Hat });
        Assert.Throws<Refusal>(() => Take(Source.Gift, 1));
        Assert.Equal(2, Take(Source.Badge, 1));
        await locks.UnlockAsync(new ItemActionRequest { ItemId = TestContent.Hat });
        Assert.Equal(1, Take(Source.Gift, 1));

        int Take(Source source, int count) => test.Server.World.Act(player.Id, call =>
        {
            call.Take(player.Id, TestContent.Hat, count, source);
            return call.Get<OwnedItem>(player.Id, TestContent.Hat).Stock;
        });
    }

    [Fact]
    public async Task Counts_below_zero_take_nothing_back()
    {
        await using var test = await TestWorld.StartAsync();
        var player = (await test.JoinAsync()).Id;

        Assert.Throws<Refusal>(() => test.Server.World.Act(player, call =>
        {
            call.Give(player, [Reward(TestContent.Hat, 3)], Source.Shop);
            // Netted, 5 - 4 = 1 hat would be covered by the 3 in the bag. The call must be refused
            // all the same, so a negative count can't make up for a row that asks too much.
            call.Take(player, [Reward(TestContent.Hat, 5), Reward(TestContent.Hat, -4)], Source.Other);
            return true;
        }));
    }

    [Fact]
    public async Task Money_is_neither_overspent_nor_taken_at_another_price()
    {
        await using var test = await TestWorld.StartAsync();
        var player = (await test.JoinAsync()).Id;
        var vozi = test.Server.World.Act(player, call => call.Get<Wallet>(player).Vozi);

        // One more than the balance, with matching prices, so that the missing money is the sole
        // reason to refuse.
        Assert.Throws<Refusal>(() => Pay((int)vozi + 1, (int)vozi + 1));
        // Here the price differs from the one the player was shown; the balance check afterwards
        // proves that neither attempt took anything.
        Assert.Throws<Refusal>(() => Pay(100, 50));
        Assert.Equal(vozi, test.Server.World.Act(player, call => call.Get<Wallet>(player).Vozi));

        void Pay(int price, int shown) => test.Server.World.Act(player, call => call.Pay(Wallet.VoziId, price, shown, Source.Shop));
    }

    /// <summary>
    /// Every gift of tickets runs out on its own. On day 3 the two from day 0 are gone and the two
    /// from day 2 remain; on day 5 those have ended too. No call takes them away.
    /// </summary>
    [Fact]
    public async Task Tickets_end_by_themselves()
    {
        await using var test = await TestWorld.StartAsync();
        var player = (await test.JoinAsync()).Id;
        Give();
        test.Server.World.Move(TimeSpan.FromDays(2));
        Give();

        test.Server.World.Move(TimeSpan.FromDays(1));
        Assert.Equal(2, Stock());
        test.Server.World.Move(TimeSpan.FromDays(2));
        Assert.Equal(0, Stock());

        void Give() => test.Server.World.Act(player, call => call.Give(player, [Reward(TestContent.Ticket, 2)], Source.LoginBonus));
        int Stock() => test.Server.World.Act(player, call => call.Get<OwnedItem>(player, TestContent.Ticket).Stock);
    }

    [Fact]
    public async Task Experience_raises_levels_which_bring_rewards_and_energy()
    {
        await using var test = await TestWorld.StartAsync();
        var player = (await test.JoinAsync()).Id;
        var rules = test.Server.World.Rules;
        var levels = rules.Of<LevelRules>();

        // The needs of levels 1 and 2 plus 3 lead from level 1 to level 3 with 3 points left over.
        var growth = test.Server.World.Act(player, call => call.Grow(levels.NeedOf(1) + levels.NeedOf(2) + 3, energy: 20));

        Assert.Equal((1, 3, 3),
            (growth.ChangedLevelInfo.BeforeInfo.Level, growth.ChangedLevelInfo.CurrentInfo.Level, growth.ChangedLevelInfo.CurrentInfo.Exp));
        // Two levels were gained, so EachLevel is paid out twice. This holds as long as levels 2
        // and 3 bring no rewards beyond it.
        Assert.Equal(levels.EachLevel.Sum(reward => reward.Qty) * 2, growth.ChangedLevelInfo.Rewards.Sum(reward => reward.Qty));
        Assert.Equal(rules.Settings.EnergySetting.Max, growth.ChangedEnergyInfo.Energy);
    }

    static Reward Reward(string id, int count) => new() { ItemId = id, Qty = count };
}
