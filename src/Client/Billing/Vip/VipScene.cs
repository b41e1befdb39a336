/*
 * Runs one visit to the VIP room, from the month id in the link to the received gift. Load fetches
 * the month's detail into a fresh VipModel and builds the room only if that has succeeded;
 * otherwise Open leaves for the Pot scene, so Detail may be used only after a successful load.
 * Taps on the gift's items toggle model.SelectedItems and dress the avatars. The confirm button
 * opens a popup from which ReceiveAsync sends the picks, plays the movie, shows the items and puts
 * the room into its final state.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.VipMonth;
using Varnel.Ostrel.Shop;

/// <summary>The VIP room: the player picks from the month's gift, sees the picks on the avatars, and receives them.</summary>
public sealed partial class VipScene : AbstractScene
{
    /// <summary>Where the player picks this many, a pick is final.</summary>
    const int LockingPicks = 3;
    const double ResetDelay = 0.1;

    [FromTemplate] Camera sceneCamera = null!;

    readonly OneAtATime receiving = new();

    /// <summary>Owns all that one visit makes and starts.</summary>
    VipModel model = null!;
    DressupMainLayer? dressupLayer;
    VipMainLayer vipMainLayer = null!;
    VipFooter vipFooter = null!;
    GlobalHeader? contentHeader;
    ShopStoryHeader storyHeader = null!;

    VipMonthDetailReply Detail => model.CurrentDetail!;

    /// <summary>
    /// From vip_month_id=12 comes 12. A parameter without the prefix, or with a comma in it, gives
    /// an empty id.
    /// </summary>
    static string MonthOf(string parameter) =>
        parameter.StartsWith(VipDefine.MonthParameter, StringComparison.Ordinal) && !parameter.Contains(',') ? parameter.Split('=')[1] : "";

    protected override async Task Load((string Key, object Value)[] args)
    {
        await ReloadAsync(reloadAsset: true);
        SoundHandler.PlayBgm(Service.EventSkin.GetCurrentBgmPath(SceneType.Vip));
        model = new(AppHandlers);
        await model.LoadDetailAsync(MonthOf(SchemeParameter));
        if (model.CurrentDetail is not null) await OpenVipAsync();
    }

    protected override void Open()
    {
        if (model.CurrentDetail is null) SceneHandler.LoadScene(SceneType.Pot);
    }

    protected override async Task Unload()
    {
        // May still be null, as Load makes the model only after the assets have been reloaded. It
        // goes before the layers because the avatars and the waiting flows are tied to it.
        model?.Dispose();
        Service.Header.ReleaseHeader(contentHeader, force: true);
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle);
        await base.Unload();
    }

    protected override void OnBack()
    {
        // The footer's close button comes here too, so it is held back just like the back action
        // while the gift is being received or the dress-up layer animates. Before that layer is
        // open, its null doesn't block.
        if (!receiving.IsBusy && dressupLayer is not { AnimationPlaying: true }) SceneHandler.LoadScene(SceneType.Pot);
    }

    async Task OpenVipAsync()
    {
        contentHeader = await Service.Header.GetContentsHeaderAsync();
        contentHeader.ShowTab(GlobalHeader.SHOWTYPE.None);
        storyHeader = await OpenAsync<ShopStoryHeader>();
        storyHeader.Clicked.SubscribeFlow(PlayStoryAsync).AddTo(storyHeader);
        storyHeader.ShowContent(show: true);
        contentHeader.AddContent(storyHeader.Content);

        // The avatars come first because dressupLayer.Setup takes the avorins that this call
        // fills.
        await CreateAvorinsAsync();
        vipMainLayer = await OpenAsync<VipMainLayer>();
        vipMainLayer.Setup(Master, Detail, OnTapVipItem);
        dressupLayer = await OpenAsync<DressupMainLayer>(LayerType.Back, SubLayerType.VipDressup);
        dressupLayer.Setup(sceneCamera, avorins, SelectType.Wearing, footerHeight: 0);
        dressupLayer.EnablePinch = false;

        vipFooter = await OpenAsync<VipFooter>();
        vipFooter.Setup(UserModel.Account);
        vipFooter.ConfirmClicked.SubscribeFlow(ConfirmPicksAsync).AddTo(vipFooter);
        vipFooter.CloseClicked.Subscribe(_ => OnBack()).AddTo(vipFooter);
        vipFooter.ClosetClicked.Subscribe(_ => SceneHandler.LoadScene(SceneType.Dressup)).AddTo(vipFooter);
        vipFooter.TryOnClicked.SubscribeFlow(ChooseTryOnAsync).AddTo(vipFooter);
        // The check also marks the month's story as shown, so it must not be called merely to ask.
        // After that, the header's button plays it.
        if (model.NeedShowVipMonthStory()) await PlayStoryAsync();
    }

    async Task PlayStoryAsync()
    {
        if (Master.ShopStory.GetOrDefault(Detail.StoryId) is { } story)
            (await OpenAsync<ShopStoryLayer>()).Play(story.ImageUrl, story.Text, avatarCoordinates: null, layouts: null);
    }

    void OnTapVipItem(int distId)
    {
        if (Detail.VipItemList.FirstOrDefault(item => item.DistId == distId) is not { } entry) return;

        // With a maximum of 2, a picked item can be released, and an unpicked one can be taken
        // while fewer than 2 are picked; at 2 its button is disabled, with a hint to release
        // another. With a maximum of 3, a picked item's button is disabled too.
        var (button, isEnabled, attention) = model.SelectedItems.Contains(entry) switch
        {
            true when Detail.MaxSelectNum == LockingPicks => ("選択済", false, ""),
            true => ("選択解除", true, ""),
            false when model.SelectedItems.Count < Detail.MaxSelectNum => ("選択する", true, ""),
            false => ("選択する", false, "選択できる上限に達しているため、他のアイテムを解除してください"),
        };
        Service.ItemDetail.OpenForVipItem(
            entry.Reward.ItemId, button, isEnabled, $"{entry.Reward.Qty}個", entry.Desc, attention,
            () => SelectVipItemAsync(entry).Forget(model.Gone));
    }

    async Task SelectVipItemAsync(VipMonthItemInfo entry)
    {
        var picks = model.SelectedItems;
        // Remove tells whether the entry was there, so one call separates a release from a new
        // pick.
        var isPick = !picks.Remove(entry);
        if (isPick) picks.Add(entry);
        await TryOnAsync(entry.Reward, isPick);

        // Counted after the wait, so picks made while the avatars were changing are included.
        // Confirming needs the exact number, not just one pick.
        vipMainLayer.SetRemainNum(Detail.MaxSelectNum - picks.Count);
        vipFooter.CanConfirm = picks.Count == Detail.MaxSelectNum;
        // The slots follow the order of VipItemList, so the entry's place finds its icon. It is
        // null where the gift has more entries than slots.
        var icon = vipMainLayer.GetVipItem(Detail.VipItemList.IndexOf(entry));
        icon?.Mark(ItemShow.SelectVip, isPick);
    }

    /// <summary>
    /// Takes the whole gift along, not just the picks, and a way back that MonthOf can read, so the
    /// player returns to the same month.
    /// </summary>
    async Task ChooseTryOnAsync() => (await OpenAsync<LootboxTryOnSelectLayer>()).Offer(
        AppHandlers, [.. Detail.VipItemList.Select(entry => Master.Item.GetCategory(entry.Reward.ItemId))], _ => new TryOnData
        {
            OnBackScene = SceneType.Vip,
            OnBackScheme = VipDefine.MonthParameter + model.CurrentVipMonthId,
            TryOnItemIds = [.. Detail.VipItemList.Select(entry => entry.Reward.ItemId)],
        });

    async Task ConfirmPicksAsync()
    {
        var popup = await OpenAsync<VipPopupLayer>();
        popup.Setup(model.SelectedItems, Master.Item.GetOrDefault, () => receiving.TryAsync(() => ReceiveAsync(popup)).Forget(model.Gone));
    }

    async Task ReceiveAsync(VipPopupLayer popup)
    {
        // Null means that the server hasn't taken the picks, an empty array that nothing was
        // granted; both leave the popup open and the picks as they were. When the visit ends,
        // WaitAsync gives up only the waiting: SelectAsync runs on and books the items by itself.
        if (await model.SelectAsync().WaitAsync(model.Gone) is not { Length: > 0 } granted) return;

        // The gift is granted now, so the button goes before the movie and the item screens, which
        // take time.
        vipFooter.HideConfirmButton();
        popup.Close();
        await PlayMovieAsync();
        foreach (var item in granted.Where(item => item.Master is not null))
        {
            var screen = await OpenAsync<ItemGetLayer>(LayerType.Front);
            // The next one opens before this one's curtain has gone, or everything would flash in between.
            await screen.AnswerAsync<Unit>(answer => screen.PlayForGift(item, () => answer(Unit.Default))).WaitAsync(model.Gone);
        }

        vipFooter.SetComplete();
        storyHeader.Close(force: true);
        Service.Header.ReleaseHeader(contentHeader, force: false);
        vipMainLayer.SetComplete();
        Service.QuestNotice.CheckProgress();
    }

    /// <summary>Behind it the avatars change back into their own outfits.</summary>
    async Task PlayMovieAsync()
    {
        var movie = await OpenAsync<VipGetAnimLayer>();
        await movie.SetupAsync(UserModel.Fashion.GetCoordinatesEmptyHanded());
        // SetupAsync ends as the movie begins; the short wait lets it cover the room before the
        // clothes change. ResetCoordinate doesn't wait for the dressing, which goes on while the
        // movie plays.
        await Wait.Seconds(ResetDelay, model.Gone);
        ResetCoordinate();
        await movie.WaitClosingAsync(model.Gone);
    }
}
