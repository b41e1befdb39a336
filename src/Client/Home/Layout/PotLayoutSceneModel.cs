namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Room;

/// <summary>What the layout editor lists, what it can undo, and how the edited room differs from the saved one.</summary>
/// <param name="lastOpenTime">Items that came later are new.</param>
/// <param name="isEquipped">Whether an item stands in the room that is being edited.</param>
/// <param name="debug">A saved layout stays on this device.</param>
public sealed partial class PotLayoutSceneModel(
    IUserModel userModel,
    MasterHandler masterHandler,
    ItemSortingService sortingService,
    long lastOpenTime,
    Func<string, bool> isEquipped,
    bool debug = false)
    : EditorItemModel<LayoutDisplayItem>(userModel, masterHandler, sortingService, userModel.Pot, [ItemCategory.Pot], lastOpenTime)
{
    const int MaxUndoCount = 10;

    readonly Property<int> undoCountNotice = new(0);
    readonly Property<bool> starterItemOnlyNotice = new(false);

    /// <summary>The oldest comes first.</summary>
    readonly List<List<PotEquipItem>> equipHistory = [];

    readonly ItemSortingParameter wearingSortingParam = new(ItemSortType.ItemType, [ItemCategory.Pot])
    {
        Ascending = true,
        TypeFilter = [.. Enum.GetValues<ItemType>().Where(type => type.IsPotType())],
    };

    public Property<bool> OverviewMode { get; } = new(false);
    public Property<bool> IsPelorinOn { get; } = new(true);
    public ReadOnlyReactiveProperty<int> UndoCountNotice => undoCountNotice;
    public ReadOnlyReactiveProperty<bool> StarterItemOnlyNotice => starterItemOnlyNotice;

    IUserPotModel Pot => userModel.Pot;

    public bool IsEquipped(string id) => isEquipped(id);

    public int CalcHaveCount(string id) => masterHandler.Item.GetOrDefault(id) is null ? 0 : userModel.OwnItem.GetOrDefault(id)?.Stock ?? 0;

    /// <summary>The list of a slot, of all items or of the favourites. Other categories have none.</summary>
    public LayoutDisplayItem[] GetDisplayItems(LayoutCategory category)
    {
        var type = RoomSlots.GetItemType(category);
        if (type == ItemType.None && category is not (LayoutCategory.ALL or LayoutCategory.FAVORITES)) return [];

        SortingParam.FavoriteItemFilter = category == LayoutCategory.FAVORITES;
        SortingParam.SetType([type]);
        return [.. Listed().Select(item => CreateDisplayItem(item, masterHandler.Item.GetOrDefault(item.Id)!, (true, true)))];
    }

    /// <summary>The placed items, in the order of their slots.</summary>
    public LayoutDisplayItem[] GetPlacingDisplayItems(IEnumerable<string> ids, bool enableFrame) =>
    [
        .. sortingService.ExecuteForItemIdsWithMyLockStatus(ids, wearingSortingParam)
            .Select(master => CreateDisplayItem(item: null, master, (enableFrame, enableFrame))),
    ];

    /// <summary>The slots that have new items, or items to try on.</summary>
    public List<LayoutCategory> GetNewTypes() =>
        [.. MarkedIds.Select(masterHandler.Item.GetItemType).Distinct().Where(RoomSlots.IsSlot).Select(RoomSlots.GetCategory)];

    public void PushHistory(IEnumerable<PotEquipItem> items)
    {
        equipHistory.Add([.. items]);
        if (equipHistory.Count > MaxUndoCount) equipHistory.RemoveAt(0);
        undoCountNotice.Value = equipHistory.Count;
    }

    public List<PotEquipItem>? PopHistory()
    {
        if (equipHistory is not [.., var newest]) return null;

        equipHistory.RemoveAt(equipHistory.Count - 1);
        undoCountNotice.Value = equipHistory.Count;
        return newest;
    }

    public void UpdateStarterItemOnlyNotice(IEnumerable<PotEquipItem> current) =>
        starterItemOnlyNotice.Value = !current.Except(RoomSlots.StarterItems).Any();

    /// <summary>The order doesn't count.</summary>
    public bool IsChanged(IEnumerable<PotEquipItem> layouts) => !layouts.ToHashSet().SetEquals(Pot.GetLayouts());

    public bool IsTreeChanged(string? treeId) =>
        Pot.GetOriginLayouts().FirstOrDefault(item => masterHandler.Item.GetItemType(item.ItemId) == ItemType.Tree) is not { } saved
        || saved.ItemId != treeId;

    /// <summary>Saves when subscribed to, and emits once the server has taken the layout.</summary>
    public Observable<Unit> ApplyLayouts(IEnumerable<PotEquipItem> layouts) =>
        Pot.UpdateLayoutObservable(new() { EquipItems = { layouts } }, debug);

    protected override LayoutDisplayItem CreateDisplayItem(UserItem? item, ClientItemMst master, (bool, bool) enableFrame) =>
        new(master.Id, master.Category, master.Type, master.Rarity, master.Attributes)
        {
            HaveCount = CalcHaveCount(master.Id),
            Equipped = isEquipped(master.Id),
            EnableFrame = enableFrame.Item1,
            IsNew = item != null && IsNew(item),
            IsSample = IsTryOnItem(master.Id),
            IsFavorite = IsFavorite(master.Id),
            IsPresentItem = IsPresentItem(master.Id),
        };
}
