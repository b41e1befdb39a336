namespace Varnel.Ostrel.Room;

using Corvel.Asset;
using Varnel.Ostrel.Proto;

/// <summary>Owns what lives in a room, be it the player's own or a visited one: avatars, pets, their agents and the overheads.</summary>
public abstract class AbstractPotController : IDisposable
{
    private protected readonly List<PotMotionObjectAgent> objectAgents = [];
    private protected readonly List<PelorinOverhead> overheads = [];
    private protected readonly Queue<IDuoOrder> duoOrderQueue = [];
    private protected readonly CancellationTokenSource ended = new();
    private protected PotAvorin[] avorins = [];
    private protected PotAvorinAgent[] agents = [];

    readonly Signal<ICellObject> moved = new();

    /// <summary>Those that shrink as the camera comes closer.</summary>
    private protected virtual IEnumerable<PelorinOverhead> ZoomedOverheads => overheads;

    /// <summary>Reports each avatar and pet that enters a cell; the cell map wants to know.</summary>
    public Observable<ICellObject> UpdatePositionSubject => moved;

    public IReadOnlyList<PotAvorin> GetAvorins() => avorins;

    public IEnumerable<string> GetAnimationPaths(AnimationType[] types) =>
        avorins.SelectMany(avorin => avorin.Entity.Animation.GetAnimationPaths(types)).Distinct();

    /// <summary>Creates the pets of a layout.</summary>
    public async Task CreateObjectAsync(Node parent, IEnumerable<PotEquipItem> potItems, AssetWaiter<Node> waiter, SoundHandler? sound)
    {
        foreach (var template in (await PotMotionObject.LoadAllAsync(potItems, waiter).WaitAsync(ended.Token)).OfType<Node>())
        {
            var pet = PotMotionObject.Create(template, parent, PotDefine.PetStartCell, sound);
            pet.UpdatePositionObservable.Prepend(pet).Subscribe(moved.Raise).AddTo(pet);
            objectAgents.Add(new(pet));
        }
    }

    public void OnZoom(float zoomScale)
    {
        foreach (var overhead in ZoomedOverheads) overhead.OnZoom(zoomScale);
    }

    public void SetNameActive(bool active)
    {
        foreach (var overhead in overheads) overhead.SetActiveName(active);
    }

    public void Dispose()
    {
        ended.Cancel();
        OnDispose();
        moved.Clear();
        foreach (var pet in objectAgents) pet.Entity.Destroy();
        foreach (var avorin in avorins) avorin.Node.Destroy();
        objectAgents.Clear();
        overheads.Clear();
        avorins = [];
        agents = [];
    }

    /// <summary>Puts new avatars on their cells, each under its name and balloon.</summary>
    private protected void Settle(
        PotAvorin[] created, IReadOnlyList<PotAvorin.CreateParametor> slots, int backItemOffset, PelorinOverhead overheadTemplate)
    {
        avorins = created;
        foreach (var (slot, avorin) in avorins.Index())
        {
            avorin.UpdatePositionObservable.Subscribe(moved.Raise).AddTo(avorin);
            avorin.Place(slot, backItemOffset, slots[slot].Position);
            overheads.Add(overheadTemplate.CloneFor(avorin.Entity, slots[slot].Name, slot));
        }
    }

    public bool AllIdle() => Array.TrueForAll(agents, static agent => agent.IsEmpty);

    /// <summary>Each avatar gets its part, if it has one.</summary>
    private protected void HandOut(IDuoOrder order)
    {
        foreach (var (slot, agent) in agents.Index())
            if (order.ToSingle(slot) is { } part) agent.Orderd(part);
    }

    /// <summary>Runs after the controller's flows are cancelled, before avatars and pets are destroyed.</summary>
    protected abstract void OnDispose();
}
