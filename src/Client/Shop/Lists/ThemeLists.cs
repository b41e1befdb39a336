namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;
using static LootBoxStatusType;

/// <summary>The lists of themes. The ended themes, and those for the trial, open over the ones on sale.</summary>
public sealed class ThemeLists : AbstractHandler
{
    readonly ShopVisit shop;
    readonly PremiumWait premium;
    readonly SerialDisposable nextTerm = new();

    public ThemeLists(ShopVisit shop) : base(shop.App)
    {
        this.shop = shop;
        premium = new PremiumWait(shop).AddTo(this);
        nextTerm.AddTo(this);
        TimeUtility.GetNewDayObservable().Subscribe(_ => BeginDayAsync().Forget(Gone)).AddTo(this);
    }

    ShopModel Model => shop.Model;
    LootboxThemeList? OnSale => LayerHandler.Find<LootboxThemeList>();

    /// <summary>Nothing but headers lies over the themes on sale.</summary>
    bool AreUncovered => LayerHandler.IsTopLayer(LayerType.Back, SubLayerType.LootboxTheme) && !shop.CoveringScreens.Any()
        && !Array.Exists([LayerType.Front, LayerType.Curtain, LayerType.System], LayerHandler.HasAnySublayer);

    /// <summary>Shows the lists of the kind that the player last had.</summary>
    public async Task OpenThemeLayer()
    {
        var status = Model.LootBoxStatus;
        shop.Headers.Show(shop.Headers.View with { Kind = StoreType.None, HasStory = false, HasMovie = false });

        // At a set time the Zorido store takes the place of the Zorido gacha.
        var hasStore = Master.Setting.Store!.ZoridoStoreStartTime.ToUtc() <= TimeUtility.CurrentUtc;
        var hidden = hasStore ? MainCategory.ZoridoGacha : MainCategory.ZoridoShop;
        if (Model.CurrentMainCategory == hidden) Model.CurrentMainCategory = hasStore ? MainCategory.ZoridoShop : MainCategory.ZoridoGacha;

        Model.LootBoxStatus = Normal;
        await Model.LoadThemeAsync().WaitAsync(Gone);
        var list = await OpenAsync<LootboxThemeList>();
        list.Setup(shop.Leave, () => shop.Start(() => OpenEndedAsync(rises: true)), OpenPremiumNote);
        list.Updater.Setup(Model.CurrentMainCategory, hidden, IsUnlocked, tab => SelectTabAsync(tab, Normal).Forget(Gone));
        list.SetTutorialMode(Model.IsTutorial);
        Show(Model.CurrentMainCategory, Normal);
        if (shop.Guide is not null)
        {
            // The tutorial's list has neither tabs nor a way out.
            if (Model.GetCurrentThemes() is null) TutorialScene.GiveUp(shop.App);
            else shop.Guide.GuideTheme();
            return;
        }

        if (status == Trial) await OpenTrialAsync(rises: false);
        else if (status == Closed) await OpenEndedAsync(rises: false);
        else if (Model.CanTrial7Gacha()) shop.Trial.OfferAsync().Forget(Gone);
    }

    /// <summary>A theme's screen takes their place.</summary>
    public void Close()
    {
        LayerHandler.ForceRemoveLayer(LayerType.Back, SubLayerType.LootboxTheme);
        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.LootboxThemeClosed, SubLayerType.LootboxThemeTrial);
    }

    public async Task OpenTrialAsync(bool rises)
    {
        await Model.LoadThemeAsync(MainCategory.VoziGacha, Trial).WaitAsync(Gone);

        // An empty list could only be left by giving up the trial. So it is offered again with the next look at the themes.
        if (Model.GetThemes(MainCategory.VoziGacha, Trial) is null)
        {
            Model.Gacha.ExpireThemes();
            return;
        }

        // Themes on sale that were loaded during the trial still offer it.
        Model.Gacha.SetDisableTrial7Gacha();
        Model.LootBoxStatus = Trial;
        Model.CurrentMainCategory = MainCategory.VoziGacha;
        var list = await OpenAsync<LootboxThemeListTrial>();
        list.Setup(() => shop.Trial.OpenTrialAbortPopup(Trial7GachaStep.TrialGachaList, Abort).Forget(Gone));
        Show(MainCategory.VoziGacha, Trial);
        if (rises) await list.DoTransition();

        void Abort()
        {
            list.Close();
            ReturnToSale();
        }
    }

    /// <summary>Asks the server for the themes on sale, and shows what has changed.</summary>
    public async Task ReloadAsync()
    {
        if (OnSale?.Updater.CurrentCategory is not { } category) return;

        await Model.LoadThemeAsync(category, Normal).WaitAsync(Gone);
        OnSale?.Updater.UpdateTheme(Model.GetThemes(category, Normal));
    }

    /// <summary>A store that was waited for has opened. It shows by itself, if the player still looks at its list.</summary>
    public void OpenAwaited(ThemeItem store)
    {
        if (Model is { CurrentMainCategory: MainCategory.Shop, LootBoxStatus: Normal } && AreUncovered)
            Select(store, MainCategory.Shop, Normal);
    }

    /// <summary>What was announced is open.</summary>
    public void HidePremiumNote()
    {
        OnSale?.ForceHidePremiumNoteInfo();
        OnSale?.UpdateShopBadge(Model.IsShopOpen, isPremiumOpen: false);
    }

    void Select(ThemeItem theme, MainCategory category, LootBoxStatusType status)
    {
        var isAnnounced = category == MainCategory.Shop && status == Normal && !theme.HasStarted;
        if (!isAnnounced && IsUnlocked(category)) shop.OnSelectTheme(theme, status);
    }

    /// <summary>Tells the player if the level is too low for the tab.</summary>
    bool IsUnlocked(MainCategory category) =>
        category != MainCategory.Shop || Service.Tutorial.PassLevel(UserModel.Tutorial.IsOpenSpecialGacha);

    async Task SelectTabAsync(MainCategory category, LootBoxStatusType status)
    {
        Model.UpdateMainCategory(category, status);
        await Model.LoadThemeAsync(category, status).WaitAsync(Gone);

        // The player may have chosen another tab, or a theme, meanwhile.
        if (Model.CurrentMainCategory == category && Model.LootBoxStatus == status && !shop.ShowsTheme) Show(category, status);
    }

    void Show(MainCategory category, LootBoxStatusType status)
    {
        var isLoaded = Fill(category, status);
        if (status == Normal)
        {
            OnSale?.UpdateShopBadge(isLoaded && Model.IsShopOpen, isLoaded && Model.Store.IsPremiumNoteOpen());
            FollowTerms(category);
        }
        if (!isLoaded) return;

        ShowHeaders(category, status, Model.OffersBreachTickets(category, status));
        if (status != Normal) return;

        if (category == MainCategory.VoziGacha) UserEventTracker.TrackEvent(UserEvent.OpenGachaList);
        if (category == MainCategory.Shop) premium.Follow();
    }

    /// <summary>Reloads the open list when a theme ends.</summary>
    void FollowTerms(MainCategory category)
    {
        var ends =
            from theme in Model.GetThemes(category, Normal) ?? []
            where theme.EndDate > TimeUtility.CurrentUtc
            orderby theme.EndDate
            select theme.EndDate;
        nextTerm.Disposable = ends.Select(TimeUtility.GetReachedObservable).FirstOrDefault()?.Subscribe(_ => RenewSale());
    }

    /// <summary>Some themes have ended at midnight, and each month has its own breach tickets.</summary>
    async Task BeginDayAsync()
    {
        await UserModel.Wallet.RefreshTicketAsync().WaitAsync(Gone);
        RenewSale();
    }

    void RenewSale()
    {
        Model.ExpireThemes();
        if (OnSale?.Updater.CurrentCategory is { } shown) SelectTabAsync(shown, Normal).Forget(Gone);
    }

    /// <summary>A list that lies over those on sale leaves their headers as they are, but for the breach tickets.</summary>
    void ShowHeaders(MainCategory category, LootBoxStatusType status, bool hasBreachTickets)
    {
        var view = status != Normal ? shop.Headers.View : new()
        {
            Currency = category,
            ExclusiveTicketId = Model.GetVisibleExclusiveTicketGacha(category)?.ExclusiveTicketId ?? "",
            Event = category == MainCategory.Shop ? EventHeaders.Ticket | EventHeaders.CatalogTicket : EventHeaders.None,
        };
        shop.Headers.Show(view with { HasBreachTickets = hasBreachTickets });
    }

    /// <summary>False if the themes couldn't be loaded.</summary>
    bool Fill(MainCategory category, LootBoxStatusType status)
    {
        var themes = Model.GetThemes(category, status);
        var param = new ThemeListUpdateParam(category, themes ?? [], theme => Select(theme, category, status))
        {
            IsMissing = themes is null,
            CurrentPosition = status == Trial ? 0 : Model.GetThemeScrollPosition(category, status),
            OnChangePosition = position => Model.SetThemeScrollPosition(category, status, position),
        };
        if (status == Closed) LayerHandler.Find<LootboxThemeListClosed>()?.InitTheme(param, Model.ClosedShop.IsValidFilter);
        else if (status == Trial) LayerHandler.Find<LootboxThemeListTrial>()?.Updater.InitTheme(param);
        else
        {
            OnSale?.InitTheme(param with
            {
                IsPresentView = !Model.IsTutorial,
                PremiumWaitId = Model.Store.WaitStoreId,
                OnTapWait = premium.Ask,
                OnRefreshCount = () => Model.Store.RefreshWaitCountAsync().Forget(Gone),
                IsPremiumNoteOpen = Model.Store.IsPremiumNoteOpen(),
                HasPremiumOpenShop = Model.Store.HasPremiumOpenCanWait(),
            });
        }

        return themes is not null;
    }

    async Task OpenEndedAsync(bool rises)
    {
        if (Model.LootBoxStatus != Normal) return;

        Model.LootBoxStatus = Closed;
        if (Model.CurrentMainCategory != MainCategory.Shop) Model.CurrentMainCategory = MainCategory.VoziGacha;
        await Model.LoadThemeAsync().WaitAsync(Gone);
        var list = await OpenAsync<LootboxThemeListClosed>();
        list.Setup(ReturnToSale, () => LoadMoreAsync().Forget(Gone), SetupClosedSortLayer);
        list.Updater.Setup(
            Model.CurrentMainCategory, MainCategory.ZoridoGacha, IsUnlocked, tab => SelectTabAsync(tab, Closed).Forget(Gone));
        Show(Model.CurrentMainCategory, Closed);
        if (rises) await list.DoTransition();
    }

    void ReturnToSale()
    {
        if (OnSale?.Updater.CurrentCategory is not { } category) return;

        Model.LootBoxStatus = Normal;
        Model.CurrentMainCategory = category;
        Fill(category, Normal);
        ShowHeaders(category, Normal, Model.NeedShowingBreachTicket(category, Normal));
        FollowTerms(category);
    }

    async Task LoadMoreAsync()
    {
        if (Model.LootBoxStatus != Closed) return;

        await Model.LoadThemeAsync(isScroll: true).WaitAsync(Gone);
        LayerHandler.Find<LootboxThemeListClosed>()?.Updater.UpdateTheme(Model.ClosedShop.GetThemes(Model.CurrentMainCategory));
    }

    void SetupClosedSortLayer() =>
        Service.Sorting.OpenSortingLayerOnGachaList(Model.ClosedShop.GetCurrentSortParam(), param => SortAsync(param).Forget(Gone));

    async Task SortAsync(ItemSortingParameter param)
    {
        TemporaryData.Add(TemporaryKey.ClosedGachaFilter, param);
        await Model.LoadSortedThemeAsync(param).WaitAsync(Gone);
        Fill(Model.CurrentMainCategory, Closed);
    }

    void OpenPremiumNote() => shop.Content.Note.OpenPremiumCommentList(
        Model.Store.PremiumNoteId, ReturnToSale, Model.Store.PremiumOpenNoteStartTime, Model.Store.PremiumOpenNoteEndTime);
}
