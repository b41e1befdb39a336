namespace Varnel.Ostrel.Room;

using System.Diagnostics.CodeAnalysis;
using Corvel.Asset;
using Corvel.Layer;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>
/// Builds and changes the furniture of one room, and knows what stands where. Avatars and walking pets are a controller's.
/// </summary>
/// <param name="viewModeOrthographicSize">Half the height that the frame fills.</param>
/// <param name="layoutMode">For rooms that are only looked at: the tree gets no balloon.</param>
/// <param name="frameParent">The camera, so that the frame stays on the screen.</param>
public sealed partial class PotLayouter(
    float viewModeOrthographicSize,
    bool layoutMode,
    Node parent,
    Node frameParent,
    AssetHandler assetHandler,
    SafeAreaSize safeAreaSize = default,
    SoundHandler? soundHandler = null,
    IItemMasterHolder? itemMaster = null) : IDisposable
{
    public const string LayerName = "Pot";

    /// <summary>The layer of balloons and names, which cameras for photos don't see.</summary>
    public const string InterfaceLayer = "UI";

    const string TreeOverheadUiPath = "UI/Pot/TreeOverheadCanvas", DecoLeftOverheadUiPath = "UI/Pot/DecoLeftOverheadCanvas";

    /// <summary>What reaches from edge to edge is widened a little, so that no gap shows beside it.</summary>
    const float EdgeToEdgeScale = 1.002f;

    static readonly ItemType[] edgeToEdge =
        [ItemType.Frame, ItemType.Fence, ItemType.Sky, ItemType.SkyDecoTop, ItemType.SkyDecoBottom, ItemType.Pot];

    readonly Dictionary<ItemType, Placed> fixedObjects = [];
    bool disposed;

    /// <summary>Without the slots that are pushed away.</summary>
    public IEnumerable<PotEquipItem> CurrentEquipItems => fixedObjects.Values.Select(placed => placed.Item);

    IEnumerable<PotObject> Objects => fixedObjects.Values.Select(placed => placed.Object);

    /// <summary>Pets walk, so they are a controller's; only pictures have them placed here.</summary>
    public static bool IsPotLayouterItem(ClientItemMst item) => item.Type != ItemType.SelfMotion;

    /// <summary>Builds the room hidden, until <see cref="DisplayAllItems"/>.</summary>
    public Task CreateAsync(IReadOnlyList<PotEquipItem> fixedItems, bool includeSelfMotion = false) =>
        CreateAsync(fixedItems, assetHandler.PotItem, active: false, includeSelfMotion);

    /// <summary>The same for the player's own room, whose templates stay cached.</summary>
    public Task CreateSelfAsync(IReadOnlyList<PotEquipItem> fixedItems) =>
        CreateAsync(fixedItems, assetHandler.SelfPotItem, active: false, includeSelfMotion: false);

    /// <summary>Makes the room show exactly this list. Slots that keep their item aren't loaded again.</summary>
    public async Task CreateAsync(IReadOnlyList<PotEquipItem> fixedItems, AssetWaiter<Node> waiter, bool active, bool includeSelfMotion)
    {
        if (!GetDiff(fixedItems).Any()) return;

        await Task.WhenAll(fixedItems.DistinctBy(item => item.Position)
            .Select(item => SetFixedItemAsync(item, waiter, active, includeSelfMotion)));
        foreach (var placed in Objects.Where(placed => fixedItems.All(item => item.ItemId != placed.ItemId)).ToList())
            RemoveFixedItem(placed.ItemType);
    }

    public Task<bool> SetFixedItemAsync(ClientItemMst item) => SetFixedItemAsync(RoomSlots.EquipItem(item.Type, item.Id));

    public Task<bool> SetFixedItemAsync(PotEquipItem layout) =>
        SetFixedItemAsync(layout, assetHandler.PotItem, active: true, includeSelfMotion: false);

    /// <summary>Whether the slot now holds the item. If it can't be loaded the old one stays.</summary>
    public async Task<bool> SetFixedItemAsync(PotEquipItem layout, AssetWaiter<Node> waiter, bool active, bool includeSelfMotion)
    {
        var type = RoomSlots.DefineNameToItemType(layout.Position);
        if (!RoomSlots.IsSlot(type) || (type == ItemType.SelfMotion && !includeSelfMotion)) return false;
        if (Find(type)?.ItemId == layout.ItemId) return true;
        if (await LoadFixedItemAsync(layout.ItemId, type, active, waiter) is not { } loaded) return false;

        Find(type)?.Node.Destroy();
        fixedObjects[type] = new(layout, loaded);
        return true;
    }

    /// <summary>An item at its slot's place that the slot doesn't hold yet; null if it can't be had.</summary>
    public async Task<PotObject?> LoadFixedItemAsync(string id, ItemType itemType, bool active, AssetWaiter<Node> waiter)
    {
        var template = await waiter.LoadAsync(id, "").FirstAsync();
        var overhead = itemType switch
        {
            ItemType.Tree when !layoutMode => await Bundle.Builtin.LoadAsync<Node>(TreeOverheadUiPath),
            ItemType.DecoLeft => await Bundle.Builtin.LoadAsync<Node>(DecoLeftOverheadUiPath),
            _ => null,
        };
        if (template is null || disposed) return null;
        if (template.Clone(parent).Live() is not { } node) return null;  // damaged vector data destroy their item

        node.Position = new(RoomSlots.TypeToPosition(itemType), 0);
        node.Active = active;
        try
        {
            return Setup(node, id, itemType, overhead);
        }
        catch (Exception failure)
        {
            Log.Error($"The room item {id} can't be set up: {failure}");
            node.Destroy();
            return null;
        }
    }

    public bool RemoveFixedItem(ClientItemMst master) => RemoveFixedItem(master.Type);

    public bool RemoveFixedItem(ItemType type)
    {
        Find(type)?.Node.Destroy();
        return fixedObjects.Remove(type);
    }

    /// <summary>What a longer list adds; else what the room has and the list lacks.</summary>
    public IEnumerable<PotEquipItem> GetDiff(IReadOnlyCollection<PotEquipItem> target) =>
        fixedObjects.Count < target.Count ? target.Except(CurrentEquipItems) : CurrentEquipItems.Except(target);

    public PotObject? Find(ItemType type) => fixedObjects.GetValueOrDefault(type).Object;

    public PotObject? Find(string itemId) => Objects.FirstOrDefault(placed => placed.ItemId == itemId);

    public bool IsPlaced(string itemId) => Find(itemId) is not null;

    public bool HasTimelineObject() => GetTimelineObjects().Any();

    public IEnumerable<PotObject> GetTimelineObjects() => Objects.Where(placed => placed.IsTimelineObject());

    public bool HasSoundItemObject() => Objects.Any(placed => placed.IsSoundItemObject());

    public SoundItemObject? GetSoundItemObject() => Find(ItemType.Sound) as SoundItemObject;

    public DecoLeftObject? GetDecoLeftObject() => Find(ItemType.DecoLeft) as DecoLeftObject;

    public bool IsPlayerItem(string id) => itemMaster?.GetAttributes(id).Contains(ItemAttribute.Player) ?? false;

    /// <summary>Music needs a player.</summary>
    public bool HasPlayerItem() => Objects.Any(placed => IsPlayerItem(placed.ItemId));

    public bool TryGetHitFrontFixedObject(Camera camera, Vector2 screenPoint, [NotNullWhen(true)] out PotObject? obj) =>
        (obj = GetHitFrontObject(camera, screenPoint, Objects)) is not null;

    public static PotObject? GetHitFrontObject(Camera camera, Vector2 screenPoint, IEnumerable<PotObject> objects) =>
        objects.Where(placed => placed.IsHit(camera, screenPoint)).MaxBy(placed => placed.SortOrder);

    public void Dispose()
    {
        disposed = true;
        emmiter.Clear();
        foreach (var placed in fixedObjects.Values) placed.Object.Node.Destroy();
        foreach (var pushed in pushObjects.Values) pushed.Placed.Object.Node.Destroy();
        fixedObjects.Clear();
        pushObjects.Clear();
    }

    PotObject Setup(Node node, string id, ItemType type, Node? overhead)
    {
        var item = type switch
        {
            ItemType.Tree => node.Add<TreeObject>(),
            ItemType.DecoLeft => node.Add<DecoLeftObject>(),
            ItemType.Sound => node.Get<SoundItemObject>() ?? node.Add<SoundItemObject>(),
            _ => node.Add<PotObject>(),
        };
        item.Setup(type, id, new PotRenderOrder(node, RoomSlots.TypeToOrder(type)));
        if (overhead?.Get<TreeOverhead>() is { } treeBalloons) ((TreeObject)item).CreateDecoration(treeBalloons, soundHandler);
        if (overhead?.Get<DecoLeftOverhead>() is { } musicBalloon) ((DecoLeftObject)item).CreateDecoration(musicBalloon);
        if (type == ItemType.Frame) SetupFrameItem(item);
        if (edgeToEdge.Contains(type)) node.Scale *= new Vector3(EdgeToEdgeScale, 1, 1);
        return item;
    }

    readonly record struct Placed(PotEquipItem Item, PotObject Object);
}
