namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>
/// One opening of the inventory or the cloak: its mode, its tabs, and the items that they list.
/// Lists hold records, and a cell is built when it is asked for, so that a long list costs little more than its sorting.
/// </summary>
public sealed partial class InventoryModel(MasterHandler masterHandler, IUserModel userModel, ItemSortingService sortingService)
{
    static readonly Dictionary<InventoryCategory, SubCategory> firstSubCategories = new()
    {
        [InventoryCategory.FASHION] = SubCategory.FASHION_ALL,
        [InventoryCategory.FACE] = SubCategory.FACE_ALL,
        [InventoryCategory.POT] = SubCategory.POT_ALL,
        [InventoryCategory.THEME] = SubCategory.THEME_ALL,
        [InventoryCategory.FRUIT] = SubCategory.FRUIT,
        [InventoryCategory.ALL] = SubCategory.ALL,
    };

    readonly Dictionary<MainCategory, InventoryCategory> inventoryCategoryList = [];
    readonly Dictionary<(MainCategory, InventoryCategory), SubCategory> categoryList = [];
    IReadOnlyList<UserItem> sourceDatas = [];

    /// <summary>The player's wishes when they were last listed.</summary>
    HashSet<string> listedWishes = [];

    long lastWishListOpenTime;

    public Mode Mode { get; set; } = Mode.NORMAL;
    public bool IsMyInventory { get; init; } = true;

    /// <summary>The player for whom the inventory was opened, who may be the signed-in one.</summary>
    public ProfileInfo? Profile { get; init; }

    /// <summary>Notes a visit of the own wish tab and gives the time of the one before.</summary>
    public Func<long> GetWishListOpenTime { get; init; } = static () => 0;

    /// <summary>How the plain lists are sorted and filtered.</summary>
    public ItemSortingParameter SortingParam { get; set; } = new();

    public MainCategory CurrentMainCategory { get; set; }

    /// <summary>Each main category remembers its own.</summary>
    public InventoryCategory InventoryCategory
    {
        get => inventoryCategoryList.GetValueOrDefault(CurrentMainCategory, InventoryCategory.ALL);
        set => inventoryCategoryList[CurrentMainCategory] = value;
    }

    /// <summary>Each pair of main and inventory category remembers its own.</summary>
    public SubCategory SubCategory
    {
        get => categoryList.GetValueOrDefault((CurrentMainCategory, InventoryCategory), firstSubCategories[InventoryCategory]);
        set => categoryList[(CurrentMainCategory, InventoryCategory)] = value;
    }

    public int CellDataCount => sourceDatas.Count;

    /// <summary>The wish tab lacks wishes that were made since.</summary>
    public bool HasNewWishes =>
        IsMyInventory && CurrentMainCategory == MainCategory.WISH && Wishlist.WishList.Any(wish => !listedWishes.Contains(wish.ItemId));

    IUserWishlistModel Wishlist => userModel.Wishlist;

    /// <summary>Returns to the first tabs. The cloak's tab keeps its choice, and so do most sub-categories.</summary>
    public void ResetAllCategoryList()
    {
        inventoryCategoryList.Remove(MainCategory.INVENTORY);
        inventoryCategoryList.Remove(MainCategory.DOUBLE);
        inventoryCategoryList.Remove(MainCategory.WISH);
        categoryList.Remove((MainCategory.INVENTORY, InventoryCategory.FASHION));
        categoryList.Remove((MainCategory.DOUBLE, InventoryCategory.FACE));
        categoryList.Remove((MainCategory.WISH, InventoryCategory.POT));
        CurrentMainCategory = MainCategory.INVENTORY;
    }

    /// <summary>Takes over the tabs and the sorting between the inventory and the cloak, which has no tab for fruit.</summary>
    public void TakeViewOf(InventoryModel other)
    {
        var isFruit = other.InventoryCategory == InventoryCategory.FRUIT;
        InventoryCategory = isFruit ? InventoryCategory.ALL : other.InventoryCategory;
        SubCategory = isFruit ? SubCategory.ALL : other.SubCategory;
        SortingParam = other.SortingParam;
        CurrentThemeSortingParam = other.CurrentThemeSortingParam;
    }

    /// <summary>Lists the items of the current tab anew.</summary>
    public void UpdateCellDatas()
    {
        SortingParam.SetType(InventoryDefine.GetItemTypes(SubCategory));
        sourceDatas = IsMyInventory ? sortingService.Execute(GetOwnUserItem(), SortingParam) : GetOthersItem();
    }

    /// <summary>An empty cell past the end.</summary>
    public CellItemData GetCellData(int index) => index < sourceDatas.Count ? SelectFunc(sourceDatas[index]) : new();

    /// <summary>Builds the cell of a listed record.</summary>
    public CellItemData SelectFunc(UserItem item)
    {
        var side = Mode is Mode.FLEA_MARKETSELECT or Mode.MULTI_SELECT ? SideOf(item.Id) : PeloraNoteExchangeItemType.All;
        return BuildCell(item, side);
    }

    /// <summary>Hair parts are wished for as their set.</summary>
    public string GetWishIdFromMaster(ClientItemMst master) =>
        master.Type is ItemType.FrontHair or ItemType.BackHair && masterHandler.Item.SetItemGetOrDefault(master.Id) is { } set
            ? set.Id
            : master.Id;

    /// <summary>The record that stands for a wish. It counts as created when the player last got the item.</summary>
    public UserItem SelectFromWishDataFunc(ItemInfo wish)
    {
        var owned = userModel.OwnItem.GetOrDefault(wish.ItemId);
        var gotAt = owned?.UpdateTime ?? 0;
        return new() { Id = wish.ItemId, Stock = owned?.Stock ?? 0, CreateTime = gotAt, UpdateTime = Math.Max(wish.AddAt, gotAt) };
    }

    public bool IsAlreadyBadgeCreate(string fruitId) =>
        masterHandler.Tree.GetFromFruitId(fruitId) is { } tree && userModel.OwnItem.HavingCount(tree.BadgeId) > 0;

    /// <summary>The marks that the cells of the current tab may show.</summary>
    public ItemShow GetShowFlag() => (IsMyInventory, CurrentMainCategory, Mode) switch
    {
        (true, MainCategory.WISH, Mode.MULTI_SELECT) => ItemShow.HavingCount | ItemShow.HavingIcon | ItemShow.ItemLockIcon,
        (true, MainCategory.WISH, _) => ItemShow.WishButton | ItemShow.HavingIcon | ItemShow.ItemLockIcon,
        (true, MainCategory.DOUBLE, Mode.MULTI_SELECT) => ItemShow.HavingCount | ItemShow.ItemLockIcon | ItemShow.CannotPresent,
        (true, MainCategory.DOUBLE, _) => ItemShow.HavingCount | ItemShow.ItemLockButton | ItemShow.CannotPresent,
        (true, _, Mode.FLEA_MARKETSELECT) => ItemShow.ItemLockIcon | ItemShow.CannotPresent,
        (true, _, Mode.SELECT_DESIRE) => ItemShow.WishButton | ItemShow.HavingIcon | ItemShow.ItemLockIcon,
        (true, _, _) => ItemShow.HavingCount | ItemShow.ItemLockIcon | ItemShow.CannotPresent,
        (false, MainCategory.WISH, Mode.MULTI_SELECT or Mode.PRESENT) => ItemShow.DoubleIcon,
        (false, MainCategory.WISH, _) => ItemShow.WishButton | ItemShow.DoubleIcon,
        (false, MainCategory.DOUBLE, _) => ItemShow.WishButton | ItemShow.HavingIcon,
        (false, _, _) => ItemShow.HavingCount,
    };

    CellItemData BuildCell(UserItem item, PeloraNoteExchangeItemType side)
    {
        // New master tables may have come since the list was sorted.
        if (masterHandler.Item.GetOrDefault(item.Id) is not { } master) return new();

        var wishId = GetWishIdFromMaster(master);
        var isSelected = Selection.IsSelectedItem(item.Id);
        var offersCheck = IsContinuousSelect && (isSelected || !IsSelectionFull);
        var isOwnWish = IsMyInventory && CurrentMainCategory == MainCategory.WISH && Mode is Mode.NORMAL or Mode.MULTI_SELECT;
        return new()
        {
            Mode = Mode,
            Master = master,
            UserItem = item,
            EquipedCount = userModel.CalcEquipedCount(master),
            RecycleSelect = RecycleItems.ContainsKey(item.Id),
            Wished = Wishlist.GetWishedProperty(wishId),
            Locked = Wishlist.GetItemLockProperty(item.Id),
            Selected = new(isSelected),
            ShowFlag = GetShowFlag() | (offersCheck ? ItemShow.SelectCheckButton : ItemShow.None),
            IdForWish = wishId,
            IsBadge = isOwnWish && item.Stock > 0 && item.CreateTime > lastWishListOpenTime,
            PeloraNoteExchangeItemType = side,
        };
    }

    /// <summary>What the mode and the main category list of the player's own, before the player's filters and in no order.</summary>
    IEnumerable<UserItem> GetOwnUserItem()
    {
        var owned = userModel.OwnItem.AllItems.Where(item => item.Stock > 0);
        var cloakable = owned.Where(item => !IsFruit(item));
        return (Mode, CurrentMainCategory) switch
        {
            (Mode.PRESENT, _) => sortingService.Spare(owned, Sorting.Type.Present),
            (Mode.RECYCLE, _) => sortingService.Spare(owned, Sorting.Type.Recycle).Where(item => CountInUse(item.Id) < item.Stock),
            (Mode.ONLY_FRUIT, _) => owned.Where(IsFruitWithBadge),
            (Mode.FLEA_MARKET, _) => fleaMarketUserItems.Where(CanBeGiven),
            (Mode.FLEA_MARKETSELECT, _) => fleaMarketUserItems,
            (Mode.CLOAK_IN, _) => cloakable.Where(item => !item.IsInsideCloak),
            (Mode.CLOAK_OUT, _) or (_, MainCategory.CLOAK) => cloakable.Where(item => item.IsInsideCloak),
            (Mode.SELECT_DESIRE, _) or (_, MainCategory.WISH) => ListWishes(),
            (_, MainCategory.DOUBLE) => sortingService.Spare(owned, Sorting.Type.Normal),
            _ => owned,
        };
    }

    IEnumerable<UserItem> ListWishes()
    {
        if (CurrentMainCategory == MainCategory.WISH) lastWishListOpenTime = GetWishListOpenTime();
        listedWishes = [.. Wishlist.WishList.Select(wish => wish.ItemId)];
        return Wishlist.WishList.Select(SelectFromWishDataFunc);
    }

    int CountInUse(string itemId) => masterHandler.Item.GetOrDefault(itemId) is { } master ? userModel.CalcEquipedCount(master) : 0;

    bool CanBeGiven(UserItem item) => masterHandler.Item.GetOrDefault(item.Id) is { IsPresent: true };

    bool IsFruit(UserItem item) => masterHandler.Item.GetCategory(item.Id) == ItemCategory.PelorinFruit;

    bool IsFruitWithBadge(UserItem item) => IsFruit(item) && IsAlreadyBadgeCreate(item.Id);
}
