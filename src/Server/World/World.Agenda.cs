namespace Varnel.Ostrel.Server.World;

using Microsoft.Data.Sqlite;

// What happens without a call.
partial class World
{
    /// <summary>Plays what falls due while nobody calls, or the next call would have to wait for it.</summary>
    async Task Live()
    {
        while (await seconds.WaitForNextTickAsync().ConfigureAwait(false))
        {
            try
            {
                lock (gate) RunAgenda();
            }
            catch (Exception error)
            {
                options.Log($"agenda: failed: {error}");
            }
        }
    }

    /// <summary>Hundreds of entries may be due, so they are written together. If a power cut undoes them, they are due again.</summary>
    void RunAgenda()
    {
        var now = Now;
        try
        {
            while (Agenda.NextDue(now) is { } next) Keep(next, now);
            documents.WriteHeld();
        }
        catch (Exception error) when (error is SqliteException or Refusal { Code: Store.FullCode })
        {
            // Nothing is wrong with the entries: they run once the disk takes them.
            options.Log($"agenda: waits: {error.Message}");
            documents.Forget();
            Agenda.Forget();
        }
    }

    /// <summary>Runs an appointment. One that fails is dropped, but a habit is tried again the next day.</summary>
    void Keep(Appointment appointment, long now)
    {
        try
        {
            Transact(appointment.Owner, appointment.DueAt(now), hold: true, body: call =>
            {
                call.Delete(appointment);
                appointment.Entry.Run(call);
                return true;
            });
        }
        catch (Exception error) when (error is not SqliteException)
        {
            options.Log($"agenda: {appointment.Entry.GetType().Name} failed: {error}");
            Transact(appointment.Owner, appointment.DueAt(now), hold: true, body: call =>
            {
                call.Delete(appointment);
                if (appointment.Entry.IsHabit) call.Later(call.Now + Time.Day, appointment.Entry);
                return true;
            });
        }
    }
}
