/*
 * Heads a month's records with its number and spawns a row for each, in the order given; the last
 * row goes without a separator.
 */
namespace Varnel.Ostrel.Events;

/// <summary>One month of the login boards' history.</summary>
public sealed class LoginBonusHistoryListGroup : Component
{
    [FromTemplate] Label monthLabel = null!;
    [FromTemplate] LoginBonusHistoryListItem itemTemplate = null!;

    public void Setup(int month, IReadOnlyList<RewardRecord> rewardRecords)
    {
        monthLabel.Text = $"{month}月";
        foreach (var (index, record) in rewardRecords.Index())
            itemTemplate.Spawn(Node).Setup(record, last: index == rewardRecords.Count - 1);
    }
}
