namespace Varnel.Ostrel.Server.World;

/// <summary>
/// The scheduler's queue: the stored appointments in the order in which they fall due, so that a call needn't look at them all.
/// </summary>
sealed class Agenda(Documents documents)
{
    static readonly Comparer<(long Due, string Id)> order = Comparer<(long Due, string Id)>.Create((a, b) =>
        a.Due != b.Due ? a.Due.CompareTo(b.Due) : string.CompareOrdinal(a.Id, b.Id));

    PriorityQueue<long, (long Due, string Id)>? owners;

    PriorityQueue<long, (long Due, string Id)> Owners =>
        owners ??= new(documents.All<Appointment>(null).Select(stored => (stored.Owner, (stored.Due, stored.Id))), order);

    /// <summary>If the call fails that adds it, its document won't exist, and its turn is passed over.</summary>
    public void Add(Appointment appointment) => Owners.Enqueue(appointment.Owner, (appointment.Due, appointment.Id));

    /// <summary>Reads the appointments anew when it is next asked.</summary>
    public void Forget() => owners = null;

    /// <summary>The first that is due. It stays the first until its document is deleted.</summary>
    public Appointment? NextDue(long now)
    {
        while (Owners.TryPeek(out var owner, out var place) && place.Due <= now)
        {
            var appointment = documents.Find<Appointment>(owner, place.Id);
            if (appointment?.DueAt(now) == place.Due) return appointment;

            Owners.Dequeue();
            if (appointment is not null) Owners.Enqueue(owner, (appointment.DueAt(now), place.Id));
        }
        return null;
    }
}
