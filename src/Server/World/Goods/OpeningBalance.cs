namespace Varnel.Ostrel.Server.World;

/// <summary>The sum of a player's old history entries, which are dropped for it. Those of this month and the last one are kept.</summary>
public sealed class OpeningBalance : Document
{
    /// <summary>All entries from before this day are summed up here.</summary>
    public DateOnly Day { get; set; }

    /// <summary>By item or currency.</summary>
    public Dictionary<string, long> Sums { get; set; } = [];

    /// <summary>Carries over what has become too old. It runs at each gain or use, but has work only at a month's first.</summary>
    internal static void Renew(Call call, long player)
    {
        var day = Time.MonthOf(call.Today).AddMonths(-1);
        if (call.Get<OpeningBalance>(player).Day >= day) return;

        var balance = call.Edit<OpeningBalance>(player);
        balance.Day = day;
        foreach (var entry in call.All<HistoryEntry>(player).Where(entry => entry.At < Time.StartOf(day)))
        {
            balance.Sums[entry.ItemId] = balance.Sums.GetValueOrDefault(entry.ItemId) + entry.Count;
            call.Delete(entry);
        }
    }
}
