namespace Varnel.Ostrel.Room;

using Corvel.Asset;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Lets the pet roam in a room without avatars, as in the layout editor and the shop.</summary>
public sealed class SimplePotController(ICellMap map, AssetWaiter<Node> assetLoader, SoundHandler? soundHandler)
    : IPotController, IDisposable
{
    static readonly Vector2Int startCell = new(5, 5);

    readonly List<(PotEquipItem Item, PotMotionObjectAgent Agent)> pets = [];
    readonly PotObjectEmmiter emmiter = new();
    bool disposed;

    public List<PotEquipItem> CurrentEquipped => pets.ConvertAll(pet => pet.Item);

    public IReadOnlyList<PotAvorin> GetAvorins() => [];

    /// <summary>Pets roam as soon as they are placed.</summary>
    public void StartAgent() { }

    public void StopAgent()
    {
        foreach (var pet in pets) pet.Agent.Cancel();
    }

    /// <summary>Places the pets of a layout, unless they are there already.</summary>
    public async Task CreateObjectAsync(Node parent, IReadOnlyList<PotEquipItem> potItems)
    {
        if (pets.Count > 0 && pets.TrueForAll(pet => potItems.Contains(pet.Item))) return;

        var templates = await PotMotionObject.LoadAllAsync(potItems, assetLoader);
        // Only now, because another pet may have been placed during the load.
        RemoveAll();
        foreach (var (item, template) in potItems.Zip(templates)) AddAgent(item, template, parent);
    }

    /// <summary>Replaces the pet. False for an item that is none or can't be loaded; then the old one stays.</summary>
    public async Task<bool> CreateSingleObjectAsync(Node parent, ClientItemMst item)
    {
        if (item.Type != ItemType.SelfMotion) return false;

        var equipped = RoomSlots.EquipItem(item.Type, item.Id);
        if (await PotMotionObject.LoadSingleAsync(equipped, assetLoader) is not { } template) return false;

        RemoveAll();
        return AddAgent(equipped, template, parent);
    }

    public bool AddAgent(PotEquipItem item, Node? loadedTemplate, Node parent)
    {
        if (loadedTemplate is null || disposed) return false;

        pets.Add((item, new(PotMotionObject.Create(loadedTemplate, parent, startCell, soundHandler))));
        return true;
    }

    public bool RemoveItem(ClientItemMst item)
    {
        var index = pets.FindIndex(pet => pet.Item.ItemId == item.Id);
        if (index < 0) return false;

        pets[index].Agent.Entity.Destroy();
        pets.RemoveAt(index);
        return true;
    }

    public void RemoveAll()
    {
        foreach (var pet in pets) pet.Agent.Entity.Destroy();
        pets.Clear();
    }

    public bool IsPlaced(string itemId) => pets.Exists(pet => pet.Item.ItemId == itemId);

    public void PopAndFlushItem()
    {
        if (pets is [var first, ..]) emmiter.EmitFlashOnlyNoCancel(first.Agent.Entity);
    }

    /// <summary>Stops the pets, and shows or hides them.</summary>
    public void Hide(bool active)
    {
        StopAgent();
        foreach (var pet in pets) pet.Agent.Entity.Active = active;
    }

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        foreach (var pet in pets) map.Roam(pet.Agent);
    }

    public void Dispose()
    {
        disposed = true;
        emmiter.Clear();
        RemoveAll();
    }
}
