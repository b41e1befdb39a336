/*
 * Carries out what the player picks for the room: one item, a whole layout or a step back. A tap
 * enters at SelectItemAsync; a single item goes on to UpdateItemAsync, while reset and undo reach
 * EquipItemsAsync. Placed items live in two holders, potLayouter and potController, and
 * CurrentLayout joins them with the unloaded entries. Both paths call ShowLayoutState, which reads
 * the room as it then stands, so it has to come after the items have changed.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Develop;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Room;

// Changes of the room. One runs at a time, and each leaves one step to undo.
public sealed partial class PotLayoutScene
{
    DebugFruitBadgeCreate? debugFruitBadge;

    /// <summary>Items that couldn't be loaded. They keep their slots, also when saved, until the player changes those.</summary>
    List<PotEquipItem> unloaded = [];

    List<PotEquipItem> CurrentLayout => [.. potLayouter.CurrentEquipItems, .. potController.CurrentEquipped, .. unloaded];

    static ItemType SlotOf(PotEquipItem item) => RoomSlots.DefineNameToItemType(item.Position);

    bool IsPlacedInScene(string itemId) => potLayouter.IsPlaced(itemId) || potController.IsPlaced(itemId);

    bool IsAvailable(string itemId) => IsPlacedInScene(itemId) || model.CalcHaveCount(itemId) > 0 || model.IsTryOnItem(itemId);

    /// <summary>
    /// Whatever neither holder reports as placed counts as unloaded, so this has to run after both
    /// have taken the layout. Run earlier, it would list items that load later, and CurrentLayout
    /// would hold them twice.
    /// </summary>
    void KeepUnloaded(IEnumerable<PotEquipItem> layout) => unloaded = [.. layout.Where(item => !IsPlacedInScene(item.ItemId))];

    Task SelectItemAsync(string id)
    {
        if (updateTaskRunning) return Task.CompletedTask;
        // In the COORDBOOK tab the id names a room set, so it must not reach the item lookup.
        if (Category == LayoutCategory.COORDBOOK) return model.CoordDeleteMode ? DeleteCoordinateAsync(id) : ApplyCoordinateAsync(id);

        return Master.Item.GetOrDefault(id) is { } item ? SelectPotItemAsync(item) : Task.CompletedTask;
    }

    async Task SelectPotItemAsync(ClientItemMst item)
    {
        if (!model.IsTryOn())
        {
            var height = new Property<float>(selector.CategoriesFooterHeight - 1);
            ShowToggleFavoriteItemAsync(item.Id, height, onChange: selector.UpdateSelect).Forget(Left);
        }
        ShowItemNameAsync(item).Forget(Left);
        var isPlaced = IsPlacedInScene(item.Id);
        // A tap only shows the item in the list of placed ones, and for a placed item whose type
        // has a NotRemovedMessage entry. Such an item goes by being replaced, not by a tap on
        // itself.
        if (Category == LayoutCategory.WEARING || (isPlaced && RoomSlots.NotRemovedMessage.ContainsKey(item.Type)))
        {
            MoveCameraToItemPosition(item.Type);
            utility.PlayTimelineObject(item.Id);
        }
        else if (item.Type == ItemType.Sound && !potLayouter.HasPlayerItem())
        {
            Service.Header.AddToast("ミュージックをセットできません\nプレイヤーアイテムを設置してください");
            await utility.PlaySoundItemOneShot(item.Id, Left);
        }
        else if (!IsAvailable(item.Id)) Toast(OutOfStock);
        else await UpdateTaskAsync(() => UpdateItemAsync(item));
    }

    /// <summary>Takes a placed item out of the room, and puts any other into its slot.</summary>
    async Task UpdateItemAsync(ClientItemMst item)
    {
        // Play must end before its item goes, be it taken out or replaced by another of the same
        // type.
        if (utility.GetPlayingItemId() == item.Id || utility.NeedReplaceForTimelineObject(item.Id, item.Type))
            await utility.StopTimelineAsync();

        var before = CurrentLayout;
        // A refused change returns here and leaves no undo step.
        if (!(IsPlacedInScene(item.Id) ? Remove(item) : await PlaceAsync(item).WaitAsync(Left))) return;

        model.PushHistory(before);
        // The player has now decided on this slot. An unloaded entry left here would join the new
        // item in CurrentLayout, two for one slot.
        unloaded.RemoveAll(entry => SlotOf(entry) == item.Type);
        // A record can't stay without a player: when the change at DecoLeft leaves none, the Sound
        // slot is emptied too, loaded or not. The step pushed above holds both, so one undo brings
        // both back.
        if (item.Type == ItemType.DecoLeft && !potLayouter.HasPlayerItem())
        {
            potLayouter.RemoveFixedItem(ItemType.Sound);
            unloaded.RemoveAll(entry => SlotOf(entry) == ItemType.Sound);
        }
        ShowLayoutState();
        if (item.Type == ItemType.Frame) await UpdateOverviewFrameAsync();
    }

    bool Remove(ClientItemMst item) => potLayouter.RemoveFixedItem(item) || potController.RemoveItem(item);

    Task<bool> PlaceAsync(ClientItemMst item) =>
        PotLayouter.IsPotLayouterItem(item) ? potLayouter.SetFixedItemAsync(item) : potController.CreateSingleObjectAsync(stay!, item);

    async Task UndoEquipsAsync()
    {
        if (model.PopHistory() is not { } snapshot) return;

        if (!snapshot.Exists(item => item.ItemId == utility.GetPlayingItemId())) await utility.StopTimelineAsync();
        await EquipItemsAsync(snapshot);
    }

    /// <summary>Replaces the whole room, so that it can be undone. For an item that the player has sold, the slot keeps its own.</summary>
    async Task ChangeLayoutAsync(IReadOnlyList<PotEquipItem> items)
    {
        var before = CurrentLayout;
        // ToLookup decides at once, while the old room still stands, so a placed item passes even
        // at stock 0.
        var byStock = items.ToLookup(item => IsAvailable(item.ItemId));
        if (byStock[false].Any()) Toast(PartlyOutOfStock);

        model.PushHistory(before);
        await utility.StopTimelineAsync();
        // Slots of missing items are filled from the old room. If the set has a sold tree A and an
        // owned frame B, and the room has tree C, the new list is B and C.
        await EquipItemsAsync([.. byStock[true], .. before.IntersectBy(byStock[false].Select(SlotOf), SlotOf)]);
    }

    async Task EquipItemsAsync(IReadOnlyList<PotEquipItem> items)
    {
        await potLayouter.CreateAsync(items).WaitAsync(Left);
        await potController.CreateObjectAsync(stay!, items).WaitAsync(Left);
        potLayouter.DisplayAllItems(skipStart: false);
        KeepUnloaded(items);
        ShowLayoutState();
        await UpdateOverviewFrameAsync();
    }

    /// <summary>Brings all that depends on the placed items up to date: marks, buttons, the frame's place and the music.</summary>
    void ShowLayoutState()
    {
        PlaceFrame();
        model.UpdateStarterItemOnlyNotice(CurrentLayout);
        selector.UpdateSelect();
        ShowMissingPlayer();

        // Null without a player or a playable record; the object at DecoLeft is then told of no
        // record.
        var record = utility.GetAndPlaySoundItem();
        var decoLeft = potLayouter.GetDecoLeftObject();
        decoLeft?.UpdatePotLayoutSceneStatus(record is null ? null : Master.Item.GetOrDefault(record.ItemId));
        decoLeft?.ShowIcon(potLayouter.HasPlayerItem());
    }

    void SetShowDecoLeftOverhead(bool show)
    {
        if (potLayouter.GetDecoLeftObject() is { } decoLeft && potLayouter.IsPlayerItem(decoLeft.ItemId)) decoLeft.ShowIcon(show);
    }

    /// <summary>For developers: plays the making of the placed tree's badge.</summary>
    public void ShowDebugFruitBadge()
    {
        if (potLayouter.Find(ItemType.Tree) is not { } tree) return;

        debugFruitBadge ??= new(LayerHandler, AssetLoader, UserModel.Fashion, Master.Tree);
        debugFruitBadge.Show(tree.ItemId);
    }
}
