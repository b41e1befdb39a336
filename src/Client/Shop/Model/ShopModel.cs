/*
 * Joins the sub-models behind the shop's tabs and sends each request to the right one. The list
 * kind is judged first: ended themes go to ClosedShop, trial ones to Trial, and the rest to Gacha
 * or Store by tab. Callers set CurrentMainCategory and LootBoxStatus, load with LoadThemeAsync,
 * and then read the result with GetCurrentThemes. All sub-models report failures to
 * CheckMaintenance, and Store and Event book their goods through UpsertItems. The records of what
 * has played are read once here and written back at each change.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>The shop's data: the models behind its tabs, the tab and the kind of list on show, and what has played before.</summary>
public sealed partial class ShopModel : AbstractHandler
{
    /// <summary>The one refusal that sends the player out of the shop.</summary>
    const string MaintenanceCode = "GachaMaintenance";

    readonly Action onMaintenanceError;
    readonly ShowedStories showedStories;
    readonly ShowedPreview showedPreview;

    /// <param name="updateRemainCount">Hears how often the camp still trades fruit today, and how often a day.</param>
    public ShopModel(
        IAppHandlers handlers, MainCategory mainCategory, Action onMaintenanceError, LootBoxStatusType lootBoxStatus,
        Action<int, int>? updateRemainCount = null)
        : base(handlers)
    {
        this.onMaintenanceError = onMaintenanceError;
        // Read once, before Gacha is built with it, so a tutorial completed later doesn't change a
        // model that already exists.
        IsTutorial = !UserModel.Tutorial.Completed;
        CurrentMainCategory = mainCategory;
        LootBoxStatus = lootBoxStatus;
        Gacha = new GachaModel(handlers, IsTutorial, CheckMaintenance).AddTo(this);
        Store = new LimitedStoreModel(handlers, CheckMaintenance, UpsertItems).AddTo(this);
        ClosedShop = new ClosedShopModel(handlers, CheckMaintenance).AddTo(this);
        Trial = new TrialShopModel(handlers, CheckMaintenance).AddTo(this);
        // The bag model's callback carries only items and bonus, so the rank and the same-rank
        // flag are filled in with fixed values.
        Lucky = new LockyBagModel(handlers, CheckMaintenance, (items, bonus) => UpsertItems(items, bonus, -1, isAllSameRank: false))
            .AddTo(this);
        Event = new EventTicketShopModel(handlers, CheckMaintenance, UpsertItems, updateRemainCount).AddTo(this);
        showedStories = LocalData.GetFromJson<ShowedStories>(LocalSaveKey.ShowedShopStory);
        showedPreview = LocalData.GetFromJson<ShowedPreview>(LocalSaveKey.ShowedPreview);
    }

    public bool IsTutorial { get; }
    public GachaModel Gacha { get; }
    public LockyBagModel Lucky { get; }
    public EventTicketShopModel Event { get; }
    public LimitedStoreModel Store { get; }
    public ClosedShopModel ClosedShop { get; }
    public TrialShopModel Trial { get; }
    public MainCategory CurrentMainCategory { get; set; }
    public LootBoxStatusType LootBoxStatus { get; set; }

    /// <summary>The special shop has something on sale, as the list on show says.</summary>
    public bool IsShopOpen =>
        LootBoxStatus == LootBoxStatusType.Normal
        && (IsGacha(CurrentMainCategory) ? Gacha.IsShopOpen : Store.IsShopOpen(CurrentMainCategory));

    /// <summary>
    /// Built anew at each use, so it starts from the handlers and user data of that moment.
    /// </summary>
    LotteryRatioRequester Odds => new(Network, Master.Item, UserModel.OwnItem.HavingCount);

    /// <summary>A list that lies below the one on show doesn't change the tab.</summary>
    public void UpdateMainCategory(MainCategory category, LootBoxStatusType lootBoxStatus)
    {
        // With the normal list on show, a call from the Closed list leaves the tab as it is.
        if (lootBoxStatus == LootBoxStatus) CurrentMainCategory = category;
    }

    public IReadOnlyList<ThemeItem>? GetCurrentThemes() => GetThemes(CurrentMainCategory, LootBoxStatus);

    /// <summary>Null until loaded, and after a failure.</summary>
    public IReadOnlyList<ThemeItem>? GetThemes(MainCategory category, LootBoxStatusType status) => status switch
    {
        LootBoxStatusType.Closed => ClosedShop.GetThemes(category),
        LootBoxStatusType.Trial => Trial.ThemeItems,
        _ => IsGacha(category) ? Gacha.GetThemes(category) : Store.GetThemes(category),
    };

    /// <param name="isScroll">Asks for the next page of the ended themes.</param>
    public Task LoadThemeAsync(bool isScroll = false) => LoadThemeAsync(CurrentMainCategory, LootBoxStatus, isScroll);

    /// <summary>
    /// Only the ended themes heed isScroll, and the trial list is the same whatever the category.
    /// </summary>
    public Task LoadThemeAsync(MainCategory category, LootBoxStatusType status, bool isScroll = false) => status switch
    {
        LootBoxStatusType.Closed => ClosedShop.LoadThemeAsync(category, isScroll),
        LootBoxStatusType.Trial => Trial.LoadThemeAsync(),
        _ => LoadNormalThemeAsync(category),
    };

    /// <summary>The next loads of the themes on sale ask the server.</summary>
    public void ExpireThemes()
    {
        // Both are expired whatever tab is on show. The ended and the trial themes are left alone.
        Gacha.ExpireThemes();
        Store.ExpireThemes();
    }

    public Task LoadSortedThemeAsync(ItemSortingParameter param)
    {
        // The order must be set before the load that is to use it. The load starts from the first
        // page, since pages fetched in another order wouldn't fit together, and it goes to the
        // ended themes whatever LootBoxStatus says.
        ClosedShop.SetRequestParam(param);
        return ClosedShop.LoadThemeAsync(CurrentMainCategory, isScroll: false);
    }

    /// <summary>
    /// The arms are tried from the top, so the Zorido tabs win over the list kind: ZoridoShop with
    /// Closed gives the Store's Zorido position, while Shop with Closed gives that of ClosedShop.
    /// </summary>
    public float GetThemeScrollPosition(MainCategory category, LootBoxStatusType status) => (category, status) switch
    {
        (MainCategory.ZoridoShop, _) => Store.ZoridoScrollPosition,
        (MainCategory.ZoridoGacha, _) => 0,
        (_, LootBoxStatusType.Closed) => ClosedShop.GetThemeScrollPosition(category),
        (MainCategory.Shop, _) => Store.ThemeScrollPosition,
        _ => Gacha.ThemeScrollPosition,
    };

    /// <summary>The Zorido gachas and the trial themes keep none.</summary>
    public void SetThemeScrollPosition(MainCategory category, LootBoxStatusType status, float pos)
    {
        // The cases stand in the same order as in GetThemeScrollPosition and must stay so, or a
        // position would be written to one place and read from another. A pair without a case,
        // such as VoziGacha with Trial, is dropped silently.
        switch (category, status)
        {
            case (MainCategory.ZoridoShop, _): Store.ZoridoScrollPosition = pos; break;
            case (MainCategory.ZoridoGacha, _): break;
            case (_, LootBoxStatusType.Closed): ClosedShop.SetThemeScrollPosition(pos, category); break;
            case (MainCategory.Shop, LootBoxStatusType.Normal): Store.ThemeScrollPosition = pos; break;
            case (MainCategory.VoziGacha, LootBoxStatusType.Normal): Gacha.SetThemeScrollPosition(pos); break;
        }
    }

    /// <summary>True once for each theme: asking counts as showing.</summary>
    public bool NeedShowStory(string id, StoreType type, LootBoxStatusType status) =>
        status != LootBoxStatusType.Closed && !IsTutorial && showedStories.ListOf(type) is { } shown
        && MarkOnce(id, shown, LocalSaveKey.ShowedShopStory, showedStories);

    /// <inheritdoc cref="NeedShowStory"/>
    public bool NeedShowPreview(string id) => MarkOnce(id, showedPreview.shopFureai, LocalSaveKey.ShowedPreview, showedPreview);

    /// <summary>
    /// Depends on the tab and list on show, so the answer must be asked for again after either
    /// changes.
    /// </summary>
    public bool CanTrial7Gacha() =>
        LootBoxStatus == LootBoxStatusType.Normal && CurrentMainCategory == MainCategory.VoziGacha && Gacha.IsTrial7Gacha;

    public async Task<int> LoadTrial7GachaPrice()
    {
        // The price is read only after the load has ended, as before that the property would give
        // what an earlier load left.
        await Trial.LoadPriceAsync();
        return Trial.Trial7GachaPrice;
    }

    /// <summary>
    /// The present view is asked for only outside both the tutorial and the trial list.
    /// </summary>
    public Task<Ratio?> LoadGachaRatioAsync(int gachaThemeId) =>
        Odds.LoadGachaRatioAsync(gachaThemeId, isPresentView: !IsTutorial && LootBoxStatus != LootBoxStatusType.Trial);

    public Task<Ratio?> LoadLuckyBagRatioAsync(string shopId, string bagId) => Odds.LoadLuckyBagRatioAsync(shopId, bagId);

    /// <summary>The first theme of the tab that is drawn with tickets of its own.</summary>
    public ThemeItem? GetVisibleExclusiveTicketGacha(MainCategory category) => category == MainCategory.VoziGacha
        ? Gacha.GetThemes(category)?.FirstOrDefault(theme => theme.CurrencyType == Q7Define.CurrencyTicket)
        : null;

    /// <summary>
    /// Adds the stores' own condition to OffersBreachTickets, which looks only at the tab, the list
    /// and the wallet.
    /// </summary>
    public bool NeedShowingBreachTicket(MainCategory mainCategory, LootBoxStatusType lootBoxStatus) =>
        Store.CanUseBreachTicket && OffersBreachTickets(mainCategory, lootBoxStatus);

    /// <summary>Whatever the listed stores allow.</summary>
    public bool OffersBreachTickets(MainCategory mainCategory, LootBoxStatusType lootBoxStatus) =>
        mainCategory == MainCategory.Shop && lootBoxStatus != LootBoxStatusType.Closed
        && UserModel.Wallet.BreachTicket is { CanBuyTicket: true } or { HasTicket: true };

    /// <summary>Tells the server that the movie is watched.</summary>
    public async Task<bool> CanPlayMovie(int themeId) =>
        await Network.TryCallAsync(to => new Proto.Gacha.Gacha.GachaClient(to).PvPlayAsync(new ThemeIdRequest { ThemeId = themeId }))
            is not null;

    /// <summary>Books what a store or an event has given.</summary>
    public LotteryItems UpsertItems(IEnumerable<Reward> rewards, IEnumerable<Reward>? bonusItems, int rewardRank, bool isAllSameRank)
    {
        var items = new LotteryItems { RewardRank = rewardRank, IsAllSameRank = isAllSameRank };
        // Each reward gets an array of its own, so three rewards give three entries of one item.
        // AddRange runs the lazy query once; running it again would book the goods twice.
        items.MainItems.AddRange(rewards.Select(reward => new[] { Upsert(reward) }));
        // Booking comes before the filter: a bonus item without master data is still upserted and
        // is only left out of the result. No bonus at all counts as an empty list.
        items.BonusItems.AddRange((bonusItems ?? []).Select(Upsert).Where(item => item.Master is not null));
        return items;

        UserItemData Upsert(Reward reward) => UserModel.OwnItem.Upsert(reward.ItemId, reward.Qty);
    }

    /// <summary>
    /// Decides between Gacha and Store wherever the normal list is concerned, so a new tab that
    /// isn't named here goes to Store.
    /// </summary>
    static bool IsGacha(MainCategory category) => category is MainCategory.VoziGacha or MainCategory.ZoridoGacha;

    async Task LoadNormalThemeAsync(MainCategory category)
    {
        // Gacha takes no category, because one load serves both of its tabs and GetThemes picks
        // the part for each. Store loads by tab.
        await (IsGacha(category) ? Gacha.LoadThemeAsync() : Store.LoadThemeAsync(category));

        // The special shop's list brings the counts along.
        if (category != MainCategory.Shop) await Store.RefreshWaitCountAsync();
    }

    /// <summary>
    /// The list must belong to the record, since adding to the list is what changes the record that
    /// is saved. The mark is saved before the answer, so a story that is broken off still counts:
    /// the first call for "12" gives true, the next one false.
    /// </summary>
    bool MarkOnce<T>(string id, List<string> shown, LocalSaveKey key, T record)
    {
        if (shown.Contains(id)) return false;

        shown.Add(id);
        LocalData.SetToJson(key, record);
        return true;
    }

    /// <summary>
    /// Hears each failure the sub-models report, but acts only on the maintenance code. Showing
    /// other failures to the player isn't done here.
    /// </summary>
    void CheckMaintenance(GrpcClientException failure)
    {
        if (failure.StatusMessage == MaintenanceCode) onMaintenanceError();
    }
}
