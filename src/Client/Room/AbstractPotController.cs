namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>Owns what lives in a room, be it the player's own or a visited one: avatars, pets, their agents and the overheads.</summary>
public abstract class AbstractPotController : IDisposable
{
    private protected readonly List<PotMotionObjectAgent> objectAgents = [];
    private protected readonly List<PotAgent> everybody = [];
    private protected readonly List<PelorinOverhead> overheads = [];
    private protected readonly Queue<IDuoOrder> duoOrderQueue = [];
    private protected readonly CancellationTokenSource ended = new();
    private protected PotAvorin[] avorins = [];
    private protected PotAvorinAgent[] agents = [];

    public IReadOnlyList<PotAvorin> GetAvorins() => avorins;

    public IEnumerable<string> GetAnimationPaths(AnimationType[] types) =>
        avorins.SelectMany(avorin => avorin.Entity.Animation.GetAnimationPaths(types)).Distinct();

    public void OnZoom(float zoomScale)
    {
        foreach (var overhead in overheads) overhead.OnZoom(zoomScale);
    }

    public void SetNameActive(bool active)
    {
        foreach (var overhead in overheads) overhead.SetActiveName(active);
    }

    public void Dispose()
    {
        ended.Cancel();
        OnDispose();
        foreach (var pet in objectAgents) pet.Entity.Destroy();
        foreach (var avorin in avorins) avorin.Node.Destroy();
        objectAgents.Clear();
        everybody.Clear();
        overheads.Clear();
        avorins = [];
        agents = [];
    }

    private protected bool AllIdle() => Array.TrueForAll(agents, static agent => agent.IsEmpty);

    /// <summary>Each avatar gets its part, if it has one.</summary>
    private protected void HandOut(IDuoOrder order)
    {
        foreach (var (slot, agent) in agents.Index())
            if (order.ToSingle(slot) is { } part) agent.Orderd(part);
    }

    /// <summary>Runs after the controller's flows are cancelled, before avatars and pets are destroyed.</summary>
    protected abstract void OnDispose();
}
