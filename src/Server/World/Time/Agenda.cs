namespace Varnel.Ostrel.Server.World;

/// <summary>
/// The scheduler's queue: the stored appointments in the order in which they fall due, so that a call needn't look at them all.
/// </summary>
sealed class Agenda(Documents documents, Action<string> log)
{
    static readonly Comparer<(long Due, string Id)> order = Comparer<(long Due, string Id)>.Create((a, b) =>
        a.Due != b.Due ? a.Due.CompareTo(b.Due) : string.CompareOrdinal(a.Id, b.Id));

    /// <summary>Null until first needed, when all stored appointments are read.</summary>
    PriorityQueue<long, (long Due, string Id)>? owners;

    long lastAsked;

    /// <summary>If the call fails that adds it, its document won't exist, and its turn is passed over.</summary>
    public void Add(Appointment appointment) => owners?.Enqueue(appointment.Owner, (appointment.Due, appointment.Id));

    /// <summary>Reads the appointments anew when it is next asked.</summary>
    public void Forget() => owners = null;

    /// <summary>The first that is due. It stays the first until its document is deleted.</summary>
    public Appointment? NextDue(long now)
    {
        // With the clock set back, habits may come earlier.
        if (now < lastAsked) Forget();
        lastAsked = now;
        owners ??= new(Known().Select(stored => (stored.Owner, (stored.DueAt(now), stored.Id))), order);
        while (owners.TryPeek(out var owner, out var place) && place.Due <= now)
        {
            var appointment = documents.Find<Appointment>(owner, place.Id);
            if (appointment?.DueAt(now) == place.Due) return appointment;

            owners.Dequeue();
            if (appointment is not null) owners.Enqueue(owner, (appointment.DueAt(now), place.Id));
        }
        return null;
    }

    /// <summary>What can't be read waits for a version that can.</summary>
    List<Appointment> Known()
    {
        var all = documents.All<Appointment>(null);
        foreach (var unknown in all.Select(stored => stored.Entry).OfType<UnknownEntry>().DistinctBy(entry => entry.Name))
            log($"agenda: reading {unknown.Name} failed: {unknown.Why}");
        return all.FindAll(stored => stored.Entry is not UnknownEntry);
    }
}
