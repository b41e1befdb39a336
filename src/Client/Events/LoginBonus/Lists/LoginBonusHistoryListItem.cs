namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;

/// <summary>An item that a login board has brought, with the board's title and the time.</summary>
public sealed class LoginBonusHistoryListItem : Component
{
    [FromTemplate] RewardItem rewardItem = null!;
    [FromTemplate] Label itemNameLabel = null!;
    [FromTemplate] Label eventTitleLabel = null!;
    [FromTemplate] Label timeLabel = null!;
    [FromTemplate] Node separator = null!;

    public void Setup(RewardRecord record, bool last)
    {
        rewardItem.Setup(record.Master, IconSize.S);
        rewardItem.SetAmount(record.Count);
        itemNameLabel.Text = record.Master.Name;
        eventTitleLabel.Text = record.EventTitle;
        timeLabel.Text = record.Time;
        separator.Active = !last;
    }
}
