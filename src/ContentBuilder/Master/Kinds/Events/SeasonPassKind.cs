/*
 * Numbers the levels of the season pass, checks its goals and map, and publishes the rewards.
 * Complete makes sure that there is an Info with a background and that each level has both reward
 * lists. Faults and Publish read them without null checks and so depend on it.
 */
using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master.Kinds;

/// <summary>The season pass. Its levels are numbered in the order written.</summary>
sealed class SeasonPassKind() : ContentKind<SeasonPass>("tours/*/tour.json")
{
    const int MostRewardsOfLevel = 3;

    protected override void Complete(MessageFile<SeasonPass> file, Sources sources)
    {
        if (file.Message.Info is not { Background: not null } info) throw file.Fault("info", "the tour needs its map");

        foreach (var (index, level) in info.RewardList.Index())
        {
            level.Level = index + 1;
            // A level may leave out either list. An empty one in its place lets the code below
            // count and join the items.
            level.FreeRewardList ??= new();
            level.PremiumRewardList ??= new();
        }
    }

    protected override IEnumerable<ContentException> Faults(MessageFile<SeasonPass> file, Sources sources)
    {
        var (tour, info) = (file.Message, file.Message.Info);
        var map = info.Background;
        if (tour.PointsPerLevel < 1) yield return file.Fault("points_per_level", "a level takes points");
        if (tour.PassPrice < 1) yield return file.Fault("pass_price", "the pass has no price");
        // Goals are level numbers, which end at the number of levels. With 30 levels, goal 30 and
        // extra goal 40 are refused because of the 40. An extra goal of 0 passes.
        if (info.Goal < 1 || Math.Max(info.Goal, info.ExtraGoal) > info.RewardList.Count)
            yield return file.Fault("goal", "each goal is one of the levels");
        // Free and premium rewards share the limit: 2 free and 2 premium make 4, one too many.
        if (info.RewardList.Any(level => level.FreeRewardList.Items.Count + level.PremiumRewardList.Items.Count > MostRewardsOfLevel))
            yield return file.Fault("reward_list", $"the map shows {MostRewardsOfLevel} rewards of a level at most");
        if (map.MapObject1Urls.Count < 2 || map.MapObject2Urls.Count < 2 || map.MapObject3Urls.Count < 2)
            yield return file.Fault("background", "each list of decorations needs an ordinary and a rare one");
    }

    protected override void Publish(IReadOnlyList<SeasonPass> entries, Sources sources) => sources.AddToRoute("tour", "ビヴァルズツアー",
        from tour in entries
        from level in tour.Info.RewardList
        from reward in level.FreeRewardList.Items.Concat(level.PremiumRewardList.Items)
        where EventGoods.IsCollected(reward.ItemId)
        select reward.ItemId);
}
