namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The season pass as the server last told it, cut into the pages of its map. A call that fails changes nothing.</summary>
public sealed class BivarsTourModel(Func<string, ClientItemMst?> findItem, INetworkHandler network, IUserModel userModel)
{
    public const int LevelsPerPage = 4;

    /// <summary>The top page first.</summary>
    List<RewardLayoutData[]> pages = [];

    /// <summary>Null until it has been loaded.</summary>
    public BivarsTourInfo? EventInfo { get; private set; }

    /// <summary>The rewards that can be tried on.</summary>
    public ClientItemMst[] FashionPotRewardItems { get; private set; } = [];
    public bool NeedAvatarWalkAnim { get; private set; }
    public IReadOnlyList<ObtainExpRouteLayoutData> ObtainExpRouteLayoutData { get; private set; } = [];

    public int Level => EventInfo?.LevelInfo?.Level ?? 0;
    public int LevelCount => EventInfo?.RewardList.Count ?? 0;
    public int PageCountWithoutSpacer => (LevelCount + LevelsPerPage - 1) / LevelsPerPage;
    public int PageCount => pages.Count;

    /// <summary>A full top page needs room above it.</summary>
    public bool NeedSpacer => LevelCount % LevelsPerPage == 0;

    /// <summary>Also without the pass: they are what it would bring.</summary>
    public IEnumerable<Reward> UnclaimedPremRewards =>
        ReachedLevels.Where(level => !level.ClaimedPremium).SelectMany(level => ItemsOf(level.PremiumRewardList));

    public IEnumerable<Reward> UnclaimedFreeRewards =>
        ReachedLevels.Where(level => !level.ClaimedFree).SelectMany(level => ItemsOf(level.FreeRewardList));

    public IEnumerable<Reward> UnclaimedRewards => UnclaimedPremRewards.Concat(UnclaimedFreeRewards);

    IEnumerable<BivarsTourReward> ReachedLevels => EventInfo?.RewardList.Where(level => level.Level <= Level) ?? [];

    public RewardLayoutData[] GetRewardLayoutData(int index) => pages[index];

    /// <summary>Those without a master record are left out.</summary>
    public List<ItemAmount> WithRecords(IEnumerable<Reward> rewards) => ItemAmount.Of(rewards, findItem);

    public async Task<BivarsTourInfo?> LoadEventInfoAsync()
    {
        var info = await network.TryCallAsync(
            to => new EventBivarsTour.EventBivarsTourClient(to).GetEventInfoAsync(new Empty()), repeatable: true);
        if (info is not null) UpdateEventInfo(info, needGetStampAnim: false);
        return info;
    }

    /// <summary>The server grants all that is due.</summary>
    public async Task<UserItemData[]?> ClaimRewardAsync()
    {
        var reply = await network.TryCallAsync(
            to => new EventBivarsTour.EventBivarsTourClient(to).ClaimRewardAsync(new Empty()));
        if (reply is null) return null;

        UpdateEventInfo(reply.EventInfo, needGetStampAnim: true);
        return userModel.OwnItem.Upsert(ItemsOf(reply.RewardList));
    }

    /// <summary>False after a failure, which leaves the ways that were loaded last.</summary>
    public async Task<bool> LoadObtainExpRouteInfoAsync()
    {
        var reply = await network.TryCallAsync(
            to => new EventBivarsTour.EventBivarsTourClient(to).GetObtainExpRouteInfoListAsync(new Empty()), repeatable: true);
        if (reply?.ObtainExpRouteInfoList is { } ways)
            ObtainExpRouteLayoutData = [.. ways.Select(way => new ObtainExpRouteLayoutData(way, findItem(way.ItemId)))];
        return reply is not null;
    }

    /// <summary>A new level's badge is taken away, and the avatars walk there instead.</summary>
    public async Task CheckBivarsTourNotice()
    {
        NeedAvatarWalkAnim = false;
        if (!userModel.Notice.Exists(NoticeType.BivarsTourLevelup)) return;

        await userModel.Notice.RemoveAsync(NoticeType.BivarsTourLevelup);
        NeedAvatarWalkAnim = true;
    }

    /// <summary>For a pass that has been paid for while the server couldn't be asked for the map.</summary>
    public void MarkPurchased()
    {
        EventInfo!.Purchased = true;
        EventInfo.CanClaimReward |= UnclaimedPremRewards.Any();
        UpdateEventInfo(EventInfo, needGetStampAnim: false);
    }

    /// <param name="needGetStampAnim">Stamps that appear on the reached levels are pressed on.</param>
    public void UpdateEventInfo(BivarsTourInfo eventInfo, bool needGetStampAnim)
    {
        EventInfo = eventInfo;
        var fromBottom = eventInfo.RewardList.Chunk(LevelsPerPage);
        pages = [.. fromBottom.Select((levels, page) => Array.ConvertAll(levels, level => Slot(level, page)))];
        if (NeedSpacer) pages.Add([new RewardLayoutData(eventInfo.Background) { IsSpacer = true }]);
        pages.Reverse();

        var rewards = eventInfo.RewardList.SelectMany(level => ItemsOf(level.FreeRewardList).Concat(ItemsOf(level.PremiumRewardList)));
        FashionPotRewardItems = [.. WithRecords(rewards).Select(reward => reward.Master).Where(item => TryOnChoice.Suits(item.Category))];

        RewardLayoutData Slot(BivarsTourReward level, int page) => new(eventInfo.Background)
        {
            FreeRewardList = WithRecords(ItemsOf(level.FreeRewardList)),
            PremRewardList = WithRecords(ItemsOf(level.PremiumRewardList)),
            Level = level.Level,
            LevelUnlocked = Level >= level.Level,
            IsOwnPass = eventInfo.Purchased,
            ClaimedFree = level.ClaimedFree,
            ClaimedPrem = level.ClaimedPremium,
            NeedAvatar = Level == level.Level,
            IsTopPage = page == PageCountWithoutSpacer - 1,
            IsBottomPage = page == 0,
            GoalLevel = eventInfo.Goal,
            ExtraGoalLevel = eventInfo.ExtraGoal,
            NeedGetStampAnim = needGetStampAnim && Level >= level.Level,
        };
    }

    static IEnumerable<Reward> ItemsOf(RewardList? list) => list?.Items ?? [];
}
