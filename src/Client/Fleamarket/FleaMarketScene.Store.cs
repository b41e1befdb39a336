/*
 * Builds the screens of the store and connects their events to the flows in the rest of the class.
 * CreateUILayer has to come before CreateHeader and Redraw, since both use the layer it opens.
 * Redraw brings the store and whichever footers exist in line with the model, or sends the player
 * away from another's closed store. The popup helpers at the end share one picture and are used by
 * the trading, listing and history flows.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Shop;

// The store's screens, from back to front, and where their buttons lead.
partial class FleaMarketScene
{
    /// <summary>The stage's floor and its touch area lie so much lower than in the shop, clear of the shelves.</summary>
    const float StageOffset = -200;

    async Task CreateUILayer()
    {
        layer = await OpenAsync<FleaMarketLayer>();
        layer.Setup(model);
        // Tied to the stay, so the taps stop leading anywhere once it is disposed.
        layer.ItemSelected.SubscribeFlow(OnSelectListedItem).AddTo(stay!);
        layer.ProfileClicked.Subscribe(_ => content.Profile.Open(model.Mycode)).AddTo(stay!);
        layer.FavouriteChanged.SubscribeAwait(SetFavouriteStore).AddTo(stay!);
        layer.NoteClicked.SubscribeFlow(OpenNote).AddTo(stay!);
        // An own store without a name of its own bears the player's.
        UserModel.Account.NameInfo.Skip(1).Where(_ => model.IsMyStore).AsUnitObservable().SubscribeFlow(UpdateList).AddTo(stay!);
    }

    async Task CreateCharacterLayer()
    {
        avorinController.Clear();
        avorinController.Initilize(Master, AssetLoader.Animation, UserModel.Account.MaxCount, CellSettings);
        await avorinController.CreateAsync(GachaType.FashionPair, model.GetCurrentCoordinates(RemovedItemTypes));
        // Each load becomes a task that ends with its first value, or with a default if there is
        // none, so a clip that yields nothing doesn't fail the whole wait.
        await Task.WhenAll(
            ShopAvorinController.LandingClips.Select(clip => AssetLoader.Animation.LoadAsync(clip, variant: "").FirstOrDefaultAsync()));
        avorinController.UpdatePositionForFleaMarketEvent(model.IsMyStore);

        var stage = await OpenAsync<LootboxCharacterLayer>(LayerType.Back, SubLayerType.ShopCharacter);
        stage.Setup(avorinController.GetScreenPosition);
        // The stage must be open by now, because its texture, zoom and rectangle callback are what
        // the character's camera is set up with.
        avorinController.SetupRenderTextureMode(characterLayerCamera, stage.RenderTexture, stage.CameraZoom, stage.UpdateRect);
        stage.SetBackgroundColor(Color.None);
        stage.UpdateRect();
        stage.MoveGesturePanel(StageOffset);
        stage.MoveFadeImage(StageOffset);
    }

    async Task CreateFooter()
    {
        // Until this is assigned the footer is null, which is why the other methods reach it with
        // a null check.
        footer = await OpenAsync<FleaMarketFooter>();
        footer.SetCancelDisplayMode(isActive: false);
        footer.Show(model);
        footer.DisplayItemClicked.SubscribeFlow(OpenInventoryForDisplayItem).AddTo(stay!);
        footer.ItemHistoryClicked.SubscribeFlow(() => OpenItemHistory(default)).AddTo(stay!);
        footer.UpdateClicked.SubscribeFlow(UpdateList).AddTo(stay!);
        footer.EditShopClicked.SubscribeFlow(OpenEditShopDropDownLayer).AddTo(stay!);
        footer.VisitShopClicked.SubscribeFlow(OpenVisitDropDownLayer).AddTo(stay!);
        footer.LeaveCancelModeClicked.SubscribeFlow(() => SetCancelDisplayMode(isActive: false)).AddTo(stay!);
        footer.CleanupClicked.SubscribeFlow(OpenCleanupSoldOutConfirmPopup).AddTo(stay!);
        footer.CloseClicked.Subscribe(_ => OnBack()).AddTo(stay!);
    }

    async Task CreateHeader()
    {
        var header = await CreateContentHeader();
        var howTo = await OpenAsync<HowToHeader>();
        howTo.Setup(() => Start(OpenHowToWebView()));
        howTo.ShowContent(show: true);
        header.AddContent(howTo.Content);

        // The title's position is noted before the header takes it over and set again afterwards,
        // so that the move leaves its shift as it was.
        var place = layer.TitleHeader.Shift;
        header.AddContent(layer.TitleHeader);
        layer.TitleHeader.Shift = place;
    }

    async Task<GlobalHeader> CreateContentHeader()
    {
        // Used for the store and again for the history, which releases the header it got when it
        // closes.
        var header = await Service.Header.GetContentsHeaderAsync();
        header.ShowTab(GlobalHeader.SHOWTYPE.Vozi);
        header.VoziTab.ShowButton(true);
        header.UpdateVoziButtonAction(() => content.VoziShop.Open(onClose: null));
        header.ShowHeader(show: true, animated: true);
        header.SetTrailTarget(this, enable: true);
        header.SetUseEffector(use: true);
        header.EnableTrail(enable: true);
        return header;
    }

    /// <summary>Another's store that has closed stays as it was drawn, behind a popup that leads away.</summary>
    void Redraw()
    {
        // The own store is drawn even when it is closed, so that its owner can still manage the
        // shelves.
        if (!model.IsMyStore && !model.StoreInfo.Purchasable)
        {
            Start(OpenShopClosedPopup());
            return;
        }

        layer.Show(model);
        footer?.Show(model);
        visitFooter?.UpdateItemNumText(model.ItemCount, model.EventInfo.MaxItemCount);
    }

    async Task OpenHowToWebView()
    {
        var url = model.EventInfo.UrlHowTo;
        var view = await OpenAsync<WebViewPopup>(LayerType.Middle);
        // The "or" belongs to the pattern, so the address must parse as absolute and have one of
        // the two schemes. A bare word such as "howto" fails to parse and isn't handed to the
        // view.
        if (Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https")
            view.Setup(UserModel.Account.Mycode, UserModel.Account.EncMycode, url, title: "", cleanCache: false);
    }

    /// <summary>Advertises the own store, also from another's.</summary>
    async Task OpenNote()
    {
        // Taken from the event's data and not from StoreInfo, which describes another player's
        // store during a visit.
        var store = model.EventInfo.MyStoreInfo;
        // Sold listings can't be advertised: with three listings, one of them sold, two ids go
        // into the note. With none left, a notice appears instead.
        var unsold = store.DisplayList.Where(listing => !listing.SoldOut).Select(listing => listing.ItemId).ToList();
        if (unsold.Count > 0) content.Note.OpenFleaMarketNote(unsold, store.Title);
        else await NotifyAsync(title: "", "出品したアイテムが\nある場合利用できます", layer: LayerType.Middle);
    }

    async Task<ImagePopupLayer> OpenMarketPopupAsync(LayerType? on = null)
    {
        var popup = await OpenAsync<ImagePopupLayer>(on);
        popup.SetImage(ImagePopupSpriteHolder.ImageType.FleaMarket);
        return popup;
    }

    async Task<bool> AskAsync(string title, string yes, LayerType? on = null, PopupLayer.SelectButtonType? colors = null)
    {
        var popup = await OpenMarketPopupAsync(on);
        // The popup's answer callback completes the awaited task, so the caller simply receives
        // true or false.
        return await popup.AnswerAsync<bool>(answer =>
        {
            popup.SetupSelect(title, yes, "キャンセル", answer);
            // Comes after SetupSelect; without a given colour the popup keeps what that call has
            // set.
            if (colors is { } chosen) popup.SetSelectButtonColor(chosen);
        });
    }

    async Task TellAsync(string title)
    {
        // The task ends once the popup is set up, not when the player dismisses it. Purchase, for
        // instance, refreshes the list while the message is still showing.
        var popup = await OpenMarketPopupAsync();
        popup.SetupOnlyTitle(title, confirm: "", static () => { });
        popup.UpdateOkButtonContent(useText: false);
    }
}
