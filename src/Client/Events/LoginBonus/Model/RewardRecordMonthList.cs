namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.Master;

/// <summary>What the login boards have brought in one month.</summary>
public sealed class RewardRecordMonthList(int month)
{
    readonly List<RewardRecord> records = [];

    public int Month => month;
    public IReadOnlyList<RewardRecord> RecordList => records;

    public void Add(ClientItemMst master, string eventTitle, string time, int count) => records.Add(new(master, eventTitle, time, count));
}
