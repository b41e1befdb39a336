namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Tutorial;

/// <summary>
/// The shop: lists of themes, and one theme's detail screen at a time over a stage. Its screens only report what the player does;
/// the scene turns that into work. A <see cref="ShopDestination"/> as scheme parameter says what opens first.
/// </summary>
public sealed partial class ShopScene : AbstractScene
{
    /// <summary>A <see cref="TurnTrial7GachaReply"/> that the player has neither bought nor given up.</summary>
    public const string TrialResultArgument = "trial_result";

    const double FadeTime = 0.25;

    [FromTemplate] Camera sceneCamera = null!;
    [FromTemplate] Camera subCamera = null!;
    [FromTemplate] ShopAvorinController avorinController = null!;
    [FromTemplate] ShopPotItemHolder potItemHolder = null!;

    /// <summary>Owns all that one stay makes, subscribes and starts. The scene outlives it when it is loaded anew.</summary>
    Node? stay;

    CommonContentHandler content = null!;
    ShopModel model = null!;
    ShopSelectorUtility selectorUtility = null!;
    ShopDestination destination = new();

    /// <summary>Null once the first tutorial is over.</summary>
    GachaProcess? tutorialProcess;

    /// <summary>Null while the lists show.</summary>
    IShopSelector? shopSelector;

    /// <summary>What opens the locked page on show; empty if it has no lock.</summary>
    string currentInvitationId = "";

    bool isFading;

    /// <summary>Fires when the player leaves the shop. Every flow ends with it.</summary>
    CancellationToken Left => stay?.Gone ?? new(canceled: true);

    bool IsAnimating => animPlayer is { Disposable: true };

    protected override async Task Load((string Key, object Value)[] args)
    {
        await ReloadAsync(reloadAsset: true);
        stay = new Node("stay", Node);
        content = new CommonContentHandler(AppHandlers, AssetLoader, SoundHandler).AddTo(stay);
        content.VoziShop.InvitationObservable.Subscribe(OnInvitation).AddTo(stay);
        Service.Tutorial.SetRandomVisitAction(content.Visit.RandomVisit);
        reproductGachaEventHandler = new ReproductGachaEventHandler(AppHandlers, avorinController, potItemHolder).AddTo(stay);
        TemporaryData.Remove(TemporaryKey.ReproductGachaEvent);
        exchangeEventTicketService = new ExchangeEventTicketService(AppHandlers, content.Inventory).AddTo(stay);

        var trialResult = args.Last<TurnTrial7GachaReply>(TrialResultArgument);
        destination = ShopDestination.Parse(SchemeParameter, Master.Setting.Store!.DefaultZoridoStoreId);
        if (trialResult is not null) destination = destination with { ListKind = LootBoxStatusType.Trial };
        var listKind = destination.IsValidTerm ? destination.ListKind : LootBoxStatusType.Closed;
        model = new ShopModel(AppHandlers, destination.Category, OnClose, listKind, exchangeEventTicketService.UpdateRemainCount)
            .AddTo(stay);
        BackKeyIgnore = model.IsTutorial;
        tutorialProcess = model.IsTutorial ? new GachaProcess(LayerHandler).AddTo(stay) : null;
        if (destination is { ThemeId: not 0, Event: StoreType.None }) tutorialProcess?.SkipTutorial();

        var isBackFromTryOn = SceneHandler.BeforeScene is SceneType.Dressup or SceneType.PotLayout;
        if (isBackFromTryOn && TemporaryData.Get<ItemSortingParameter>(TemporaryKey.ClosedGachaFilter) is { } filter)
            model.ClosedShop.SetRequestParam(filter);

        SetUpStage();
        await OpenHeadersAsync();
        using (AssetLoader.Hurry()) await OpenFirstScreenAsync(trialResult).WaitAsync(Left);
    }

    protected override async Task Unload()
    {
        BackKeyIgnore = false;
        Service.Tutorial.SetRandomVisitAction(null);
        shopSelector?.Dispose();
        shopSelector = null;
        stay?.Destroy();
        currentInvitationId = "";
        isFading = false;
        ForgetDraw();
        avorinController.DisposeRenderTextureMode();
        avorinController.Clear();
        potItemHolder.Dispose();
        ForgetHeaders();
        Service.Header.CloseHeader(force: true);
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle);
        await base.Unload();
    }

    protected override void OnBack()
    {
        if (Left.IsCancellationRequested || isFading || IsAnimating || model.IsTutorial) return;

        if (shopSelector is null) OnClose();
        else if (shopSelector.OnBack()) OnSelectAction("/close", "");
    }

    protected override void SchemeAction(string scheme) => content.VoziShop.OpenScheme(scheme, OnClosePackageShop);

    void SetUpStage()
    {
        selectorUtility = new(
            avorinController, potItemHolder, Master.Item, AssetLoader.Animation, AssetLoader.PotItem, SoundHandler,
            Service.EventSkin.GetEventBgmPath);
        avorinController.Initilize(Master, AssetLoader.Animation, UserModel.Account.MaxCount, CellSettings);
        potItemHolder.Setup(AssetLoader, Master.Item, LayerHandler.SafeAreaSize, headerHeight: 0, new CellMap(CellSettings), SoundHandler);
    }

    async Task OpenFirstScreenAsync(TurnTrial7GachaReply? trialResult)
    {
        if (trialResult is not null)
        {
            ResumeTrial(trialResult);
            return;
        }
        if (destination is { ThemeId: not 0, Event: StoreType.None })
        {
            if (destination.ListKind == LootBoxStatusType.Trial) OnSelectTheme($"{destination.ThemeId}", destination.StoreCategory);
            else await OpenGachaDetail(destination.ThemeId, destination.TermStatus, destination.UndoStoreId);
            return;
        }

        if (destination.LuckyShopId != "")
        {
            await model.Store.LoadThemeAsync(MainCategory.Shop);
            await OpenLuckyShop(destination.LuckyShopId, reload: false, destination.TermStatus);
            return;
        }

        if (destination.StoreId != "")
        {
            await OpenStoreDirectly(destination.StoreId, destination.StoreCategory, destination.IsValidTerm);
            return;
        }

        if (destination.Event is StoreType.EventTicketLottery or StoreType.CampEvent)
        {
            await OpenTicketEventAsync(destination.Event);
            return;
        }

        await OpenListsWithMusicAsync();
        if (destination.Event == StoreType.ReproductGachaEvent) await OpenReproductGachaEvent(destination.GoesOn);
        SchemeAction(SchemeParameter);
    }

    /// <summary>A ticket alone means that the lottery runs; with a catalog ticket it is the camp.</summary>
    async Task OpenTicketEventAsync(StoreType wanted)
    {
        await model.Store.LoadThemeAsync(MainCategory.Shop);
        var isCamp = wanted == StoreType.CampEvent;
        var runs = model.Store.CurrentEventTicketInfo is { Ticket.ItemId: not "" } tickets && HasCatalogTicket(tickets) == isCamp;
        if (runs)
        {
            await SetupEventTicketHeader(MainCategory.Shop);
            await (isCamp ? OpenCampEvent(destination.TermStatus, destination.GoesOn) : OpenEventTicketLottery(destination.TermStatus));
            return;
        }

        await OpenListsWithMusicAsync();
        var popup = await OpenAsync<PopupLayer>(LayerType.Middle);
        popup.NotifyAsync(title: "", isCamp ? "わくわくキャンプは\n現在開催期間外です" : "ぐるぐるチャンスは\n現在開催期間外です").Forget(Left);
    }

    /// <summary>Leaves the shop.</summary>
    void OnClose()
    {
        if (IsAnimating) return;

        if (!model.IsTutorial) TemporaryData.Remove(TemporaryKey.ClosedGachaFilter);
        SceneHandler.LoadScene(model.IsTutorial ? SceneType.Dressup : SceneType.Pot);
    }

    void OnInvitation(string invitationId)
    {
        model.Gacha.ExpireThemes();
        model.Store.ExpireThemes();
        ReloadLootboxTheme().Forget(Left);

        // Another page's invitation leaves this one as it is, be it locked or open.
        if (invitationId == currentInvitationId) shopSelector?.ResetStatus(isLocked: false);
    }

    void StartFaded(Func<Task> work) => Fade(work).Forget(Left);

    /// <summary>Changes screens behind a cover, one change at a time. If the work fails, the lists show in its place.</summary>
    async Task Fade(Func<Task> work)
    {
        var left = Left;
        while (isFading) await Wait.Frames(1, left);
        isFading = true;
        FadeLayer? cover = null;
        try
        {
            cover = await OpenAsync<FadeLayer>(LayerType.Front);
            await cover.FadeIn(FadeType.In, FadeTime).WaitAsync(left);
            using (AssetLoader.Hurry()) await work().WaitAsync(left);
        }
        catch when (!left.IsCancellationRequested)
        {
            LayerHandler.ClearLoading();
            await CloseToListsAsync();
            throw;
        }
        finally
        {
            if (!left.IsCancellationRequested && cover.Live() is not null) await cover!.FadeOut(FadeType.Out, FadeTime);
            if (!left.IsCancellationRequested) isFading = false;
        }
    }

    void PlayShopMusic() => SoundHandler.PlayBgm(Service.EventSkin.GetCurrentBgmPath(SceneType.Shop));

    void OpenItemDetail(string id) => Service.ItemDetail.Open(id, allowGotoShop: false);

    ReadOnlyReactiveProperty<WishType> GetWishedProperty(string id) => UserModel.Wishlist.GetWishedProperty(id);

    /// <summary>The pet would walk through the picture of a pair.</summary>
    void ChangeSelfMotionDisplay(bool isPair) => potItemHolder.ShowPet(!isPair);
}
