/*
 * Opens and closes what belongs to the footer's tabs and keeps the header, the hide button and the
 * footer in step with it. The footer reports a tab to OpenTabAsync, which checks the room's state
 * and the tab's gate and then hands over to the method for that menu. Sub-menus pass through
 * OpenSubMenuAsync, which drops a menu whose tab is no longer selected, and leave through
 * CloseSubFooter. The main menu brings its own care gauge, and its close action undoes the menu
 * mode and raises the signal that HubTips listens to.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

/// <summary>What the footer's tabs open: the sub-menus, the strip of banners and the main menu.</summary>
public sealed class HubMenus : AbstractHandler
{
    /// <summary>
    /// CloseSubFooter removes the layers listed here, so a new sub-menu must be added or it stays
    /// open when its tab is left.
    /// </summary>
    static readonly SubLayerType[] SubMenus =
    [
        SubLayerType.PotMainActiveMenu, SubLayerType.PotMainVisitMenu, SubLayerType.PotMainCoordinateMenu,
        SubLayerType.PotMainPeloraNoteMenu, SubLayerType.PotMainMemoriesMenu,
    ];

    readonly HubControls hub;
    readonly HubFeatures features;
    readonly PotMainOperationModel model;
    readonly Signal<Unit> mainMenuClosed = new();

    public HubMenus(
        IAppHandlers handlers, HubControls hub, HubFeatures features, ActiveMenuLoader activeMenu, PotMainOperationModel model)
        : base(handlers)
    {
        this.hub = hub;
        this.features = features;
        ActiveMenu = activeMenu;
        this.model = model;

        hub.Header.Setup(UserModel.Notice, features.OnMenuButton);
        hub.HideButton.HideObservable.Subscribe(hub.HideUi).AddTo(this);
        hub.Footer.Setup(UserModel.Notice, type => OpenTabAsync(type).Forget(Gone), CloseSubFooter);
        UserModel.Account.LevelInfo.Subscribe(_ => hub.Footer.UpdateContent(UserModel.Tutorial)).AddTo(this);
        // Skips the value that is current at subscription, so the UI is switched by later changes
        // alone.
        hub.Room.PelorinOpeable.Skip(1).Subscribe(hub.SetUiEnable).AddTo(this);
        hub.Room.OnScreenTapEvent += _ => hub.Footer.Deselect();
        features.SharingObservable.Subscribe(_ => CloseMainMenu()).AddTo(this);
        // Skips the first level seen: the levels 5, 5, 6 mark the banners once, at 6. Changes of
        // LevelInfo within a level don't count.
        UserModel.Account.LevelInfo.Select(info => info.LevelInfo.Level).DistinctUntilChanged().Skip(1)
            .Subscribe(_ => ActiveMenu.MarkOutdated()).AddTo(this);
        Observable.Merge(features.Content.VoziShop.PurchasedObservable, Service.ItemGetAnimation.CloseRatioChangeBannerObservable)
            .Subscribe(_ =>
            {
                CloseSubFooter(force: true);
                ActiveMenu.MarkOutdated();
            }).AddTo(this);
    }

    public ActiveMenuLoader ActiveMenu { get; }

    /// <summary>The player has closed the main menu and is back in the room.</summary>
    public Observable<Unit> MainMenuClosedObservable => mainMenuClosed;

    /// <summary>
    /// Takes the close action off a menu that outlives the hub, or closing it later would call into
    /// a hub that is gone.
    /// </summary>
    protected override void OnDispose() => LayerHandler.Find<MainMenuLayer>()?.OnCloseAction(null);

    Task OpenTabAsync(FooterMenuType type)
    {
        // The order matters: PassGate isn't asked while the room keeps its UI shut.
        if (hub.Room.PelorinOpeable.CurrentValue.IsUiOpeable() && PassGate(type))
        {
            switch (type)
            {
                case FooterMenuType.MainMenu: return OpenMainMenuAsync();
                case FooterMenuType.Active: return OpenSelectActiveMenuAsync();
                case FooterMenuType.Coordinate: return OpenFixedMenuAsync<PotMainCoordinateMenu>(type);
                case FooterMenuType.Memories: return OpenFixedMenuAsync<PotMainMemoriesMenu>(type);
                case FooterMenuType.PeloraNote: return OpenNoteMenuAsync();
                case FooterMenuType.Visit: return OpenVisitMenuAsync();
                case FooterMenuType.Gacha:
                    features.OnMenuButton(MainMenuType.Gacha);
                    return Task.CompletedTask;
            }
        }
        // Reached when the tab is refused or has no case above, so that the footer doesn't keep a
        // tab selected without a menu.
        hub.Footer.Deselect();
        return Task.CompletedTask;
    }

    bool PassGate(FooterMenuType type) => type switch
    {
        FooterMenuType.PeloraNote => Service.Tutorial.PassLevel(UserModel.Tutorial.IsOpenNote),
        FooterMenuType.Memories => Service.Tutorial.PassMemories(),
        _ => true,
    };

    /// <summary>Which buttons and badges a menu shows comes with the home update, which may have been refused at the arrival.</summary>
    async Task<T> OpenFixedMenuAsync<T>(FooterMenuType tab) where T : PotMainFixedMenu
    {
        // Costs nothing once the data is there. It runs before the menu opens, so Setup and the
        // callers see the loaded state.
        await model.LoadMissingAsync();
        var menu = await OpenSubMenuAsync<T>(tab);
        menu.Setup(tutorial: false, UserModel.Notice, features.OnMenuButton, hub.Footer.Deselect);
        return menu;
    }

    async Task OpenNoteMenuAsync()
    {
        var menu = await OpenFixedMenuAsync<PotMainPeloraNoteMenu>(FooterMenuType.PeloraNote);
        var premium = UserModel.Account.PremiumWaitInfo;
        var isRunning = TimeExtention.IsBetween(TimeUtility.GetCurrentUnixTimestampMillis(), premium.StartTime, premium.EndTime);
        menu.ShowPremiumOpenButton(premium.NoteId != "" && isRunning);
    }

    async Task OpenVisitMenuAsync()
    {
        var menu = await OpenFixedMenuAsync<PotMainVisitMenu>(FooterMenuType.Visit);
        // Without data the model reports the market as closed, so a failed load passes false here.
        menu.SetFleaMarketBtn(model.FleaMarketStatus != FleaMarketStatus.FleaMarketClose && UserModel.Tutorial.Completed);
    }

    /// <summary>Ends as cancelled if the player has left the tab while its menu was loading.</summary>
    async Task<T> OpenSubMenuAsync<T>(FooterMenuType tab) where T : AbstractSubLayer
    {
        hub.Room.PeepHeader();
        var menu = await OpenAsync<T>();
        // If the player taps Visit and then Coordinate while Visit loads, CurrentMenu is
        // Coordinate and the late Visit menu is closed. The exception also keeps the caller from
        // setting it up.
        if (hub.Footer.CurrentMenu != tab)
        {
            menu.Close(force: true);
            throw new OperationCanceledException();
        }

        // Stays disabled until CloseSubFooter enables it again.
        hub.HideButton.EnableButton(false);
        hub.Footer.MoveFront();
        return menu;
    }

    void CloseSubFooter(bool force)
    {
        hub.HideButton.EnableButton(true);
        LayerHandler.RemoveLayerAsync(force, LayerType.Back, SubMenus).Forget(Gone);
    }

    async Task OpenSelectActiveMenuAsync()
    {
        await ActiveMenu.LoadAsync();
        var menu = await OpenSubMenuAsync<PotMainActiveMenu>(FooterMenuType.Active);

        // The tip about invitations points at theirs, so there is no other then.
        var invitations = hub.Room.CurrentTutorial == TutorialFlag.InviteOpen ? ActiveMenu.GetInvitations() : [];
        // If no invitation is found the full list is shown, and not as a tip.
        var isTip = invitations.Count > 0;
        menu.Setup(
            isTip ? invitations : ActiveMenu.MenuList, tutorial: isTip, UserModel.Notice,
            banner => features.OnSelectActiveMenuAsync(banner).Forget(Gone), hub.Footer.Deselect);
    }

    async Task OpenMainMenuAsync()
    {
        var menu = await OpenAsync<MainMenuLayer>();
        menu.Setup(UserModel.Notice, (button, _) => features.OnMenuButton(button));
        // Set before the next await, so a menu closed while its skin loads still ends the menu
        // mode. CloseGauge finds nothing then, which is fine.
        menu.OnCloseAction(() =>
        {
            EndMenuMode();
            mainMenuClosed.Raise(Unit.Default);
            CloseGauge();
        });

        // Ends as cancelled when the menu closes first, and then no gauge is opened.
        var skin = await Service.EventSkin.GetCurrentMainMenuSkin().WaitAsync(menu.Gone);
        menu.SetSkin(skin);

        // A toast of the same screen would take the gauge with it when its time is over.
        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.CareProgressHeader, SubLayerType.CareProgressToast);
        var gauge = await OpenAsync<CareProgressHeader>();
        // The menu may have closed while the gauge was opening. Its close action may have run
        // before there was a gauge to find, so the gauge is closed here.
        if (!features.IsMainMenuOpen)
        {
            gauge.Close(force: true);
            return;
        }

        gauge.SetupNotClose("");
        // The prepended value draws the gauge at once instead of at the next second. Tied to the
        // gauge, the updates end with it.
        TimeUtility.GetSecondsUpdateObservable().Prepend(default(DateTime))
            .Subscribe(_ => gauge.SetProgress(UserModel.Care.GetCurrentStatus(), animation: false)).AddTo(gauge);
        gauge.ExpandForHeaderSize(shown: true);
        hub.Room.MoveFrontHeader(menuMode: true);
    }

    /// <summary>Closes the menu for something that follows, without what follows when the player closes it.</summary>
    void CloseMainMenu()
    {
        if (LayerHandler.Find<MainMenuLayer>() is not { } menu) return;

        CloseGauge();
        EndMenuMode();
        // Cleared before Close, or the action would raise mainMenuClosed and HubTips would look
        // for a tip. That is why its other two steps are done by hand above.
        menu.OnCloseAction(null);
        menu.Close();
    }

    void CloseGauge() => LayerHandler.Find<CareProgressHeader>()?.Close();

    void EndMenuMode()
    {
        hub.Room.MoveFrontHeader(menuMode: false);
        hub.Room.PeepHeader();
    }
}
