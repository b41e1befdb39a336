/*
 * Shows one step of the challenge as a row of the scroll list. Initialize hands over the whole
 * list, and UpdateData then fills the row for the index it is given, as often as it is called.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>A step of the challenge. A bar leads on to the next.</summary>
public sealed class CampEventQuestListLayoutItem : Component, IListItem
{
    [FromTemplate] ItemInfoRow reward = null!;
    [FromTemplate] Q7Image ticketIcon = null!;
    [FromTemplate] Label needTicketText = null!;
    [FromTemplate] Node[] reachedObjects = [];
    [FromTemplate] Node connector = null!;

    IReadOnlyList<CampChallengeQuestItemInfo> steps = [];
    Action<ItemAmount> onSelect = null!;
    /// <summary>
    /// Assigning a new subscription disposes the one before, so a row that moves on to another
    /// index no longer switches its marks by the old step.
    /// </summary>
    SerialDisposable? following;

    public void Initialize(IReadOnlyList<CampChallengeQuestItemInfo> steps, Action<ItemAmount> onSelect)
    {
        this.steps = steps;
        this.onSelect = onSelect;
    }

    public bool UpdateData(int index)
    {
        var step = steps[index];
        reward.Setup(step.Reward.Master, step.Reward.Amount, () => onSelect(step.Reward));
        ticketIcon.SetItemThumbnailAsync(IconType.EventTicket, IconSize.S, step.TicketId, setNativeSize: false, variant: "");
        needTicketText.Text = ItemCategory.EventTicket.ToDetailCountString(step.NeedTicketCount);
        // With five steps the bar shows for indexes 0 to 3 and is hidden for 4.
        connector.Active = index < steps.Count - 1;
        (following ??= new SerialDisposable().AddTo(this)).Disposable = step.UsedTicketCount.Subscribe(
            used => Array.ForEach(reachedObjects, part => part.Active = used >= step.NeedTicketCount));
        return true;
    }
}
