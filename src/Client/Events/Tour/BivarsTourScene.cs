/*
 * Runs a visit to the season pass. Load asks the server for the tour and opens the map only within
 * its dates; otherwise it goes to the pot scene. The model holds the state: claiming, buying and
 * reloading change it, and Refresh redraws the map from it. The buttons for claiming, the pass,
 * trying on and the ways go through OnTap, which first checks that the tour is still running.
 * Waits take the Gone token, so that a flow doesn't go on after the scene has been left.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>The season pass: a map of levels and rewards, up which the player's avatars travel.</summary>
public sealed partial class BivarsTourScene : AbstractScene
{
    /// <summary>Before a walk the map stands this far short of the level.</summary>
    const float WalkScrollOffset = 100;

    const int LayoutFrames = 5;

    BivarsTourModel model = null!;
    CommonContentHandler content = null!;
    GlobalHeader? header;

    /// <summary>
    /// Only valid once a load has succeeded, which Load makes sure of before it opens the map.
    /// </summary>
    BivarsTourInfo Info => model.EventInfo!;

    /// <summary>The calls name no tour, so on a map that has run out they would claim and buy in the next one.</summary>
    bool HasEnded => TimeUtility.GetCurrentUnixTimestampMillis() >= Info.EndDate;

    /// <summary>
    /// These are loaded before the map opens, so that it doesn't appear with gaps.
    /// </summary>
    static IEnumerable<string> PicturesOf(BivarsTourBackground map) =>
    [
        .. map.MapObject1Urls, .. map.MapObject2Urls, .. map.MapObject3Urls,
        map.BackgroundUrl, map.NormalFrameUrl, map.PassFrameUrl, map.MapLevelBaseOffUrl, map.MapLevelBaseOnUrl, map.TryOnBtnUrl,
        map.BuyPassPopUpUrl, map.Line1Url, map.Line2Url, map.Line3Url, map.Line4Url, map.GoalUrl, map.ExtraGoalUrl,
    ];

    protected override async Task Load((string Key, object Value)[] args)
    {
        // Held until Load returns, which covers the opening of the map but not the arrival, as
        // that isn't awaited.
        using var indicator = await LayerHandler.HoldLoadingAsync();
        content = new CommonContentHandler(AppHandlers, AssetLoader, SoundHandler).AddTo(this);
        model = new(Master.Item.GetOrDefault, Network, UserModel);
        var info = await model.LoadEventInfoAsync().WaitAsync(Gone);
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // A failed call gives null and is treated like a tour that isn't running.
        if (info is not null && info.StartDate <= now && now <= info.EndDate) await OpenMapAsync();
        else GotoPotScene();
    }

    protected override async Task Unload()
    {
        Service.Header.ReleaseHeader(header, force: true);
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle);
        await base.Unload();
    }

    protected override void OnBack() => GotoPotScene();

    void GotoPotScene() => SceneHandler.LoadScene(SceneType.Pot);

    async Task OpenMapAsync()
    {
        await AssetLoader.RawImage.PreloadAsync(PicturesOf(Info.Background), Gone);
        SoundHandler.PlayBgm(Service.EventSkin.GetEventBgmPath(SceneType.Pot, EventBgmType.BivarsTour));
        // Has to come before the avatars are created: it sets the walk flag, which decides their
        // starting places and the scroll offset below.
        await model.CheckBivarsTourNotice().WaitAsync(Gone);
        var map = await CreateBivarsTourLayerAsync(await CreateAvatarsAsync());
        await CreateHeaderAsync();

        // The new list needs some frames to lay itself out before a scroll position can be found
        // in it.
        await Wait.Frames(LayoutFrames, Gone);
        // Before a walk the map stops 100 short of the level, and ArriveAsync scrolls the rest.
        map.Layout.UpdateScrollPos(model.Level, isInstant: true, offset: model.NeedAvatarWalkAnim ? WalkScrollOffset : 0);
        // Not awaited, so that loading ends and the player sees the animation.
        ArriveAsync(map).Forget(Gone);
    }

    async Task<BivarsTourLayer> CreateBivarsTourLayerAsync(RenderTarget travellers)
    {
        var map = await OpenAsync<BivarsTourLayer>();
        // Trying on is offered only if at least one reward suits it.
        map.Setup(Info, isTryOnActive: model.FashionPotRewardItems.Length > 0);
        map.Layout.Setup(model.PageCount, model.GetRewardLayoutData, OpenItemDetail, travellers);
        map.CloseClicked.Subscribe(_ => GotoPotScene()).AddTo(map);
        OnTap(map.ClaimClicked, () => ClaimRewardAsync(map));
        OnTap(map.PassClicked, () => OpenBuyEventPassLayerAsync(map));
        OnTap(map.TryOnClicked, OpenTryOnSelectLayerAsync);
        OnTap(map.RoutesClicked, OpenObtainExpRouteLayerAsync);
        // The pass may have been ordered on an earlier visit, and be paid for only now.
        BillingManager.UnattendedChargeObservable.Subscribe(_ => CheckPassAsync(map, isPaid: false).Forget(Gone)).AddTo(map);
        return map;
    }

    /// <summary>
    /// The end is checked at each tap, not when subscribing, since the map can stay open past it.
    /// </summary>
    void OnTap(Observable<Unit> taps, Func<Task> flow) =>
        taps.SubscribeFlow(_ => HasEnded ? LeaveEndedTourAsync() : flow()).AddTo(this);

    /// <summary>
    /// Leaves only after the notice has been waited for. The extra text follows the standard
    /// sentence.
    /// </summary>
    async Task LeaveEndedTourAsync(string more = "")
    {
        await LayerHandler.NotifyAsync(title: "", $"ツアーは終了しました。{more}").WaitAsync(Gone);
        GotoPotScene();
    }

    async Task CreateHeaderAsync()
    {
        header = await Service.Header.GetContentsHeaderAsync();
        header.ShowTab(GlobalHeader.SHOWTYPE.None);
        header.ShowHeader(true, animated: true);

        var howTo = await OpenAsync<HowToHeader>();
        // The address is read when the button is tapped, so it comes from the info loaded last.
        howTo.Setup(() => Service.ItemDetail.OpenWebViewPopup(ExternalUrlPage.Unknown, Info.HowToUrl));
        howTo.ShowContent(true);
        header.AddContent(howTo.Content);
    }

    void OpenItemDetail(RewardTap tap) => Service.ItemDetail.OpenForBivarsTour(tap.ItemId, tap.Qty, tap.IsLocked, Info.ExpUpRatio);

    /// <summary>The player may have left the map meanwhile.</summary>
    void Refresh(BivarsTourLayer map)
    {
        if (map.Live() == null) return;

        map.ShowStatus(Info);
        // The page count is passed again because the new info may have another number of levels.
        map.Layout.UpdateLayout(model.PageCount);
    }

    async Task ClaimRewardAsync(BivarsTourLayer map)
    {
        // Switches claiming off while the call runs. Refresh brings the button back from the
        // model, also after a failure, which leaves the model as it was.
        map.SetBuyPassStatus(Info.Purchased, canClaimReward: false);
        var received = await model.ClaimRewardAsync().WaitAsync(Gone);
        // Null after a failure and an empty list both skip the presentation.
        if (received is [_, ..]) await OpenItemGetLayerAsync(received);
        Refresh(map);
    }

    async Task OpenItemGetLayerAsync(UserItemData[] received)
    {
        // A single item gets the short animation; several are shown together as a loot box result.
        if (received is [var only])
        {
            await Callbacks.WaitAsync(done => Service.ItemGetAnimation.PlayGet(only, done), Gone);
            return;
        }

        // Each item becomes a group of its own: three items give three arrays of one.
        var items = new LotteryItems { MainItems = [.. received.Select(item => new[] { item })] };
        using var result = new LootboxAnimResult(LayerHandler, Service.ItemGetAnimation, items, luckyBag: true, skipDisplayItemGet: false);
        await Callbacks.WaitAsync(result.PlayClaimed, Gone);
    }

    async Task OpenBuyEventPassLayerAsync(BivarsTourLayer map)
    {
        // An owner sees all rewards still to be claimed. Others see only the premium ones of the
        // levels they have reached, which the pass would bring at once.
        var listed = model.WithRecords(Info.Purchased ? model.UnclaimedRewards : model.UnclaimedPremRewards);
        var popup = await OpenAsync<BivarsTourBuyPassPopupLayer>();
        popup.Setup(listed, Info.Purchased, Info.PassProductInfo.Price, Info.Background.BuyPassPopUpUrl, OpenItemDetail);
        popup.LawClicked.Subscribe(_ => Service.ItemDetail.OpenWebViewPopup(ExternalUrlPage.Transaction, url: "")).AddTo(popup);
        // The end is checked again here, as the popup may have been open for long since the tap
        // that opened it.
        popup.BuyClicked.Subscribe(_ =>
        {
            if (HasEnded) LeaveEndedTourAsync().Forget(Gone);
            else content.VoziShop.BuyDirectProduct(Info.PassProductInfo, isPaid => CheckPassAsync(map, isPaid).Forget(Gone), Info.EndDate);
        }).AddTo(popup);
        await popup.WaitClosedAsync(Gone);
    }

    /// <summary>Shows the pass once it has been bought, and closes its offer. The tour may have ended before the payment.</summary>
    async Task CheckPassAsync(BivarsTourLayer map, bool isPaid)
    {
        // Both the purchase callback and the observer of unattended charges lead here, so the pass
        // may already be known.
        if (Info.Purchased) return;
        if (HasEnded)
        {
            // Only a player who has just paid is told that the rewards are in the gift box.
            await LeaveEndedTourAsync(isPaid ? "\nごほうびは\nギフトボックスに届いています。" : "");
            return;
        }

        // If the reload succeeds, the server's answer counts. If it fails, a payment is marked
        // locally, and without one nothing changes.
        if (await model.LoadEventInfoAsync().WaitAsync(Gone) is null && isPaid) model.MarkPurchased();
        if (!Info.Purchased) return;

        // The popup may be closed by now, or never have been open.
        LayerHandler.Find<BivarsTourBuyPassPopupLayer>()?.Close();
        Refresh(map);
    }

    /// <summary>After a failure it shows the ways that were loaded last, if there are any.</summary>
    async Task OpenObtainExpRouteLayerAsync()
    {
        if (!await model.LoadObtainExpRouteInfoAsync().WaitAsync(Gone) && model.ObtainExpRouteLayoutData.Count == 0) return;

        var ways = await OpenAsync<BivarsTourObtainExpRouteLayer>();
        ways.Setup(model.ObtainExpRouteLayoutData, OpenItemDetail);

        // Each way brings points so many times a day.
        TimeUtility.GetNewDayObservable().Subscribe(_ => RenewAsync().Forget(ways.Gone)).AddTo(ways);

        // Bound to the layer, not the scene, so it stops when the list is closed. A failure leaves
        // the shown list as it is.
        async Task RenewAsync()
        {
            if (await model.LoadObtainExpRouteInfoAsync().WaitAsync(ways.Gone)) ways.Setup(model.ObtainExpRouteLayoutData, OpenItemDetail);
        }
    }

    async Task OpenTryOnSelectLayerAsync()
    {
        // Held in a local, so the choice keeps to this list even if the model reloads meanwhile.
        // The filter below takes the pots when isPot is true and all other items when it is false.
        var items = model.FashionPotRewardItems;
        (await OpenAsync<LootboxTryOnSelectLayer>()).Offer(AppHandlers, [.. items.Select(item => item.Category)], isPot => new TryOnData
        {
            OnBackScene = SceneType.BivarsTour,
            TryOnItemIds = [.. items.Where(item => item.Category == ItemCategory.Pot == isPot).Select(item => item.Id)],
        });
    }
}
