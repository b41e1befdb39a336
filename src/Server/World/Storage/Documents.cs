/*
 * Hands a call its documents from shelves, one per type, which are filled from the store by owner.
 * Edits and deletions put slots into edited; Commit turns these into texts and writes them, or
 * holds them for WriteHeld, while Drop abandons them. In strict mode, seen gathers what was handed
 * out for reading, so that Commit can check that it hasn't changed. A call has to end with Commit
 * or Drop, or its slots would count towards the next one.
 */
namespace Varnel.Ostrel.Server.World;

/// <summary>All documents, as one call after another sees and changes them. A call's changes are kept together or not at all.</summary>
sealed class Documents(Store store, bool strict)
{
    readonly Dictionary<Type, Shelf> shelves = [];
    readonly HashSet<Slot> edited = [], seen = [], held = [];

    /// <summary>
    /// Unlike Get, this answers null when the document doesn't exist, so a caller can tell the two
    /// cases apart.
    /// </summary>
    public T? Find<T>(long owner, string id) where T : Document =>
        SlotOf<T>(owner, id) is { Exists: true } slot ? (T)See(slot) : null;

    public T Get<T>(long owner, string id) where T : Document, new() => (T)See(SlotOf<T>(owner, id));

    public T Edit<T>(long owner, string id) where T : Document, new()
    {
        var slot = SlotOf<T>(owner, id);
        slot.Edit();
        edited.Add(slot);
        return (T)slot.Value;
    }

    public void Delete<T>(long owner, string id) where T : Document
    {
        var slot = SlotOf<T>(owner, id);
        if (!slot.Exists) return;
        slot.Delete();
        edited.Add(slot);
    }

    public void DeleteAll(IReadOnlyCollection<long> owners)
    {
        if (owners.Count == 0) return;

        // For many, one reading of the whole world is faster.
        long? read = owners.Count == 1 ? owners.First() : null;
        var shelves = StoredTypes<Document>.All.Select(type => ShelfOf(type, read));
        foreach (var slot in shelves.SelectMany(shelf => owners.SelectMany(owner => shelf.All(owner))).Where(slot => slot.Exists))
        {
            slot.Delete();
            edited.Add(slot);
        }
    }

    public List<T> All<T>(long? owner) where T : Document =>
        [.. ShelfOf(typeof(T), owner).All(owner).Where(slot => slot.Exists).Select(slot => (T)See(slot))];

    /// <param name="hold">The changes count at once, but reach the disk only by <see cref="WriteHeld"/>.</param>
    public void Commit(bool hold)
    {
        // All texts are made and checked before the first write, so a document that can't be
        // serialized or fails a check leaves the store untouched.
        var texts = edited.Select(slot => (Slot: slot, Json: slot.Serialize())).ToList();
        if (strict) Check(texts);

        if (hold) held.UnionWith(edited);
        else Write(texts, sync: true);

        foreach (var (slot, json) in texts) slot.Keep(json);
        edited.Clear();
        seen.Clear();
    }

    /// <summary>It doesn't wait for the disk.</summary>
    public void WriteHeld()
    {
        // Several held commits of one slot become a single change, from the stored text to the
        // latest one kept.
        Write([.. held.Select(slot => (slot, slot.Json))], sync: false);
        held.Clear();
    }

    /// <summary>Discards the held changes: all documents are again as the store has them.</summary>
    public void Forget()
    {
        shelves.Clear();
        held.Clear();
    }

    public void Drop()
    {
        foreach (var slot in edited.Concat(seen)) slot.Drop();
        edited.Clear();
        seen.Clear();
    }

    void Write(List<(Slot Slot, string? Json)> texts, bool sync)
    {
        // A slot whose text equals the stored one is skipped, so an edit that ends where it began
        // writes nothing.
        var changes = texts.Where(text => text.Json != text.Slot.Stored)
            .Select(text => new Change(text.Slot.Type, text.Slot.Owner, text.Slot.Id, text.Slot.Stored, text.Json)).ToList();
        if (changes.Count > 0) store.Write(changes, sync);
        // This has to follow the write: if that throws, Stored still tells what the store held
        // before.
        foreach (var (slot, json) in texts) slot.Stored = json;
    }

    void Check(List<(Slot Slot, string? Json)> texts)
    {
        foreach (var (slot, json) in texts)
        {
            if (json is not null) slot.CheckLasting(json);
        }
        foreach (var slot in seen.Except(edited)) slot.CheckUnchanged();
    }

    Document See(Slot slot)
    {
        if (strict) seen.Add(slot);
        return slot.Value;
    }

    Slot SlotOf<T>(long owner, string id) => ShelfOf(typeof(T), owner).Find(owner, id);

    Shelf ShelfOf(Type type, long? owner)
    {
        if (!shelves.TryGetValue(type, out var shelf)) shelves.Add(type, shelf = new Shelf(type, store));
        // Runs at each access, as the shelf may so far hold other owners only; null asks for all
        // owners.
        shelf.Fill(owner);
        return shelf;
    }
}
