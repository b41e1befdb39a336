namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;

/// <summary>
/// The ways in which other features open the inventory. What the player picks arrives through callbacks; closing the inventory after
/// that is up to the caller. An opening replaces the one before it.
/// <code>await inventory.OpenInventorySelectMode((_, ids) => Attach(ids), mode: Mode.MULTI_SELECT);</code>
/// </summary>
/// <param name="present">Needed only by <see cref="OpenPresentForm"/> and <see cref="OpenWish"/>.</param>
public sealed class InventoryHandler(IAppHandlers handlers, PresentHandler? present = null) : AbstractHandler(handlers)
{
    InventorySession? session;

    /// <summary>Its tabs are those that "usePreviousCategory" begins with.</summary>
    InventoryModel? pastModel;

    /// <summary>Opens the player's own inventory or, with another player's profile, that player's wishes and doubles.</summary>
    public void OpenInventory(
        Action<PresentSettingParams, List<string>>? onRequestPresent, MainCategory defaultCategory = MainCategory.INVENTORY,
        bool usePreviousCategory = false, Mode mode = Mode.NORMAL, IEnumerable<SelectItemData>? selectedItemDatas = null,
        ProfileInfo? profile = null, bool viewRecycle = false, bool isContinuousSelect = false, int maxSelectItemCount = -1,
        PeloraNoteExchangeItemType exchangeItemType = PeloraNoteExchangeItemType.All,
        Action<List<SelectItemData>?>? onContinuousSelect = null)
    {
        var model = new InventoryModel(Master, UserModel, Service.Sorting)
        {
            Mode = mode,
            IsMyInventory = profile == null || profile.UserInfo.Mycode == UserModel.Account.Mycode,
            Profile = profile,
            Selection = new(maxSelectItemCount, exchangeItemType, selectedItemDatas),
            IsContinuousSelect = isContinuousSelect,
            GetWishListOpenTime = GetWishListOpenTime,
        };
        SetCategories(model, defaultCategory, usePreviousCategory);
        SetSortParamater(model, sortParam: null, themeSortParam: null, loadLocalSortParam: true);
        if (!model.IsMyInventory && !model.SortingParam.IsSaveFilterSetting)
            model.SortingParam = new(model.SortingParam) { SortType = ItemSortType.Recommend, Ascending = false };

        var opening = new InventorySession(Handlers, model)
        {
            OnRequestPresent = onRequestPresent,
            OnContinuousSelect = onContinuousSelect,
            IsBadge = model.IsMyInventory && UserModel.Notice.Exists(NoticeType.WishGet),
        };
        BrowseAsync().Forget(opening.Gone);

        async Task BrowseAsync()
        {
            await StartAsync(opening);
            if (viewRecycle) opening.EnterRecycleMode();
        }
    }

    /// <summary>Opens the player's own inventory for a selection. Ends when the screen is set up.</summary>
    public Task OpenInventorySelectMode(
        Action<PresentSettingParams, List<string>>? onSelectedItem, IEnumerable<SelectItemData>? selectedItemDatas = null,
        Mode mode = Mode.MULTI_SELECT, bool isBadge = false, ItemSortingParameter? sortParam = null,
        ItemSortingParameter? themeSortParam = null, bool usePreviousCategory = false, bool loadLocalSortParam = false,
        MainCategory mainCategory = MainCategory.INVENTORY,
        SubCategory itemCategoryFilterForTheme = SubCategory.None, bool isContinuousSelect = false, int maxSelectItemCount = -1,
        PeloraNoteExchangeItemType exchangeItemType = PeloraNoteExchangeItemType.All,
        Action<List<SelectItemData>?>? onContinuousSelect = null)
    {
        var model = new InventoryModel(Master, UserModel, Service.Sorting)
        {
            Mode = mode,
            Selection = new(maxSelectItemCount, exchangeItemType, selectedItemDatas),
            IsContinuousSelect = isContinuousSelect,
            ItemCategoryFilterForTheme = itemCategoryFilterForTheme,
            GetWishListOpenTime = GetWishListOpenTime,
        };
        SetCategories(model, mainCategory, usePreviousCategory);
        if (mode == Mode.PRESENT) model.ResetAllCategoryList();
        SetSortParamater(model, sortParam, themeSortParam, loadLocalSortParam);
        return StartAsync(
            new(Handlers, model) { OnRequestPresent = onSelectedItem, OnContinuousSelect = onContinuousSelect, IsBadge = isBadge });
    }

    /// <summary>Opens the items that the player has listed in the flea market for a selection. Ends when the screen is set up.</summary>
    public Task OpenFleaMarketItemSelectMode(
        Action<List<SelectItemData>?> onContinuousSelect, IEnumerable<SelectItemData>? selectedItemDatas, Mode mode,
        string[] fleaMarketItemsId, int maxSelectItemCount)
    {
        var model = new InventoryModel(Master, UserModel, Service.Sorting)
        {
            Mode = mode,
            Selection = new(maxSelectItemCount, defaultItems: selectedItemDatas),
            IsContinuousSelect = true,
        };
        model.UpdateFleaMarketUserItems(fleaMarketItemsId);
        return StartAsync(new(Handlers, model) { OnContinuousSelect = onContinuousSelect });
    }

    /// <summary>Opens the items that the player may list in the flea market. Ends when the screen is set up.</summary>
    /// <param name="onSelectedItem">Receives the price and the id of an item to list.</param>
    /// <param name="onClose">Runs after the screen has closed, whoever closed it.</param>
    public async Task OpenInventoryFleaMarketDisplayItemMode(
        IEnumerable<string> selectedItems, IEnumerable<UserItem> displayableItems, ItemSortingParameter? sortParam,
        ItemSortingParameter? themeSortParam, bool usePreviousCategory, bool loadLocalSortParam, Action<int, string> onSelectedItem,
        Func<string, Task<FleaMarketItemConditionInfo?>> getConditionInfo, Action? onClose)
    {
        var model = new InventoryModel(Master, UserModel, Service.Sorting)
        {
            Mode = Mode.FLEA_MARKET,
            Selection = new(maxSelectItemCount: 0, defaultItems: selectedItems.Select(id => new SelectItemData(id))),
        };
        model.UpdateFleaMarketUserItems(displayableItems);
        SetCategories(model, MainCategory.INVENTORY, usePreviousCategory);
        SetSortParamater(model, sortParam, themeSortParam, loadLocalSortParam);
        await StartAsync(new(Handlers, model) { Listing = new(getConditionInfo, onSelectedItem), OnClosed = onClose });
        DisableTabs(InventoryCategory.FRUIT);
    }

    /// <summary>Opens a player's wishes, from which a gift can be made.</summary>
    public void OpenWish(IProfileData data) => OpenInventory(OpenPresentForm, MainCategory.WISH, profile: ProfileOf(data));

    public void OpenPresentForm(PresentSettingParams settingParams, List<string> items)
    {
        // The gift may be refused, and the inventory must not go on marking its item as picked.
        ClearSelectItem();
        present!.OpenPresent(new PresentSetting(settingParams, items.Select(id => (id, 1))));
    }

    public void CloseInventory() => session.Live()?.Close();

    /// <summary>Shows the marks of the open inventory's cells anew, such as a lock that has come off. The list stays where it is.</summary>
    public void UpdateInventoryMarks() => session.Live()?.UpdateListElement();

    public void DisableTabs(params InventoryCategory[] categories) => session.Live()?.DisableTabs(categories);

    public void ClearPastCategory() => pastModel = null;

    public void ClearSelectItem() => session.Live()?.ClearSelectItem();

    protected override void OnDispose()
    {
        session?.Dispose();
        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.InventoryChangeWishStateLayer);
    }

    static ProfileInfo ProfileOf(IProfileData data) => new()
    {
        UserInfo = new()
        {
            Mycode = data.Mycode,
            Nickname = data.UserName.CurrentValue,
            FruitBadgeId = data.BadgeId.CurrentValue,
            AvorinInfos =
            {
                new AvorinInfo { Name = data.AvorinName1.CurrentValue, ThumbUrl = data.Avorin1ThumbUrl },
                new AvorinInfo { Name = data.AvorinName2.CurrentValue, ThumbUrl = data.Avorin2ThumbUrl },
            },
        },
        FriendStatus = data.FriendStatus.CurrentValue,
    };

    /// <summary>An inventory that is open goes when the next one has come, so a refused one costs the player nothing.</summary>
    async Task StartAsync(InventorySession opening)
    {
        if (session is { IsOpen: false }) session.Dispose();
        var below = session.Live();
        session = opening;
        try
        {
            await opening.StartAsync();
            pastModel = opening.Model;
        }
        catch
        {
            if (session == opening) session = below;
            throw;
        }
    }

    void SetCategories(InventoryModel model, MainCategory mainCategory, bool usePrevious)
    {
        model.CurrentMainCategory = usePrevious ? pastModel?.CurrentMainCategory ?? MainCategory.INVENTORY : mainCategory;
        if (!usePrevious || pastModel == null) return;

        model.InventoryCategory = pastModel.InventoryCategory;
        model.SubCategory = pastModel.SubCategory;
    }

    /// <summary>Without a setting of the caller's, the one saved for the inventory holds.</summary>
    void SetSortParamater(
        InventoryModel model, ItemSortingParameter? sortParam, ItemSortingParameter? themeSortParam, bool loadLocalSortParam)
    {
        model.SortingParam = Choose(sortParam, InventorySession.GetFilterUsingScene(model.Mode, model.IsMyInventory), model.SortingParam);
        model.CurrentThemeSortingParam =
            Choose(themeSortParam, InventorySession.GetFilterUsingThemeScene(model.Mode), model.CurrentThemeSortingParam);

        ItemSortingParameter Choose(ItemSortingParameter? given, FilterUsingScene scene, ItemSortingParameter standard) =>
            given != null && !loadLocalSortParam
                ? given
                : Service.Sorting.GetSavedParameter(given?.WhereFilterUsed ?? scene, given ?? standard);
    }

    long GetWishListOpenTime()
    {
        var times = LocalData.GetFromJson<LatestUpdateTime>(LocalSaveKey.LatestUpdateTime);
        var before = times.OpenWishListTime;
        times.OpenWishListTime = TimeUtility.GetCurrentUnixTimestampMillis();
        LocalData.SetToJson(LocalSaveKey.LatestUpdateTime, times);
        return before;
    }
}
