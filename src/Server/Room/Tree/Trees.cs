/*
 * Works out how a stored TreeState looks to the acting player, and lets them water, harvest,
 * collect or replant. Water and Harvest decide by the same Describe that clients are shown, then
 * change the state and call Finish, which pays the energy, leaves the owner a sparkle and
 * describes the tree anew. Fruit, quest counts and other gains follow after that. Sparkles gather
 * in the owner's TreeState until Collect empties them.
 */
namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.Events;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Shops;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.Visits;
using Varnel.Ostrel.Server.World;

/// <summary>The trees in the players' rooms, as the acting player sees and treats them.</summary>
public static class Trees
{
    /// <summary>
    /// The view depends on call.Me: one fruit can hang for a friend who hasn't had their share,
    /// while a player who has sees a growing tree and may water it again.
    /// </summary>
    public static TreeInfo Describe(Call call, long owner)
    {
        var tree = call.Get<TreeState>(owner);
        var info = new TreeInfo
        {
            ItemId = TreeIn(call, owner),
            CurrentWater = tree.Water,
            MaxWater = call.Rules.Of<TreeRules>().Waterings,
            ExistsReward = owner == call.Me && tree.Sparkles.Count > 0,
        };
        if (!tree.ShowsFruitTo(call))
        {
            // Waterers counts only together with its date, so yesterday's watering doesn't block
            // today's.
            info.Waterable = !tree.WasWateredBy(call.Me, call.Today);
            return info;
        }

        // The stored Water went back to 0 when the fruit came, so a full tree is shown instead.
        // Waterable keeps its default of false.
        info.CurrentWater = info.MaxWater;
        info.FruitsInfo = new FruitsInfo
        {
            ItemId = FruitOf(call, owner),
            Harvestable = owner == call.Me || Friendships.IsFriend(call, owner),
            ExpireTime = tree.EndOfFruit(call),
        };
        return info;
    }

    /// <summary>
    /// Refuses when the tree slot holds nothing that the content lists as a tree. Describe gets
    /// here only while fruit shows, so a tree without fruit can still be described.
    /// </summary>
    public static string FruitOf(Call call, long owner)
    {
        var treeId = TreeIn(call, owner);
        return call.Content.Trees.FirstOrDefault(tree => tree.TreeId == treeId)?.FruitId ?? throw new Refusal("この木には実がなりません。");
    }

    /// <param name="findsVozi">Decides what is otherwise left to chance.</param>
    public static TreeActionReply Water(Call call, long owner, ActionFrom from, bool? findsVozi = null)
    {
        var seen = Describe(call, owner);
        if (seen.FruitsInfo is not null) throw new Refusal("もう木の実がなっています。");
        if (!seen.Waterable) throw new Refusal("今日はもう水やりできません。\nまた明日お願いします。");

        var rules = call.Rules.Of<TreeRules>();
        var tree = call.Edit<TreeState>(owner);
        // The list belongs to one date. Without clearing it on a new day, yesterday's waterers
        // would count as today's once the date moves on.
        if (tree.WateredOn != call.Today) tree.Waterers.Clear();
        tree.WateredOn = call.Today;
        tree.Waterers.Add(call.Me);

        // With Waterings at 5, a stored 4 becomes 5 here and bears; a stored 3 becomes 4 and
        // doesn't.
        var bears = ++tree.Water >= rules.Waterings;
        if (bears)
        {
            tree.Water = 0;
            tree.FruitUntil = call.Now + rules.FruitHours * Time.Hour;
            // Everyone may share in the new fruit. This has to precede Finish, or its description
            // would hide the fruit from a player who harvested the last one.
            tree.Harvesters.Clear();
            if (owner != call.Me) Pushes.Remind(call.As(owner), PushType.FruitHarvestReady);
        }

        // The owner harvests right after the last watering, so the energy for that has to be left.
        var costs = call.Rules.Settings.EnergySetting.ConsumeSetting;
        var harvestFollows = bears && owner == call.Me;
        // With WaterHarvest at 15 and Harvest at 5, the owner needs 15 now, spends 10 here and has
        // 5 left for the harvest. A last watering by somebody else costs the plain Water.
        if (harvestFollows) call.NeedEnergy(costs.WaterHarvest);
        var reply = Finish(call, owner, TreeActionType.Water, harvestFollows ? costs.WaterHarvest - costs.Harvest : costs.Water);

        // The comparison binds tighter than ??, so a given findsVozi decides alone and no random
        // number is drawn.
        if (findsVozi ?? call.Random.NextDouble() < rules.VoziChance)
        {
            // Two separate gifts, so that the reply can list the base find apart from the bonus
            // for what is worn.
            reply.HiddenRewardList.Add(Find(rules.Vozi));
            reply.HiddenBonusRewardList.Add(Find(Vips.WornBonus(call)));
        }
        MemoryBook.Current(call)?.DropFragments(reply);
        Memories.Stories.OfWatering(call, owner);
        call.Count(QuestTask.Watering);
        if (owner != call.Me) call.Count(QuestTask.WateringCountOther);
        // One watering of somebody else's tree on a random visit counts for three tasks: this one
        // and the two above.
        if (owner != call.Me && from == ActionFrom.RandomVisit) call.Count(QuestTask.RandomVisitWatering);
        return reply;

        List<Reward> Find(int vozi) => call.Give(call.Me, [new Reward { ItemId = Wallet.VoziId, Qty = vozi }], Source.Watering);
    }

    public static TreeActionReply Harvest(Call call, long owner)
    {
        // The pattern refuses both a tree without fruit for this player and one whose owner is no
        // friend. It also keeps the fruit's id, since the player no longer sees the fruit once
        // they are among the harvesters.
        if (Describe(call, owner).FruitsInfo is not { Harvestable: true } fruit) throw new Refusal("収穫できる木の実がありません。");

        call.Edit<TreeState>(owner).Harvesters.Add(call.Me);
        var reply = Finish(call, owner, TreeActionType.Harvest, call.Rules.Settings.EnergySetting.ConsumeSetting.Harvest);

        var count = owner == call.Me ? call.Rules.Of<TreeRules>().OwnersFruit : call.Rules.Of<TreeRules>().FriendsFruit;
        reply.VisibleRewardList.Add(call.Give(call.Me, [new Reward { ItemId = fruit.ItemId, Qty = count }], Source.Harvest));
        // Must follow the gift above, because the unlocking of sharing counts the fruit that the
        // player holds.
        Trips.OnHarvest(call);
        Memories.Stories.OfHarvest(call, owner);
        call.Count(QuestTask.Harvest, details: [fruit.ItemId]);
        if (owner == call.Me) return reply;

        call.Count(QuestTask.VisitHarvest, details: [fruit.ItemId]);
        // Pelorins like best what doesn't grow at home.
        if (TreeIn(call, owner) != TreeIn(call, call.Me)) call.Count(QuestTask.LikeFruitsHarvest);
        return reply;
    }

    /// <summary>Turns the sparkles on the own tree into Zorido.</summary>
    public static ReceiveRewardReply Collect(Call call)
    {
        var tree = call.Edit<TreeState>(call.Me);
        var sparkles = tree.Sparkles;
        if (sparkles.Count == 0) throw new Refusal("キラキラはもう受け取りました。");

        // A new list rather than Clear, since the local variable still needs the old one. Done
        // before Describe, so the reply no longer reports a waiting reward.
        tree.Sparkles = [];
        var rules = call.Rules.Of<TreeRules>();
        // With Sparkle at 10 and MostSparkle at 25, two sparkles bring 20 and three bring 25.
        var zorido = Math.Min(sparkles.Count * rules.Sparkle, rules.MostSparkle);
        call.Give(call.Me, [new Reward { ItemId = Wallet.ZoridoId, Qty = zorido }], Source.Watering);
        // Helpers hidden by a block are left out of the list and both counts, yet their sparkles
        // were paid above. Reversing puts the newest first.
        List<TreeState.Sparkle> shown = [.. sparkles.Where(sparkle => Blocks.Sees(call, sparkle.Helper)).Reverse()];
        return new ReceiveRewardReply
        {
            TreeInfo = Describe(call, call.Me),
            ZoridoCount = zorido,
            IsMaxZoridoCount = zorido == rules.MostSparkle,
            WaterCount = shown.Count(sparkle => sparkle.Action == TreeActionType.Water),
            HarvestCount = shown.Count(sparkle => sparkle.Action == TreeActionType.Harvest),
            TreeActionInfoList =
            {
                shown.Select(sparkle => new TreeActionInfo { TreeActionType = sparkle.Action, UserInfo = call.Describe(sparkle.Helper) }),
            },
        };
    }

    /// <summary>Another tree begins without water and fruit. The sparkles stay, and nobody may water twice a day for it.</summary>
    public static void Replant(Call call)
    {
        var tree = call.Edit<TreeState>(call.Me);
        // Harvesters may stay as they are: the watering that brings the next fruit clears them.
        tree.Water = 0;
        tree.FruitUntil = 0;
        // A new player's first choice of a room replaces no tree of theirs.
        if (call.Get<TutorialState>(call.Me).Done.Contains(TutorialFlag.FirstTutorialRearrange)) call.Count(QuestTask.TreeReplant);
    }

    static string TreeIn(Call call, long owner) => call.Get<RoomLayout>(owner).ItemIn(ItemType.Tree);

    /// <summary>What watering and harvesting have in common: energy, experience, the events' gains and a sparkle for the owner.</summary>
    static TreeActionReply Finish(Call call, long owner, TreeActionType action, int energy)
    {
        // Callers change the tree before they call this, so that the description in the reply
        // shows the result of their action.
        var growth = call.Grow(call.Rules.Of<LevelRules>().TreeExp, energy: energy);
        var sparkles = call.Edit<TreeState>(owner).Sparkles;
        // Stops the list growing once it is worth the most. At 10 each and a limit of 25, a third
        // sparkle is still added to 20, and Collect cuts the 30 down to 25.
        var isFull = sparkles.Count * call.Rules.Of<TreeRules>().Sparkle >= call.Rules.Of<TreeRules>().MostSparkle;
        if (owner != call.Me && !isFull) sparkles.Add(new(call.Me, action));
        // Unlike the sparkle, the footprint is left on a full tree too.
        if (owner != call.Me) Footprints.Leave(call, owner, action);
        Hosts.MayReturnVisit(call, owner);
        Friendships.Earn(call, owner, FriendPointKind.WaterHarvest);

        var reply = new TreeActionReply
        {
            TreeInfo = Describe(call, owner),
            GrowthInfo = growth,
            VisibleRewardList = { growth.ChangedLevelInfo.Rewards },
        };
        Tour.Current(call)?.DropPoints(reply);
        TicketEvent.Current(call)?.DropTicket(reply);
        return reply;
    }
}
