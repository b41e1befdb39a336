/*
 * Checks how the tour model lays out its levels on pages, which rewards it counts as waiting and
 * how pages are decorated. ModelOf builds the model from a reply made by the test, without a
 * network or a user, so only calls that need neither can be tested here.
 */
namespace Client.Tests.Events;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class TourMapTests
{
    /// <summary>
    /// Pages hold up to 4 levels and the last one has the lowest, so 6 levels give "5 6" above "1 2
    /// 3 4". Level 0 is the spacer, which gets a page of its own when no level is left over, as
    /// with 0 or 4.
    /// </summary>
    [Theory]
    [InlineData(0, "0")]
    [InlineData(3, "1 2 3")]
    [InlineData(4, "0 | 1 2 3 4")]
    [InlineData(6, "5 6 | 1 2 3 4")]
    public void Pages_run_from_the_top_and_a_full_one_has_a_spacer_above(int levels, string pages)
    {
        var model = ModelOf(new() { RewardList = { Enumerable.Range(1, levels).Select(level => new BivarsTourReward { Level = level }) } });

        var shown = Enumerable.Range(0, model.PageCount)
            .Select(page => string.Join(' ', model.GetRewardLayoutData(page).Select(slot => slot.Level)));

        Assert.Equal(pages, string.Join(" | ", shown));
    }

    [Fact]
    public void Rewards_alternate_on_the_map_and_wait_up_to_the_present_level()
    {
        var model = ModelOf(new()
        {
            LevelInfo = new() { Level = 2 },
            RewardList =
            {
                new BivarsTourReward { Level = 1, ClaimedFree = true, FreeRewardList = Items("f1"), PremiumRewardList = Items("p1") },
                new BivarsTourReward { Level = 2, FreeRewardList = Items("f2"), PremiumRewardList = Items("p2", "unknown", "q2") },
                new BivarsTourReward { Level = 3, FreeRewardList = Items("f3", "g3"), PremiumRewardList = Items("p3") },
            },
        });

        // At level 2 the claimed f1 and all of level 3 are left out. Within a level premium
        // rewards precede free ones, and WithRecords drops the id that has no item.
        Assert.Equal(["p1", "p2", "q2", "f2"], model.WithRecords(model.UnclaimedRewards).Select(reward => reward.Master.Id));
        // The map order differs: free and premium take turns, and what remains of the longer list
        // follows.
        Assert.Equal(["f3", "p3", "g3"], model.GetRewardLayoutData(0)[2].Rewards.Select(entry => entry.Reward.Master.Id));

        static RewardList Items(params string[] ids) => new() { Items = { ids.Select(id => new Reward { ItemId = id, Qty = 1 }) } };
    }

    /// <summary>
    /// Pages 2 and 5 get the rare one, wherever it stands in the list. The others choose by page
    /// number, so with a and b page 3 has b and page 4 has a. Without a rare one the usual ones
    /// fill those pages too.
    /// </summary>
    [Theory]
    [InlineData("a R b", "abRbaR")]
    [InlineData("a R", "aaRaaR")]
    [InlineData("a", "aaaaaa")]
    public void Every_third_page_has_the_rare_decoration(string urls, string pages) =>
        Assert.Equal(pages, string.Concat(Enumerable.Range(0, 6).Select(page => BivarsTourLayoutItem.DecorationOf(page, urls.Split(' ')))));

    static BivarsTourModel ModelOf(BivarsTourInfo info)
    {
        // The lookup knows any id except "unknown". Network and user model are null, so a test
        // that reaches either would throw.
        var model = new BivarsTourModel(id => id == "unknown" ? null : new ClientItemMst { Id = id }, network: null!, userModel: null!);
        model.UpdateEventInfo(info, needGetStampAnim: false);
        return model;
    }
}
