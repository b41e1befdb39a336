namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;

/// <summary>
/// The ways in which other features open the inventory. What the player picks arrives through callbacks; closing the inventory after
/// that is up to the caller. An opening replaces the one before it.
/// <code>await inventory.OpenInventorySelectMode((_, ids) => Attach(ids), new());</code>
/// </summary>
/// <param name="present">Needed only by <see cref="OpenPresentForm"/> and <see cref="OpenWish"/>.</param>
public sealed class InventoryHandler(IAppHandlers handlers, PresentHandler? present = null) : AbstractHandler(handlers)
{
    InventorySession? session;

    /// <summary>Its tabs are those that "usePreviousCategory" begins with.</summary>
    InventoryModel? pastModel;

    /// <summary>Opens the player's own inventory or, with another player's profile, that player's wishes and doubles.</summary>
    public void OpenInventory(Action<PresentSettingParams, List<string>>? onRequestPresent, BrowseOptions options)
    {
        var model = NewModel(options, options.Mode, options.Profile);
        SetCategories(model, options);
        SetSortParamater(model, new(IsSaved: true));
        if (!model.IsMyInventory && !model.SortingParam.IsSaveFilterSetting)
            model.SortingParam = new(model.SortingParam) { SortType = ItemSortType.Recommend, Ascending = false };

        var opening = new InventorySession(Handlers, model)
        {
            OnRequestPresent = onRequestPresent,
            OnContinuousSelect = options.OnContinuousSelect,
            IsBadge = model.IsMyInventory && UserModel.Notice.Exists(NoticeType.WishGet),
        };
        BrowseAsync().Forget(opening.Gone);

        async Task BrowseAsync()
        {
            await StartAsync(opening);
            opening.RemoveMainCategoryNoticeBadge();
            if (options.StartsRecycling) opening.EnterRecycleMode();
        }
    }

    /// <summary>Opens the player's own inventory for a selection. Ends when the screen is set up.</summary>
    public Task OpenInventorySelectMode(Action<PresentSettingParams, List<string>>? onSelectedItem, SelectOptions options)
    {
        var model = NewModel(options, options.Mode, themeFilter: options.ItemCategoryFilterForTheme);
        SetCategories(model, options);
        if (options.Mode == Mode.PRESENT) model.ResetAllCategoryList();
        SetSortParamater(model, options.Sorting);
        return StartAsync(new(Handlers, model)
        {
            OnRequestPresent = onSelectedItem,
            OnContinuousSelect = options.OnContinuousSelect,
            IsBadge = options.IsBadge,
        });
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
    public async Task OpenInventoryFleaMarketDisplayItemMode(ListingOptions options)
    {
        var model = NewModel(options, Mode.FLEA_MARKET);
        model.Selection = new(maxSelectItemCount: 0, defaultItems: options.SelectedItems);
        model.UpdateFleaMarketUserItems(options.Items);
        SetCategories(model, options);
        SetSortParamater(model, options.Sorting);
        await StartAsync(new(Handlers, model) { Listing = new(options.GetConditionInfo, options.OnSelectedItem), OnClosed = options.OnClose });
        DisableTabs(InventoryCategory.FRUIT);
    }

    /// <summary>Opens a player's wishes, from which a gift can be made.</summary>
    public void OpenWish(IProfileData data) => OpenInventory(OpenPresentForm, new() { Category = MainCategory.WISH, Profile = ProfileOf(data) });

    public void OpenPresentForm(PresentSettingParams settingParams, List<string> items)
    {
        // The gift may be refused, and the inventory must not go on marking its item as picked.
        ClearSelectItem();
        present!.OpenPresent(new PresentSetting(settingParams, items.Select(id => (id, 1))), isSent =>
        {
            if (isSent) session.Live()?.UpdateList();
        });
    }

    /// <summary>At once, without a motion.</summary>
    public void CloseInventory() => session.Live()?.Close(force: true);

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

    InventoryModel NewModel(
        InventoryOptions options, Mode mode, ProfileInfo? profile = null, SubCategory themeFilter = SubCategory.None) =>
        new(Master, UserModel, Service.Sorting)
        {
            Mode = mode,
            IsMyInventory = profile == null || profile.UserInfo.Mycode == UserModel.Account.Mycode,
            Profile = profile,
            ItemCategoryFilterForTheme = themeFilter,
            Selection = new(options.MaxSelectItemCount, options.ExchangeItemType, options.SelectedItems),
            IsContinuousSelect = options.OnContinuousSelect != null,
            GetWishListOpenTime = GetWishListOpenTime,
        };

    void SetCategories(InventoryModel model, InventoryOptions options)
    {
        model.CurrentMainCategory = options.UsePreviousCategory ? pastModel?.CurrentMainCategory ?? MainCategory.INVENTORY : options.Category;
        if (!options.UsePreviousCategory || pastModel == null) return;

        model.InventoryCategory = pastModel.InventoryCategory;
        model.SubCategory = pastModel.SubCategory;
    }

    /// <summary>Without a setting of the caller's, the one saved for the inventory holds.</summary>
    void SetSortParamater(InventoryModel model, SortOptions sorting)
    {
        model.SortingParam = Choose(sorting.Items, InventorySession.GetFilterUsingScene(model.Mode, model.IsMyInventory), model.SortingParam);
        model.CurrentThemeSortingParam =
            Choose(sorting.Themes, InventorySession.GetFilterUsingThemeScene(model.Mode), model.CurrentThemeSortingParam);

        ItemSortingParameter Choose(ItemSortingParameter? given, FilterUsingScene scene, ItemSortingParameter standard) =>
            given != null && !sorting.IsSaved ? given : Service.Sorting.GetSavedParameter(given?.WhereFilterUsed ?? scene, given ?? standard);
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
