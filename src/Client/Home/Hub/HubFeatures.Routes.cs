/*
 * Takes requests to go somewhere, from menu buttons, quest hints, links and banners, and carries
 * them out. OnMenuButton is the hub: it looks an id up in the scene table, then in the friend list
 * table, and leaves the rest to the switch in OpenFeature. Hints and links that match a button are
 * sent through it too, so that they meet the same gates. A change of scene leaves its instruction
 * in TemporaryData before loading. The sharing of fruit asks the server first, and the status it
 * gets decides what the popup offers.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Catalog;
using Varnel.Ostrel.Events;
using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Noteboard;
using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ActiveMenu;

// Where buttons, banners, links and quest hints lead.
partial class HubFeatures
{
    /// <summary>Buttons that lead to another scene, with what it is to do there and whether the special shops' level is needed.</summary>
    static readonly Dictionary<MainMenuType, (SceneType Scene, string Scheme, bool IsGated)> SceneRoutes = new()
    {
        [MainMenuType.Refresh] = (SceneType.Pot, "", false),
        [MainMenuType.Title] = (SceneType.Title, "", false),
        [MainMenuType.Dressup] = (SceneType.Dressup, "", false),
        [MainMenuType.Potlayout] = (SceneType.PotLayout, "", false),
        [MainMenuType.PeloraTreeTicket] = (SceneType.PeloraTree, "", false),
        [MainMenuType.Gacha] = (SceneType.Shop, "", false),
        [MainMenuType.LootboxTicket] = (SceneType.Shop, "", false),
        [MainMenuType.ZoridoStore] = (SceneType.Shop, "zorido_store", false),
        [MainMenuType.LimitedStore] = (SceneType.Shop, "store", true),
        [MainMenuType.EventTicketLottery] = (SceneType.Shop, "event_ticket_lottery", true),
        [MainMenuType.ReproductGachaEvent] = (SceneType.Shop, "reproduct_gacha_event", false),
        [MainMenuType.CampEvent] = (SceneType.Shop, "camp_event", true),
        [MainMenuType.FleaMarketRandom] = (SceneType.FleaMarket, "visit=random", false),
        [MainMenuType.FleaMarketFriend] = (SceneType.FleaMarket, "visit=friend", false),
        [MainMenuType.FleaMarketSelf] = (SceneType.FleaMarket, "", false),
        [MainMenuType.BivarsTour] = (SceneType.BivarsTour, "", false),
    };

    /// <summary>
    /// The ids here differ from the list types in places: FriendAllowed, for instance, opens the
    /// Applying list. An id found here does not reach OpenFeature, so a case for it there would
    /// have no effect.
    /// </summary>
    static readonly Dictionary<MainMenuType, FriendListType> FriendListRoutes = new()
    {
        [MainMenuType.VisitorList] = FriendListType.Visitor,
        [MainMenuType.Friend] = FriendListType.Friend,
        [MainMenuType.FriendAccepting] = FriendListType.Accepting,
        [MainMenuType.FriendAllowed] = FriendListType.Applying,
        [MainMenuType.FriendSearch] = FriendListType.ProfileSearch,
        [MainMenuType.BlockList] = FriendListType.Blocking,
        [MainMenuType.VoziYellSend] = FriendListType.SendVozi,
        [MainMenuType.VoziYellReceive] = FriendListType.ReciveVozi,
        [MainMenuType.InviteReceive] = FriendListType.Inviter,
    };

    /// <summary>The links that do what a button does, by their first segment.</summary>
    static readonly Dictionary<string, MainMenuType> SchemeRoutes = new()
    {
        ["giftbox"] = MainMenuType.Giftbox,
        ["quest"] = MainMenuType.Quest,
        ["quest_mission"] = MainMenuType.QuestMission,
        ["quest_special"] = MainMenuType.QuestSpecial,
        ["invite"] = MainMenuType.InviteSend,
        ["catalog"] = MainMenuType.Catalog,
        ["visit_random"] = MainMenuType.VisitRandom,
        ["visit_friend"] = MainMenuType.VisitFriend,
        ["visit_return"] = MainMenuType.VisitReturn,
        ["visitor_list"] = MainMenuType.VisitorList,
        ["sns"] = MainMenuType.Sns,
    };

    /// <summary>
    /// LimitedStore, for example, is found in the scene table, is gated, and loads the shop with
    /// "store" if the gate lets it pass. Friend is not in that table but in the next, and opens a
    /// friend list. Quest is in neither and goes to the switch.
    /// </summary>
    public void OnMenuButton(MainMenuType buttonId)
    {
        if (SceneRoutes.TryGetValue(buttonId, out var route))
        {
            // A closed gate ends the request here; the other tables are not tried.
            if (!route.IsGated || PassSpecialShopGate()) GoTo(route.Scene, route.Scheme);
        }
        else if (FriendListRoutes.TryGetValue(buttonId, out var list)) Content.Friend.Open(list);
        else OpenFeature(buttonId);
    }

    /// <summary>
    /// What text holds depends on the type: a link for the shop hints, an item id for PeloraNote,
    /// and an item id with search words for PeloraNoteWithSearchText. The other types ignore it.
    /// </summary>
    public void OnHintButton(QuestHintButtonType type, string text)
    {
        switch (type)
        {
            case QuestHintButtonType.RandomVisit: Content.Visit.RandomVisit(); break;
            case QuestHintButtonType.FriendVisit: Content.Visit.FriendVisit(); break;
            case QuestHintButtonType.ReturnVisit: Content.Visit.ReturnVisit(); break;
            case QuestHintButtonType.FruitCollection: OnMenuButton(MainMenuType.FruitCollection); break;
            case QuestHintButtonType.Present: OnMenuButton(MainMenuType.GiftSend); break;
            case QuestHintButtonType.Shop or QuestHintButtonType.Gacha or QuestHintButtonType.Reproduct:
                Service.DeepLinkAction(text);
                break;
            case QuestHintButtonType.PeloraNote: SearchFruitNotes(itemId: text, searchText: ""); break;
            case QuestHintButtonType.PeloraNoteWithSearchText:
                // "12,red" searches item 12 for "red", and "12" alone leaves the search text
                // empty. With "12,red,big" the third piece is dropped, so the search text cannot
                // contain a comma.
                var pieces = text.Split(',');
                SearchFruitNotes(itemId: pieces[0], searchText: pieces.ElementAtOrDefault(1) ?? "");
                break;
        }
    }

    /// <summary>Follows a link that leads to the own room.</summary>
    public void SchemeAction(string scheme)
    {
        // Empty segments are removed, so "/quest/" and "quest" are the same link. A link without
        // any segment stops here, before the announcements are cleared.
        if (scheme.Split('/', StringSplitOptions.RemoveEmptyEntries) is not [var key, .. var rest]) return;

        Announcements.Clear();
        // Going through OnMenuButton keeps the button's conditions: "catalog" still has to pass
        // the mission check in OpenCatalog. Further segments are ignored on this branch.
        if (SchemeRoutes.TryGetValue(key, out var button)) OnMenuButton(button);
        else if (key == "watering_event") WateringEvent.Open();
        else if (key == VoziShopPage.Passes) Content.VoziShop.OpenSubscriptionPackage(rest.FirstOrDefault() ?? "");
        else Content.VoziShop.OpenScheme(scheme);
    }

    /// <summary>Claims a banner's reward, if it has one, and goes where it leads.</summary>
    public async Task OnSelectActiveMenuAsync(ActiveMenuList banner)
    {
        // The loading hold ends with this statement, before the banner's link is followed. If the
        // claim throws, or Gone is cancelled during it, the link is not followed at all.
        if (banner.ButtonSchemeRewardId != "")
            using (await LayerHandler.HoldLoadingAsync())
                await Service.SomethingReward.SendLinkRewardRequest(banner.ButtonSchemeRewardId).WaitAsync(Gone);

        // Despite its name, the None type does lead somewhere: its parameter is followed as a link
        // within the app. The Url type opens outside the app, and other types do nothing more than
        // claim the reward.
        if (banner.ButtonSchemeType == AnnouncementButtonSchemeType.ButtonSchemeTypeNone)
        {
            Service.DeepLinkAction(banner.ButtonSchemeParam);
        }
        else if (banner.ButtonSchemeType == AnnouncementButtonSchemeType.ButtonSchemeTypeUrl)
        {
            var account = UserModel.Account;
            Device.OpenUrl(ExternalUrl.FillCodes(banner.ButtonSchemeParam, account.Mycode, account.EncMycode));
        }
    }

    /// <summary>
    /// The search is limited to the fruit category, unlike the notes opened from the menu, which
    /// name just a filter.
    /// </summary>
    public void SearchFruitNotes(string itemId, string searchText) =>
        Content.Note.OpenMultiNoteLayer(PeloraNoteFilterType.All, PeloraNoteDefine.FruitCategory.CategoryName, itemId, searchText);

    /// <summary>Asks for a review if there is a reason to, but not above the main menu.</summary>
    public void CheckReviewPopup()
    {
        if (!IsMainMenuOpen) Service.Tutorial.TryOpenReviewPopup().Forget(Gone);
    }

    /// <summary>
    /// An id without a case is ignored silently, so a new button needs an entry in a table or a
    /// case here. The tasks started with Forget are not waited for; the menu can go on while their
    /// layers open.
    /// </summary>
    void OpenFeature(MainMenuType buttonId)
    {
        switch (buttonId)
        {
            case MainMenuType.HowToPlay: OpenWebViewStretchAsync(ExternalUrlPage.Howto).Forget(Gone); break;
            case MainMenuType.Setting: Settings.Open(); break;
            case MainMenuType.Information: Announcements.OpenAnnouncementList(); break;
            case MainMenuType.Sns: sns.Open(); break;
            // While the Review key is set, the guard fails and no other case takes the id, so the
            // button and the "invite" link do nothing.
            case MainMenuType.InviteSend when !TemporaryData.Get(TemporaryKey.Review, false): invites.Open(); break;
            case MainMenuType.Survey: OpenSurvey(); break;
            case MainMenuType.Quest: OpenQuests(QuestCategory.Daily); break;
            case MainMenuType.QuestMission: OpenQuests(QuestCategory.Mission); break;
            case MainMenuType.QuestSpecial: OpenQuests(QuestCategory.Special); break;
            case MainMenuType.Vozi: Content.VoziShop.Open(); break;
            case MainMenuType.VipMonth: Announcements.OpenVipAnnouncePopupAsync().Forget(Gone); break;
            case MainMenuType.VisitRandom: Content.Visit.RandomVisit(); break;
            case MainMenuType.VisitReturn: Content.Visit.ReturnVisit(); break;
            case MainMenuType.VisitFriend: Content.Visit.FriendVisit(); break;
            case MainMenuType.Profile: OpenProfile(UserModel.Account.Mycode); break;
            case MainMenuType.FriendTag: Content.Friend.OpenTag(); break;
            case MainMenuType.ReceivedLike: Content.UserRelation.Like.OpenReceivedLikePopup(); break;
            case MainMenuType.Inventory: OpenInventory(MainCategory.INVENTORY, viewRecycle: false); break;
            case MainMenuType.WishList: OpenInventory(MainCategory.WISH, viewRecycle: false); break;
            case MainMenuType.WishListDuplicate: OpenInventory(MainCategory.DOUBLE, viewRecycle: false); break;
            // Opens the same category as the Inventory button, but starts in recycling.
            case MainMenuType.Recycle: OpenInventory(MainCategory.INVENTORY, viewRecycle: true); break;
            case MainMenuType.NoteMyself: Content.Note.OpenSingleNoteLayer(UserModel.Account.Mycode); break;
            case MainMenuType.NoteEveryone: Content.Note.OpenMultiNoteLayer(PeloraNoteFilterType.All); break;
            case MainMenuType.NoteFriend: Content.Note.OpenMultiNoteLayer(PeloraNoteFilterType.Friend); break;
            case MainMenuType.NoteClip: Content.Note.OpenMultiNoteLayer(PeloraNoteFilterType.Watching); break;
            case MainMenuType.NotePremiumOpen: OpenPremiumNote(); break;
            case MainMenuType.MemoriesStories: OpenPhotoStories(); break;
            case MainMenuType.MemoriesAlbum: Content.Album.Open(AlbumMainCategory.Main); break;
            case MainMenuType.MemoriesAlbumMyPelorin: Content.Album.Open(AlbumMainCategory.MyPelorin); break;
            case MainMenuType.ItemHistory: itemHistory.Open(); break;
            case MainMenuType.Giftbox: giftbox.OpenGiftboxList(); break;
            case MainMenuType.GiftSend: Content.Present.OpenPresent(new PresentSetting()); break;
            // The callback runs when the list is closed, and may then lead to the request for a
            // review.
            case MainMenuType.Exchange: Content.Present.OpenExchangeList(OnExchangeListClosed); break;
            // The flag tells the collection whether it is being opened as a step of the fruit
            // badge tutorial.
            case MainMenuType.FruitCollection: Content.FruitCollection.OpenSelf(room.CurrentTutorial == TutorialFlag.CreatableFruitBadge); break;
            case MainMenuType.Catalog: OpenCatalog(); break;
            case MainMenuType.SharingFruit: OpenSharingFruitAsync().Forget(Gone); break;
        }
    }

    void GoTo(SceneType scene, string scheme = "")
    {
        // Stored before the scene is loaded, since this object's scene is about to be replaced and
        // the next one gets no arguments. An empty scheme writes nothing.
        if (scheme != "") TemporaryData.Add(TemporaryKey.SchemeParameter, scheme);
        SceneHandler.LoadScene(scene);
    }

    /// <summary>
    /// Shared by the gated scene routes and the premium note, so that both follow the same level
    /// rule.
    /// </summary>
    bool PassSpecialShopGate() => Service.Tutorial.PassLevel(UserModel.Tutorial.IsOpenSpecialGacha);

    void OpenProfile(string mycode) => Content.Profile.Open(mycode);

    /// <summary>
    /// The menu opens in tutorial form just while the room is at the FirstQuest step, whichever
    /// category was asked for.
    /// </summary>
    void OpenQuests(QuestCategory category) => Quests.OpenMenu(isTutorial: room.CurrentTutorial == TutorialFlag.FirstQuest, category);

    void OpenPhotoStories()
    {
        // Two tutorial steps lead through the stories, so either of them counts.
        var isTutorial = room.CurrentTutorial is TutorialFlag.ReleaseMemoriesPhoto or TutorialFlag.OpenMemoriesAlbum;
        Stories.OpenStories(newStory: true, isTutorial).Forget(Gone);
    }

    /// <summary>
    /// OpenPresentForm is passed as a callback, which lets the inventory start a present later on.
    /// </summary>
    void OpenInventory(MainCategory defaultCategory, bool viewRecycle) =>
        Content.Inventory.OpenInventory(
            Content.Inventory.OpenPresentForm, new() { Category = defaultCategory, StartsRecycling = viewRecycle });

    void OnExchangeListClosed()
    {
        // Without a stored value this reads as false, so closing the list without a successful
        // exchange asks for nothing.
        if (TemporaryData.Get(TemporaryKey.SuccessedExchange, false)) CheckReviewPopup();
    }

    void OpenPremiumNote()
    {
        var premium = UserModel.Account.PremiumWaitInfo;
        // The note and its period come from the account's waiting info, not from the button. No
        // callback is given, so nothing follows here when the list is closed.
        if (PassSpecialShopGate())
            Content.Note.OpenPremiumCommentList(premium.NoteId, onPremiumClose: null, premium.StartTime, premium.EndTime);
    }

    void OpenCatalog()
    {
        // The catalog opens only if the mission check for registering a wish returns true.
        if (Service.Tutorial.PassMission(QuestTask.WishlistRegister)) Catalog.OpenCatalogLayer(CatalogCategory.TOP);
    }

    /// <summary>
    /// The mycode is added to the address as a parameter, so that the answers can be matched to the
    /// player.
    /// </summary>
    void OpenSurvey() =>
        Device.OpenUrl(ExternalUrl.AddParameter(ExternalUrl.GetURL(ExternalUrlPage.Survey), ("mycode", UserModel.Account.Mycode)));

    async Task OpenWebViewStretchAsync(ExternalUrlPage page)
    {
        var view = await OpenAsync<WebViewStretch>();
        view.Setup(UserModel.Account.Mycode, UserModel.Account.EncMycode, page, cleanCache: true);
    }

    /// <summary>
    /// Runs from the server's status to the popup: a feature that is still locked ends in a notice,
    /// and otherwise the status picks the action that is handed to the popup.
    /// </summary>
    async Task OpenSharingFruitAsync()
    {
        var status = await Network.CallAsync(to => new Sharing.SharingClient(to).GetSharingFruitStatusAsync(new Empty()));
        if (!status.Unlocked)
        {
            await NotifyAsync(title: "", "木の実が増えるとつかえるようになります", layer: LayerType.Front);
            return;
        }

        // The order of the arms counts. If something can be taken or passed, sharing starts even
        // when ReturnTime is 0. With neither possible, a ReturnTime of 0 leads to the friend list,
        // and any other value, such as 500, leaves no action.
        Action? next = status switch
        {
            { CanTake: true } or { CanPass: true } => StartSharing,
            { ReturnTime: 0 } => () => Content.Friend.Open(FriendListType.Friend),
            _ => null,
        };

        // The room goes by the notices when it chooses between taking and passing.
        if (next != null) await UserModel.Notice.LoadAsync(force: true);
        else UserModel.Notice.Expect(status.ReturnTime);
        // Opened after the notices have been loaded, so they are up to date by the time its button
        // can start the sharing in the room.
        var popup = await OpenAsync<SharingPopupLayer>();
        popup.Setup(status.CanTake, status.CanPass, status.ReturnTime, next, onClose: null);

        // Not called here: it is passed to the popup as the next action, and first raises the
        // sharing event, then starts the room's sharing mode.
        void StartSharing()
        {
            sharing.Raise(Unit.Default);
            room.SharingFruit(SharingFruitMode.SharingFruit);
        }
    }
}
