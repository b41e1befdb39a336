/*
 * Moves the screen between the shelf and a mode for trying the products, or sends the player to
 * another scene for that. EnterTryingModeAsync and LeaveTryingModeAsync run through
 * ChangeModeAsync and mirror each other, so a step added to one usually needs its reverse in the
 * other. A store with pots is tried in the room itself, any other in a close-up on the character
 * layer. While the mode lasts mixItemList is set, and taps on its items arrive in SelectItemAsync.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Shop;

// Trying the products: on the store's own models and room, or on the player's in another scene.
partial class LimitedStoreSelector
{
    const float TryOnOffsetY = 3.5f, TryOnOffsetScale = 0.1f, EnterTime = 0.2f, LeaveTime = 0.4f;

    /// <summary>
    /// The room's gesture subscription. Only EnterRoom sets it, so it stays null in a store without
    /// pots; leaving the mode and OnClear both dispose it.
    /// </summary>
    IDisposable? touching;

    /// <summary>
    /// Keeps the name 20 above the list: a list 300 high gives 320, no list gives 20.
    /// </summary>
    protected override float NamePositionY => (mixItemList?.RectHeightProperty.CurrentValue ?? 0) + 20;
    protected override bool AlwaysShowsRecord => true;

    protected override void ShowOtherScreens(bool show) => footer.ShowFooter(show);

    void OnTryOn() => ChooseTryOnAsync().Forget(Cleared);

    async Task ChooseTryOnAsync()
    {
        if (IsChangingMode) return;

        var choice = await ShowAsync<LootboxTryOnSelectLayer>();
        choice.Setup(
            onTapModel: () =>
            {
                choice.Close();
                // The list's own button opens this choice too. The mode is already on then, and
                // entering it again would replace the open list.
                if (mixItemList is null) ChangeModeAsync(EnterTryingModeAsync).Forget(Cleared);
            },
            onTapNestaval: IsPotCoord ? () => GotoTryOn(isPot: true) : null,
            onTapFashion: UseFashionModel ? () => GotoTryOn(isPot: false) : null);
    }

    void GotoTryOn(bool isPot)
    {
        var prefix = IsZoridoShop ? "zorido_" : "";
        var suffix = lootBoxStatus == LootBoxStatusType.Closed ? ",InvalidTerm" : "";
        // The scheme brings the player back to this store and tab. Store 7 of the Zorido kind on
        // the pot tab gives "zorido_store_id=7,category=pot", and a closed one adds
        // ",InvalidTerm".
        Handlers.GotoTryOn(isPot, new()
        {
            OnBackScene = SceneType.Shop,
            OnBackScheme = $"{prefix}store_id={storeId},category={currentCategory.ToKey()}{suffix}",
            TryOnItemIds = [.. Detail.ProductInfoList.SelectMany(product => product.ItemList, (_, item) => item.ItemId)],
            TryOnThemeIds = [storeId],
        });
    }

    /// <summary>
    /// While the camera moves the request is dropped, not queued; the player has to go back once
    /// more.
    /// </summary>
    Task TransitionShopModeAsync() => Room.IsCameraMoving() ? Task.CompletedTask : ChangeModeAsync(LeaveTryingModeAsync);

    async Task EnterTryingModeAsync()
    {
        StopPolling();
        Action(new ShopAction.ShowHeaders(false));
        PlayMusic();
        footer.TryingMode(true);

        // From here on OnBack leaves the mode instead of the store, and UpdateStoreDetail no
        // longer restarts the polling stopped above.
        var list = mixItemList = await ShowAsync<LootboxMixItemList>();
        FillTryOnList(list);
        if (IsPotCoord) EnterRoom(list);
        else EnterCloseUp(list);
    }

    void FillTryOnList(LootboxMixItemList list)
    {
        Listen(list, SelectItemAsync, OnTryOn, OnSwapAvorin);
        // Only the first item must be known here; CreateParams drops the unknown ones after it. A
        // product of three items whose second is unknown is offered with two, while the shelf
        // leaves it out.
        var items = Detail.ProductInfoList.Where(product => FirstItemOf(product) is not null)
            .Select(product => new DisplayItems(CreateParams(product))).ToList();
        var count = Avatars.Avorins.Count;
        var type = IsPotCoord ? GachaType.Pot : GachaType.Fashion;
        if (IsPotCoord) list.Setup("", count, UseFashionModel, useTryOn: false, showableSwapButton: !IsZoridoShop, items, Thumbnail, Next);
        else
        {
            list.SetupFashion(
                "", count, avorinSwapModel.GetCurrentAvorinIndex(), usePot: false, useTryOn: false, showableSwapButton: !IsZoridoShop,
                items, Thumbnail, Next);
        }
        list.SetActiveTryingTab(true);

        Texture? Thumbnail(int avatar) => avorinSwapModel.GetThubnail(avatar, type);
        int Next() => avorinSwapModel.GetNextAvorinIndex(type);
    }

    void EnterRoom(LootboxMixItemList list)
    {
        // FurnishAsync switches the room off when the store has a picture, so it must be switched
        // on again here.
        Room.SetActive();
        // The avatars stop being filmed for the character layer, which is hidden below, and stand
        // in the room. FilmAvatars reverses this on leaving.
        Avatars.DisposeRenderTextureMode();
        Room.SetFashionDistantView(false);
        Room.ChangeViewMode(force: true);
        Room.SetFooterHeight(list.RectHeightProperty);
        Avatars.UpdateMixPosition(fashion: false, force: false);
        lineup.Node.Active = characterLayer.Node.Active = false;
        touching = Listen(gestureLayer);
    }

    void EnterCloseUp(LootboxMixItemList list)
    {
        MoveAboveList(list.Box.Rect.Height, -layerOffsetY);
        characterLayer.SetFrontImageVisible(false);
        Avatars.UpdatePositionForStore(TryOnOffsetY, TryOnOffsetScale, EnterTime);
        characterLayer.UpdateRect();
        list.SetActiveZoomButton(false);
        lineup.SetActiveCloset(false);
        SetFashionMode(true);
    }

    /// <summary>
    /// Entering passes the list's height and leaving passes it negated, say 300 and then -300, so
    /// the two calls have to stay a pair.
    /// </summary>
    void MoveAboveList(float height, float offset)
    {
        characterLayer.MoveFadeImage(height);
        characterLayer.MoveGesturePanel(height);
        characterLayer.SetLayerOffset(offset);
    }

    async Task LeaveTryingModeAsync()
    {
        PlayMusic();
        await FreeAvatarsAsync();
        // Polling stood still during the mode and the stock may be old, so the first poll doesn't
        // wait out the interval.
        UpdateStock(requestInterval: false);
        Action(new ShopAction.ShowHeaders(true));
        lineup.Node.Active = characterLayer.Node.Active = true;
        characterLayer.SetFrontImageVisible(true);
        // Read before the list is closed and forgotten, because the close-up needs the height
        // below to undo its shift.
        var height = mixItemList!.Box.Rect.Height;
        mixItemList.Close();
        mixItemList = null;
        touching?.Dispose();
        if (IsPotCoord)
        {
            Room.StopFollowingFooter();
            FilmAvatars();
        }
        else MoveAboveList(-height, layerOffsetY);

        lineup.SetActiveCloset(true);
        ShowBackdrop(false);
        Avatars.UpdatePositionForStore(ShopOffsetY, offsetScale: 0, LeaveTime, ShelfBottom);
        characterLayer.UpdateRect();
        footer.TryingMode(false);

        // Puts the store's own outfits back on, one avatar after another, in place of whatever was
        // tried.
        foreach (var (index, outfit) in Outfits.Index()) await UnlessCleared(Avatars.UpdateCoordinate(index, outfit));
        avorinSwapModel.ResetThumbnail().Forget(Cleared);
        await FurnishAsync();
    }

    async Task SelectItemAsync(int index, string itemId)
    {
        if (IsStageBusy || IsChangingMode || Master.Item.GetOrDefault(itemId) is not { } item) return;

        var isFashion = item.Category.Tab() == ShopCategory.Fashion;
        if (isFashion || utility.NeedReplaceForTimelineObject(itemId, item.Type)) await UpdateTaskAsync(utility.StopTimelineAsync);
        // Checked again because a change of mode may have begun while the timeline was being
        // stopped.
        if (IsChangingMode) return;

        UpdateTryingMode(isFashion);
        // In the room a fashion item waits until the camera is centred. Of the rest only pots are
        // tried there, so an item of the Function category does nothing; without a room each known
        // item is tried at once.
        if (IsPotCoord && isFashion) Room.FocusCenter(onComplete: () => TryItemAsync(index, item).Forget(Cleared));
        else if (!IsPotCoord || item.Category == ItemCategory.Pot) await TryItemAsync(index, item);
    }

    void OnSwapAvorin(bool needPlayAnimation, Action onCompleteAnimation)
    {
        // The selection moves on even when no animation is wanted.
        Avatars.SetCurrentSelectedIndex(SwapAvatar(GachaType.Fashion));
        if (!needPlayAnimation) return;

        // In the room the store's places would lie above the camera's view.
        if (IsPotCoord) Avatars.RotatePosition(GachaType.Fashion, onCompleteAnimation);
        else Avatars.SwapPositionForStore(TryOnOffsetY, TryOnOffsetScale, () =>
        {
            onCompleteAnimation();
            characterLayer.UpdateRect();
        });
    }
}
