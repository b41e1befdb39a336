/*
 * Leads through the camp's screens, fed by one reply and a live count of the tickets used.
 * OpenScreensAsync creates the avatars and the top and ties its buttons to the lists and the
 * catalog; Greet lands the avatars and starts their waving. The live count drives the next bonus
 * on the top, the remainder in the challenge's list and the marks of its rows. Requests to the
 * shop around it go out as a ShopAction or through fadeAction.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventTicketLottery;
using Varnel.Ostrel.Shop;

/// <summary>Runs the camp's screens: its top, the lists of prizes and of the challenge, and the catalog. It calls no server.</summary>
/// <param name="fadeAction">Starts a step behind the shop's fade.</param>
public sealed partial class CampEventSelector(
    IAppHandlers handlers, AssetHandler assetHandler, ShopSelectorUtility stage, GetCampEventInfoReply eventInfo,
    ReadOnlyReactiveProperty<int> totalUsedTicketCount, Action<Func<Task>> fadeAction)
    : AbstractTicketSelector(handlers, stage, StoreType.CampEvent)
{
    const float BlendTime = 0.2f, WaveInterval = 5;

    /// <summary>
    /// Zipped with the avatars, so the order matters: the first clip belongs to the first avatar.
    /// </summary>
    static readonly string[] WaveClips = ["COMM6_66_wavehand_A", "COMM6_67_wavehand_B"];

    LootboxCharacterLayer characterLayer = null!;

    /// <summary>The avatars wave now and then until it is cancelled.</summary>
    CancellationTokenSource? waving;

    protected override (EventBgmType Event, BgmType Plain) Music => (EventBgmType.CampEvent, BgmType.Lootbox);

    string TicketId => eventInfo.EventTicketInfo?.Ticket?.ItemId ?? "";

    /// <summary>Steps whose reward has no master record are left out.</summary>
    List<CampChallengeQuestItemInfo> QuestList => field ??=
    [
        .. from step in eventInfo.ChallengeRewardList
           from reward in ItemAmount.Of([step.Reward], Master.Item.GetOrDefault)
           select new CampChallengeQuestItemInfo(reward, TicketId, step.NeedConsumeCnt, totalUsedTicketCount),
    ];

    public override bool OnBack()
    {
        // While the catalog is open the press is spent on closing it, and the result is false.
        if (isOpenCatalog) fadeAction(CloseCatalogListAsync);
        return !isOpenCatalog;
    }

    protected override async Task OpenScreensAsync()
    {
        await CreatePelorinAsync();
        var top = await ShowAsync<CampEventTopLayer>();
        top.Setup(eventInfo);
        top.GotoRewardListButtonObservable.SubscribeFlow(OpenRewardListAsync).AddTo(top);
        top.GotoCatalogButtonObservable.Subscribe(_ => fadeAction(OpenCatalogList)).AddTo(top);
        top.GotoQuestButtonObservable.SubscribeFlow(() => OpenChallengeQuestListAsync(canGotoCatalog: true)).AddTo(top);
        // A reactive property sends its current value on subscription, so the bonus is filled in
        // at once and then follows each change until the top is gone.
        totalUsedTicketCount.Subscribe(used => top.SetNextBonusItem(NextStep(used)?.Reward)).AddTo(top);

        characterLayer = await OpenCharacterLayerAsync(frontImageUrl: "");
        characterLayer.UpdatePelorinImageAnchor(Align.Center);
        await OpenFooterAsync(canTurn: true);
    }

    protected override void Greet()
    {
        foreach (var (avatar, landing, wave) in Avatars.Avorins.Zip(ShopAvorinController.LandingClips, WaveClips))
            avatar.PlayAnimations([landing, wave], BlendTime);
        // The greeting already ends in a wave, so the loop lets one interval pass before its own
        // first.
        StartWaving(atOnce: false);
    }

    protected override void OnClear()
    {
        // The loop has no end of its own and would go on after the screens are cleared.
        waving?.Cancel();
        base.OnClear();
    }

    /// <summary>
    /// The first step not yet reached, which needs the steps in rising order. With steps at 10, 30
    /// and 50, a count of 30 gives the step at 50, and a count of 50 gives null.
    /// </summary>
    CampChallengeQuestItemInfo? NextStep(int used) => QuestList.Find(step => used < step.NeedTicketCount);

    async Task CreatePelorinAsync()
    {
        await CreatePairAsync();
        Avatars.UpdatePositionForCampEvent();
    }

    void StartWaving(bool atOnce)
    {
        // Cancelling the old loop first keeps two from playing clips over each other.
        waving?.Cancel();
        waving = new();
        WaveAsync(waving.Token).Forget(waving.Token);

        async Task WaveAsync(CancellationToken stop)
        {
            if (!atOnce) await Wait.Seconds(WaveInterval, stop);
            while (true)
            {
                foreach (var (avatar, clip) in Avatars.Avorins.Zip(WaveClips)) avatar.PlayAnimationOneShot(clip);
                await Wait.Seconds(WaveInterval, stop);
            }
        }
    }

    async Task OpenRewardListAsync()
    {
        var list = await ShowAsync<CampEventRewardListLayer>();
        var tiers = eventInfo.GachaItemList.Select(tier => (tier.Rank, ItemAmount.Of(tier.ItemList, Master.Item.GetOrDefault)));
        list.Setup(tiers, OnSelectItem);
    }

    /// <summary>It opens on the last step that has been reached.</summary>
    async Task OpenChallengeQuestListAsync(bool canGotoCatalog)
    {
        // Must be asked before ShowAsync, after which the list would be found in any case. A list
        // that was open already has its subscriptions, and going on would double them.
        var wasOpen = LayerHandler.Find<CampEventQuestListLayer>() is not null;
        // With steps at 10, 30 and 50 and 30 tickets used, two are reached and the focus is row 1,
        // the step at 30. With none reached, Math.Max turns -1 into row 0.
        var reached = QuestList.TakeWhile(step => step.NeedTicketCount <= totalUsedTicketCount.CurrentValue).Count();
        var list = await ShowAsync<CampEventQuestListLayer>();
        list.Setup(eventInfo, QuestList, focusRow: Math.Max(0, reached - 1), OnSelectItem, canGotoCatalog);
        Action(new ShopAction.KeepHeaders(EventHeaders.CatalogTicket));
        if (wasOpen) return;

        // 12 used of 30 leaves 18. After the last step NextStep is null, which makes the whole
        // difference null and the text's count 0.
        totalUsedTicketCount.Subscribe(used => list.SetRemainToNextCountText(NextStep(used)?.NeedTicketCount - used ?? 0)).AddTo(list);
        if (!canGotoCatalog) return;

        list.GotoCatalogButtonObservable.Subscribe(_ => fadeAction(OpenCatalogList)).AddTo(list);
        // Only for a list opened from the top. Over the catalog the headers stay as ShowView has
        // set them.
        list.OnCloseAction(() => Action(new ShopAction.KeepHeaders(EventHeaders.All)));
    }
}
