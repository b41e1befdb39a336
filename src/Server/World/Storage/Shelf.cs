/*
 * Hands out a single Slot per owner and id, so that everyone asking for a document shares its
 * state. Fill has to come first: Find and All look only at what is already in memory.
 */
namespace Varnel.Ostrel.Server.World;

/// <summary>A cache of the documents of one type, loaded from the store by owner, or all at once, on first use.</summary>
sealed class Shelf(Type type, Store store)
{
    readonly string name = StoredTypes<Document>.NameOf(type);
    readonly Dictionary<long, Dictionary<string, Slot>> owners = [];
    readonly HashSet<long> filled = [];
    bool complete;

    public void Fill(long? owner)
    {
        if (complete || owner is { } one && filled.Contains(one)) return;

        foreach (var (of, id, json) in store.Read(name, owner))
        {
            // Skips owners filled earlier, as Load would put the store's text over what their
            // slots have had committed since.
            if (!filled.Contains(of)) Find(of, id).Load(json);
        }
        if (owner is { } read) filled.Add(read);
        else complete = true;
    }

    public Slot Find(long owner, string id)
    {
        if (!owners.TryGetValue(owner, out var slots)) owners.Add(owner, slots = []);
        // An unknown id gets an empty slot, which doesn't exist as a document until edited.
        if (!slots.TryGetValue(id, out var slot)) slots.Add(id, slot = new Slot(type, name, owner, id, store.Log));
        return slot;
    }

    public IEnumerable<Slot> All(long? owner) =>
        owner is not { } one ? owners.Values.SelectMany(slots => slots.Values)
        : owners.TryGetValue(one, out var own) ? own.Values : [];
}
