/*
 * Opens the item pickers and carries their answers back into a draft. OpenInventory starts from a
 * page's draft and OpenInventoryToUser from a comment's; both settle the side of the exchange,
 * then show the player's own items, the stall or another player's lists. Those pickers start from
 * what the draft already holds and answer through ApplySelection, which adds and removes the
 * difference. An inventory that is still open is closed, and awaited, before the next one opens.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Proto;
using Side = Proto.PeloraNoteExchangeItemType;

// Picking items for a page, a comment or a search.
partial class PeloraNoteHandler
{
    /// <summary>
    /// The category is recognised by this name, so the text must equal the one in the model's
    /// categories.
    /// </summary>
    const string ExchangeCategoryName = "交換";

    /// <summary>
    /// Each pair names two saved sort settings, one for items and one for themes, which
    /// OpenInventoryInternal loads.
    /// </summary>
    static readonly (FilterUsingScene Items, FilterUsingScene Themes)
        PageFilters = (FilterUsingScene.PeloraNoteCreate, FilterUsingScene.PeloraNoteCreateTheme),
        CommentFilters = (FilterUsingScene.PeloraNoteComment, FilterUsingScene.PeloraNoteCommentTheme),
        SearchFilters = (FilterUsingScene.PeloraNoteSearch, FilterUsingScene.PeloraNoteSearchTheme);

    /// <summary>
    /// If no category has the name, the left side is null, which equals no id, not even the -1 of a
    /// draft without a category. Items then have no side.
    /// </summary>
    bool IsExchangeCategory(int categoryId) => model.GetCategoryInfoByName(ExchangeCategoryName)?.CategoryId == categoryId;

    /// <summary>For a page: asks for the side in the exchange category, and elsewhere for the source if the player has a stall.</summary>
    async Task OpenInventory(PeloraNoteDraftData draft)
    {
        var side = await OpenItemRequestTypeLayer(draft.Category.Value?.CategoryId ?? -1);
        // The order of the conditions saves work: the stall is looked up only for items without a
        // side, and the question about the source appears only if something is on sale. If any
        // condition fails, the player's own items open.
        if (side == Side.All && await model.GetFleaMarketItemIdsAsync() is { Length: > 0 } onSale
            && await (await ReopenAsync<PeloraNoteItemSelectLayer>()).ChooseAsync() == PeloraNoteItemSelectLayer.Source.FleaMarket)
        {
            // Fills in a category only where none was chosen; an earlier choice stays.
            draft.Category.Value ??= PeloraNoteDefine.FleaMarketCategory;
            await CloseInventoryAsync();
            await inventoryHandler.OpenFleaMarketItemSelectMode(
                answer => ApplySelection(draft, answer), draft.GetSelectDataList(), Mode.FLEA_MARKETSELECT, onSale,
                PeloraNoteDefine.SetItemMax);
        }
        else await OpenOwnItemsAsync(draft, PageFilters, side);
    }

    /// <summary>For a comment: with a mention the items may also come from that player's lists.</summary>
    async Task OpenInventoryToUser(int categoryId, PeloraNoteCommentDraftData draft)
    {
        // With no mention, an empty code or the player's own code there is no second player whose
        // lists could be shown, so the own items open directly, after the question about the side
        // where the category needs it.
        if (draft.MentionUserInfo.Value is not { MyCode: not "" } user || user.MyCode == MyCode)
        {
            await OpenOwnItemsAsync(draft, CommentFilters, await OpenItemRequestTypeLayer(categoryId));
            return;
        }

        var sheet = await ReopenAsync<PresentSelectLayer>();
        if (IsExchangeCategory(categoryId))
        {
            // The side is seen from the player who writes. Something from the other's doubles is a
            // wish, so DOUBLE goes with Side.Wish; something from the other's wish list is an
            // offer, so WISH goes with Side.Give. For the player's own lists it is the other way
            // round, as the tab in OpenInventoryInternal shows.
            sheet.SetupForExchangeItem(
                onTapMyWish: Own(Side.Wish), onTapFriendDoubleItem: Theirs(MainCategory.DOUBLE, Side.Wish),
                onTapMyDoubleItem: Own(Side.Give), onTapFriendWish: Theirs(MainCategory.WISH, Side.Give));
        }
        else sheet.Setup(onTapMyInventory: Own(Side.All), onTapFriendWishList: Theirs(MainCategory.WISH, Side.All));

        Action Own(Side side) => () => Switch(sheet, () => OpenOwnItemsAsync(draft, CommentFilters, side).Forget(Gone));

        Action Theirs(MainCategory tab, Side side) =>
            () => Switch(sheet, () => OpenFriendInventoryList(user, tab, draft, side).Forget(Gone));
    }

    /// <summary>Outside the exchange category items have no side. Ends as cancelled if the player gives none.</summary>
    async Task<Side> OpenItemRequestTypeLayer(int categoryId) =>
        IsExchangeCategory(categoryId) ? await (await ReopenAsync<PeloraNoteWishOrGiveLayer>()).ChooseAsync() : Side.All;

    /// <summary>With a side, it lists only what can be given away.</summary>
    Task OpenOwnItemsAsync(AbstractPeloraNoteDraftData draft, (FilterUsingScene, FilterUsingScene) filters, Side side) =>
        OpenInventoryInternal(filters, side, draft.GetSelectDataList(), onApply: answer => ApplySelection(draft, answer));

    /// <param name="onPick">For a single item.</param>
    /// <param name="onApply">For several, with check marks.</param>
    async Task OpenInventoryInternal(
        (FilterUsingScene Items, FilterUsingScene Themes) filters, Side side = Side.All, List<SelectItemData>? selected = null,
        Action<List<string>>? onPick = null, Action<List<SelectItemData>?>? onApply = null)
    {
        await CloseInventoryAsync();
        var sorting = Service.Sorting.GetSavedParameter(filters.Items, defaultValue: null);
        var themeSorting = Service.Sorting.GetSavedParameter(filters.Themes, defaultValue: null);
        // Overrides the saved settings in both directions: without a side the hiding is switched
        // off even if it was saved as on.
        sorting.IsHideCantPresent = themeSorting.IsHideCantPresent = side != Side.All;
        var tab = side switch { Side.Wish => MainCategory.WISH, Side.Give => MainCategory.DOUBLE, _ => MainCategory.INVENTORY };
        await inventoryHandler.OpenInventorySelectMode(OnPick, new()
        {
            Category = tab,
            SelectedItems = selected,
            IsBadge = UserModel.Notice.Exists(NoticeType.WishGet),
            Sorting = new(sorting, themeSorting),
            MaxSelectItemCount = PeloraNoteDefine.SetItemMax,
            ExchangeItemType = side,
            OnContinuousSelect = onApply,
        });

        // The closing is only started here, not awaited, so onPick may run before the layer has
        // gone.
        void OnPick(PresentSettingParams _, List<string> itemIds)
        {
            CloseInventoryAsync().Forget(Gone);
            onPick?.Invoke(itemIds);
        }
    }

    async Task OpenFriendInventoryList(FriendUserInfo user, MainCategory tab, PeloraNoteCommentDraftData draft, Side side)
    {
        await CloseInventoryAsync();
        // The inventory wants a profile, so one is put together from the mention's code, nickname
        // and pictures, without asking the server. The status is Friend whoever is mentioned.
        var owner = new ProfileInfo
        {
            FriendStatus = FriendStatus.Friend,
            UserInfo = new()
            {
                Mycode = user.MyCode,
                Nickname = user.Nickname,
                AvorinInfos = { new AvorinInfo { ThumbUrl = user.ThumbUrl1 }, new AvorinInfo { ThumbUrl = user.ThumbUrl2 } },
            },
        };
        inventoryHandler.OpenInventory(onRequestPresent: null, new()
        {
            Category = tab,
            Mode = Mode.MULTI_SELECT,
            Profile = owner,
            SelectedItems = draft.GetSelectDataList(),
            MaxSelectItemCount = PeloraNoteDefine.SetItemMax,
            ExchangeItemType = side,
            OnContinuousSelect = answer => ApplySelection(draft, answer),
        });
    }

    /// <param name="answer">The whole selection; null if the player has discarded it.</param>
    void ApplySelection(AbstractPeloraNoteDraftData draft, List<SelectItemData>? answer)
    {
        // Comes before the test for null, so that discarding closes the inventory too and leaves
        // the draft untouched.
        CloseInventoryAsync().Forget(Gone);
        if (answer == null) return;

        // Detaching comes first, so that a swap in a full draft doesn't pass the maximum in
        // between. With A and B in the draft and an answer of B and a changed C, A is detached, C
        // is attached, and B stays as it is.
        foreach (var dropped in draft.GetSelectDataList().Except(answer)) draft.Detach(dropped.ItemId);
        foreach (var picked in answer.Where(item => item.IsChanged))
        {
            // An id that the item table doesn't know is passed over, and the rest are still
            // attached.
            if (Items.GetOrDefault(picked.ItemId) is { } item) draft.Attach(new(picked.ExchangeItemType, item));
        }
    }

    Task CloseInventoryAsync() => LayerHandler.RemoveLayerAsync(LayerType.Middle, SubLayerType.InventoryLayer);
}
