/*
 * Leads from a tapped footer tab to its menu, and from a tapped banner to its reward and link.
 * OpenTabAsync refuses tabs that are locked or come at a bad moment, and otherwise opens the main
 * menu, the banners or a fixed sub-menu, or leaves for the shop. OpenSubMenuAsync and
 * CloseSubFooter are a pair: the first disables the hide button and the second enables it. The
 * main menu sets a header mode and a gauge that EndMenuMode must undo, whichever way the menu
 * closes.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Room;

// What the footer's tabs open: sub-menus, banners and the main menu.
partial class PotMainOperationScene
{
    /// <summary>
    /// The layers that CloseSubFooter removes. A sub-menu missing here would survive a change of
    /// tab.
    /// </summary>
    static readonly SubLayerType[] SubMenus =
    [
        SubLayerType.PotMainActiveMenu, SubLayerType.PotMainVisitMenu, SubLayerType.PotMainCoordinateMenu,
        SubLayerType.PotMainPeloraNoteMenu, SubLayerType.PotMainMemoriesMenu,
    ];

    bool IsMainMenuOpen => LayerHandler.Find<MainMenuLayer>() != null;

    void OnSelectFooterMenu(FooterMenuType type) => OpenTabAsync(type).Forget(Gone);

    async Task OpenTabAsync(FooterMenuType type)
    {
        // ShowLock comes second because it may open a popup, which must not appear while the room
        // keeps its UI shut.
        if (!potOperator.PelorinOpeable.CurrentValue.IsUiOpeable() || ShowLock(type))
        {
            mainFooter.Deselect();
            return;
        }

        switch (type)
        {
            case FooterMenuType.MainMenu:
                await OpenMainMenuAsync();
                break;
            case FooterMenuType.Gacha:
                // Deselected first, as this tab leaves for another scene and has no menu here.
                mainFooter.Deselect();
                GoTo(SceneType.Shop);
                break;
            case FooterMenuType.Active:
                await OpenSelectActiveMenuAsync();
                break;
            case FooterMenuType.Coordinate:
                await OpenFixedMenuAsync<PotMainCoordinateMenu>(type);
                break;
            case FooterMenuType.Memories:
                await OpenFixedMenuAsync<PotMainMemoriesMenu>(type);
                break;
            case FooterMenuType.PeloraNote:
                var premium = UserModel.Account.PremiumWaitInfo;
                // The button needs both a note and the present time within its period. The time is
                // taken before the menu loads.
                var isRunning = TimeExtention.IsBetween(TimeUtility.GetCurrentUnixTimestampMillis(), premium.StartTime, premium.EndTime);
                (await OpenFixedMenuAsync<PotMainPeloraNoteMenu>(type)).ShowPremiumOpenButton(premium.NoteId != "" && isRunning);
                break;
            case FooterMenuType.Visit:
                var hasMarket = model.FleaMarketStatus != FleaMarketStatus.FleaMarketClose && UserModel.Tutorial.Completed;
                (await OpenFixedMenuAsync<PotMainVisitMenu>(type)).SetFleaMarketBtn(hasMarket);
                break;
        }
    }

    /// <summary>Tells the player if the tab's feature is still locked.</summary>
    bool ShowLock(FooterMenuType type)
    {
        // Each popup belongs to one tab: the note's names the level that IsOpenNote gives out, the
        // memories' takes none. Other tabs fall through to false.
        if (type == FooterMenuType.PeloraNote && !UserModel.Tutorial.IsOpenNote(out var level)) Service.Tutorial.LimitedByLevelPopup(level);
        else if (type == FooterMenuType.Memories && !UserModel.Tutorial.IsOpenMemories()) Service.Tutorial.NotAvailablePopup();
        else return false;
        return true;
    }

    async Task<T> OpenFixedMenuAsync<T>(FooterMenuType tab) where T : PotMainFixedMenu
    {
        var menu = await OpenSubMenuAsync<T>(tab);
        menu.Setup(tutorial: false, UserModel.Notice, OnMenuButton, mainFooter.Deselect);
        return menu;
    }

    /// <summary>Ends as cancelled if the player has left the tab while its menu was loading.</summary>
    async Task<T> OpenSubMenuAsync<T>(FooterMenuType tab) where T : AbstractSubLayer
    {
        potOperator.PeepHeader();
        var menu = await OpenAsync<T>();
        // The load takes time, and the footer may show another tab by now. Throwing rather than
        // returning null spares the callers a check before Setup.
        if (mainFooter.CurrentMenu != tab)
        {
            menu.Close(force: true);
            throw new OperationCanceledException();
        }

        hideButton.EnableButton(false);
        mainFooter.MoveFront();
        return menu;
    }

    void CloseSubFooter(bool force)
    {
        hideButton.EnableButton(true);
        LayerHandler.RemoveLayerAsync(force, LayerType.Back, SubMenus).Forget(Gone);
    }

    async Task OpenSelectActiveMenuAsync()
    {
        // Loaded before the layer opens, since Setup below needs the list.
        await activeMenu.LoadAsync();
        var menu = await OpenSubMenuAsync<PotMainActiveMenu>(FooterMenuType.Active);
        var invitations = CurrentTutorial == TutorialFlag.InviteOpen ? InvitationBanners() : [];
        // Outside the tip, or when no invitation banner is found, the whole list is shown as
        // usual.
        var isTip = invitations.Count > 0;
        menu.Setup(
            isTip ? invitations : activeMenu.MenuList, tutorial: isTip, UserModel.Notice,
            banner => OnSelectActiveMenuAsync(banner).Forget(Gone), mainFooter.Deselect);
    }

    /// <summary>The tip points at them, so they must not have ended.</summary>
    List<ActiveMenuList> InvitationBanners()
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // An ended banner gets one more second in a new object, which leaves the loaded list's end
        // date alone. With now at 5000, an end of 4000 becomes 6000 and one of 7000 stays. An end
        // equal to now counts as over.
        return
        [
            .. activeMenu.MenuList.Where(banner => banner.ButtonSchemeParam == ActiveMenuLoader.InviteScheme)
                .Select(banner => new ActiveMenuList(banner) { EndDate = banner.EndDate > now ? banner.EndDate : now + 1000 }),
        ];
    }

    async Task OnSelectActiveMenuAsync(ActiveMenuList banner)
    {
        // The reward is claimed before the link is followed, and an exception from the claim means
        // the link isn't opened.
        if (banner.ButtonSchemeRewardId != "") await ClaimLinkRewardAsync(banner.ButtonSchemeRewardId);

        // This type carries a link into the app, which closes the sub-menu before it is followed.
        // A URL goes to the device and leaves the menu open. Other types do nothing more.
        if (banner.ButtonSchemeType == AnnouncementButtonSchemeType.ButtonSchemeTypeNone)
        {
            CloseSubFooter(force: false);
            Service.DeepLinkAction(banner.ButtonSchemeParam);
        }
        else if (banner.ButtonSchemeType == AnnouncementButtonSchemeType.ButtonSchemeTypeUrl)
        {
            var account = UserModel.Account;
            Device.OpenUrl(ExternalUrl.FillCodes(banner.ButtonSchemeParam, account.Mycode, account.EncMycode));
        }
    }

    async Task ClaimLinkRewardAsync(string rewardId)
    {
        // The loading hold lasts until the request has ended, and is released even if it throws.
        using (await LayerHandler.HoldLoadingAsync()) await Service.SomethingReward.SendLinkRewardRequest(rewardId);
        // The scene may have gone during the request. Throwing here keeps the caller from
        // following the link then.
        Gone.ThrowIfCancellationRequested();
    }

    /// <summary>After something that may change the banners: they are fetched anew when they are next opened.</summary>
    void RefreshBanners()
    {
        // The open menu is forced shut, as it shows the old list, and the next opening loads
        // another.
        CloseSubFooter(force: true);
        activeMenu.Clear();
    }

    async Task OpenMainMenuAsync()
    {
        var menu = await OpenAsync<MainMenuLayer>();
        menu.Setup(UserModel.Notice, (button, _) => OnMenuButton(button));
        // Set before the skin is awaited, so closing the menu early still ends its mode and looks
        // for a tip.
        menu.OnCloseAction(() =>
        {
            EndMenuMode();
            ReloadTutorial();
        });

        // Waits no longer than the menu lives; if it closes first, the rest is skipped.
        var skin = await Service.EventSkin.GetCurrentMainMenuSkin().WaitAsync(menu.Gone);
        menu.SetSkin(skin);

        // A toast of the same screen would take the gauge with it when its time is over.
        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.CareProgressHeader, SubLayerType.CareProgressToast);
        var gauge = await OpenAsync<CareProgressHeader>();
        // The menu can close while the gauge opens, after EndMenuMode has already tried to remove
        // it. Without this check the gauge would stay in the room.
        if (!IsMainMenuOpen)
        {
            gauge.Close(force: true);
            return;
        }

        gauge.SetupNotClose("");
        gauge.SetProgress(UserModel.Care.GetCurrentStatus(), animation: false);
        gauge.ExpandForHeaderSize(shown: true);
        potOperator.MoveFrontHeader(menuMode: true);
    }

    /// <summary>Closes the menu for something that follows, without what follows when the player closes it.</summary>
    void CloseMainMenu()
    {
        if (LayerHandler.Find<MainMenuLayer>() is not { } menu) return;

        EndMenuMode();
        // EndMenuMode is called directly above because the action that would do it is taken off
        // here, along with its ReloadTutorial.
        menu.OnCloseAction(null);
        menu.Close();
    }

    void EndMenuMode()
    {
        potOperator.MoveFrontHeader(menuMode: false);
        potOperator.PeepHeader();
        LayerHandler.RemoveLayerAsync(LayerType.Middle, SubLayerType.CareProgressHeader).Forget(Gone);
    }
}
