/*
 * Opens, fills and switches the three lists of themes: on sale, ended and trial.
 * CurrentMainCategory and LootBoxStatus in the model say which tab of which list is in front, and
 * they are set before loading so that a late answer can be told from a current one. OpenThemeLayer
 * puts up the list on sale and, if the player last had another kind, that one over it. A tapped
 * tab goes through OnCategorySelected to ShowListAsync, which fills the list and then fits the
 * headers to it. The lists aren't held in fields but looked up among the open layers.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;
using static LootBoxStatusType;

// The lists of themes. The ended and the trial themes open over those on sale.
partial class ShopScene
{
    /// <summary>
    /// Looked up at each read and null while the list isn't open, for instance after
    /// RemoveThemeLists, so results must be checked again after an await.
    /// </summary>
    LootboxThemeList? ThemeList => LayerHandler.Find<LootboxThemeList>();
    LootboxThemeListClosed? ClosedThemeList => LayerHandler.Find<LootboxThemeListClosed>();
    LootboxThemeListTrial? TrialThemeList => LayerHandler.Find<LootboxThemeListTrial>();

    /// <summary>The lists of the kind that the player last had, and the shop's own music.</summary>
    Task OpenListsWithMusicAsync()
    {
        PlayShopMusic();
        return OpenThemeLayer(model.LootBoxStatus);
    }

    /// <summary>
    /// The list on sale opens whatever the status asked for, since the other two lie over it and
    /// closing them leads back to it.
    /// </summary>
    async Task OpenThemeLayer(LootBoxStatusType lootBoxStatus)
    {
        UpdateTitle(StoreType.None);
        foreach (var header in ShopActionHeaders) header.ShowContent(show: false, force: true);

        // At a set time the Zorido store takes the place of the Zorido gacha.
        var hasStore = Master.Setting.Store!.ZoridoStoreStartTime.ToUniversalTime() <= TimeUtility.CurrentUtc;
        var hidden = hasStore ? MainCategory.ZoridoGacha : MainCategory.ZoridoShop;
        // A remembered tab that is now hidden is exchanged for its counterpart: once the store has
        // started, ZoridoGacha becomes ZoridoShop, and before that the reverse.
        if (model.CurrentMainCategory == hidden) model.CurrentMainCategory = hasStore ? MainCategory.ZoridoShop : MainCategory.ZoridoGacha;

        // The wanted status lives on in the parameter. The model has to say Normal here, because
        // OnOpenClosedTheme returns at once otherwise.
        model.LootBoxStatus = Normal;
        await model.LoadThemeAsync().WaitAsync(Left);
        var list = await OpenAsync<LootboxThemeList>();
        list.Setup(OnClose, () => OnOpenClosedTheme(isBackFromDetail: false).Forget(Left), OnOpenPremiumNote);
        list.Updater.Setup(model.CurrentMainCategory, hidden, OnCheckSpecialGachaUnlockLv, tab => SelectTab(tab, Normal));
        list.SetTutorialMode(model.IsTutorial);
        await ShowListAsync(model.CurrentMainCategory, Normal);
        // In the tutorial the method ends inside this block, so neither the ended nor the trial
        // themes open. Null themes mean that loading failed, and then the tutorial is given up.
        if (tutorialProcess is not null)
        {
            // The tutorial's list has neither tabs nor a way out.
            if (model.GetThemes(model.CurrentMainCategory, Normal) is null) TutorialScene.GiveUp(Provider);
            else tutorialProcess.GuideTheme();
            return;
        }

        // Passing true for isBackFromDetail leaves out the list's transition and, for the ended
        // themes, lets the list open during a fade.
        if (lootBoxStatus == Trial) await OnOpenTrialTheme(isBackFromDetail: true);
        else if (lootBoxStatus == Closed) await OnOpenClosedTheme(isBackFromDetail: true);
        else if (model.CanTrial7Gacha()) OpenTrialConfirmPopUp().Forget(Left);
    }

    /// <summary>A detail screen takes their place.</summary>
    void RemoveThemeLists()
    {
        // The list on sale lies in the Back layer and the other two in Middle, hence two calls.
        LayerHandler.ForceRemoveLayer(LayerType.Back, SubLayerType.LootboxTheme);
        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.LootboxThemeClosed, SubLayerType.LootboxThemeTrial);
    }

    /// <summary>Tells the player if the level is too low for the tab.</summary>
    bool OnCheckSpecialGachaUnlockLv(MainCategory category)
    {
        // Tabs other than Shop pass without a look at the level.
        if (category != MainCategory.Shop || UserModel.Tutorial.IsOpenSpecialGacha(out var level)) return true;

        Service.Tutorial.LimitedByLevelPopup(level);
        return false;
    }

    void SelectTab(MainCategory category, LootBoxStatusType status) => OnCategorySelected(category, status).Forget(Left);

    async Task OnCategorySelected(MainCategory category, LootBoxStatusType status)
    {
        // Set before the load, so that the test after it can compare the model with what was asked
        // for here and drop an answer that came too late.
        model.UpdateMainCategory(category, status);
        await model.LoadThemeAsync(category, status).WaitAsync(Left);

        // The player may have chosen another tab, or a theme, meanwhile.
        if (model.CurrentMainCategory == category && model.LootBoxStatus == status && shopSelector is null)
            await ShowListAsync(category, status);
    }

    async Task ShowListAsync(MainCategory category, LootBoxStatusType status)
    {
        // The list is filled even after a failed load, so that it can show the themes as missing;
        // the headers then stay as they were.
        var isLoaded = FillList(category, status);
        // After a failed load both badges are off, whatever the store's state says.
        if (status == Normal) ThemeList?.UpdateShopBadge(isLoaded && model.IsShopOpen, isLoaded && model.Store.IsPremiumNoteOpen());
        if (!isLoaded) return;

        if (status == Normal)
        {
            ShowCurrency(category);
            // Awaited one after the other, as these may each make headers that share the same row.
            await SetupEventTicketHeader(category);
            await SetShowExclusiveTicketHeader(category, show: category == MainCategory.VoziGacha);
            if (category == MainCategory.VoziGacha) UserEventTracker.TrackEvent(UserEvent.OpenGachaList);
            if (category == MainCategory.Shop) SetupPremiumOpenInfo();
        }

        // The one header that the ended and the trial lists adjust as well; the rest belong to the
        // list on sale.
        await SetShowBreachTicketHeader(model.OffersBreachTickets(category, status));
    }

    /// <summary>False if the themes couldn't be loaded.</summary>
    bool FillList(MainCategory category, LootBoxStatusType status)
    {
        // Null means not loaded and an empty result means loaded without themes. The list gets an
        // empty array in both cases, and IsMissing tells them apart.
        var themes = model.GetThemes(category, status);
        var param = new ThemeListUpdateParam(category, themes ?? [], OnSelectTheme)
        {
            IsMissing = themes is null,
            CurrentPosition = status == Trial ? 0 : model.GetThemeScrollPosition(category, status),
            OnChangePosition = position => model.SetThemeScrollPosition(category, status, position),
        };
        if (status == Closed) ClosedThemeList?.InitTheme(param, model.ClosedShop.IsValidFilter);
        else if (status == Trial) TrialThemeList?.Updater.InitTheme(param);
        else
        {
            // A copy of param with what only the list on sale uses: waiting for a store, and the
            // premium note.
            ThemeList?.InitTheme(param with
            {
                IsPresentView = !model.IsTutorial,
                PremiumWaitId = model.Store.WaitStoreId,
                OnTapWait = OnTapWait,
                OnRefreshCount = () => model.Store.RefreshWaitCountAsync().Forget(Left),
                IsPremiumNoteOpen = model.Store.IsPremiumNoteOpen(),
                HasPremiumOpenShop = model.Store.HasPremiumOpenCanWait(),
            });
        }

        return themes is not null;
    }

    async Task OnOpenClosedTheme(bool isBackFromDetail)
    {
        // The second condition reads as "fading, and not back from a detail screen": a tap during
        // a fade is refused, while a return from a detail screen is let through.
        if (model.LootBoxStatus != Normal || isFading && !isBackFromDetail) return;

        model.LootBoxStatus = Closed;
        // Tabs other than Shop lead to VoziGacha here; a player who comes from ZoridoShop, say,
        // sees the ended VoziGacha themes.
        if (model.CurrentMainCategory != MainCategory.Shop) model.CurrentMainCategory = MainCategory.VoziGacha;
        await model.LoadThemeAsync().WaitAsync(Left);
        var list = await OpenAsync<LootboxThemeListClosed>();
        list.Setup(OnCloseClosedTheme, () => OnMoreThemeList().Forget(Left), SetupClosedSortLayer);
        list.Updater.Setup(model.CurrentMainCategory, MainCategory.ZoridoGacha, OnCheckSpecialGachaUnlockLv, tab => SelectTab(tab, Closed));
        // Filling and transition run side by side, and the method ends when both have.
        await Task.WhenAll(ShowListAsync(model.CurrentMainCategory, Closed), isBackFromDetail ? Task.CompletedTask : list.DoTransition());
    }

    async Task OnOpenTrialTheme(bool isBackFromDetail)
    {
        model.LootBoxStatus = Trial;
        model.CurrentMainCategory = MainCategory.VoziGacha;
        await model.LoadThemeAsync().WaitAsync(Left);
        var list = await OpenAsync<LootboxThemeListTrial>();
        list.Setup(() => OpenTrialAbortPopup(Trial7GachaStep.TrialGachaList, Abort).Forget(Left));
        await Task.WhenAll(ShowListAsync(MainCategory.VoziGacha, Trial), isBackFromDetail ? Task.CompletedTask : list.DoTransition());

        // Closing the layer alone would leave the model on Trial, so the way back to the list on
        // sale is taken as well.
        void Abort()
        {
            list.Close();
            OnCloseClosedTheme();
        }
    }

    /// <summary>Back to the themes on sale.</summary>
    void OnCloseClosedTheme()
    {
        // The list on sale remembers its own tab, which can differ from the model's: opening the
        // ended themes from ZoridoShop set the model to VoziGacha. If that list is gone, nothing
        // is to be restored.
        if (ThemeList?.Updater.CurrentCategory is not { } category) return;

        model.LootBoxStatus = Normal;
        model.CurrentMainCategory = category;
        // Filled from what the model holds, with no new load. Status and tab are set first because
        // NeedsBreachTicket below reads them.
        FillList(category, Normal);
        ShowCurrency(category);
        SetShowBreachTicketHeader(NeedsBreachTicket).Forget(Left);
    }

    async Task OnMoreThemeList()
    {
        // A request for more that arrives after the player has left the ended themes is dropped.
        if (model.LootBoxStatus != Closed) return;

        await model.LoadThemeAsync(isScroll: true).WaitAsync(Left);
        ClosedThemeList?.Updater.UpdateTheme(model.ClosedShop.GetThemes(model.CurrentMainCategory));
    }

    void SetupClosedSortLayer() =>
        Service.Sorting.OpenSortingLayerOnGachaList(model.ClosedShop.GetCurrentSortParam(), param => OnSortChange(param).Forget(Left));

    async Task OnSortChange(ItemSortingParameter param)
    {
        // Put aside before the load, so the choice is kept even if loading fails.
        TemporaryData.Add(TemporaryKey.ClosedGachaFilter, param);
        await model.LoadSortedThemeAsync(param).WaitAsync(Left);
        FillList(model.CurrentMainCategory, Closed);
    }

    async Task ReloadLootboxTheme()
    {
        if (ThemeList?.Updater.CurrentCategory is not { } category) return;

        await model.LoadThemeAsync(category, Normal).WaitAsync(Left);
        // Looked up again, since the list may have closed while the themes were loading.
        ThemeList?.Updater.UpdateTheme(model.GetThemes(category, Normal));
    }

    /// <summary>
    /// The callback is the same as for leaving the ended themes, so the list is refilled and the
    /// currency set again.
    /// </summary>
    void OnOpenPremiumNote() => content.Note.OpenPremiumCommentList(
        model.Store.PremiumNoteId, OnCloseClosedTheme, model.Store.PremiumOpenNoteStartTime, model.Store.PremiumOpenNoteEndTime);

    /// <summary>Nothing but headers lies over the themes on sale.</summary>
    bool CanOpenShopDetail() => LayerHandler.IsTopLayer(LayerType.Back, SubLayerType.LootboxTheme)
        && LayerHandler.GetLayerCanvasTransform(LayerType.Middle)!.Below<AbstractSubLayer>().All(IsHeader)
        && !Array.Exists([LayerType.Front, LayerType.Curtain, LayerType.System], LayerHandler.HasAnySublayer);
}
