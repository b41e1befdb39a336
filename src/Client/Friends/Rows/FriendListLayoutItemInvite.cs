/*
 * Adds a visit button and a deadline bar to the shared row, both worked out once per binding, so
 * the time left doesn't tick while the row stays bound.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>Someone whom the player has invited, with the time left for their bonus.</summary>
public sealed class FriendListLayoutItemInvite : FriendListLayoutItem
{
    [FromTemplate] Q7Button visitButton = null!;
    [FromTemplate] Image deadlineBar = null!;
    [FromTemplate] Label deadline = null!;
    [FromTemplate] Color runningColor;
    [FromTemplate] Color overColor;

    protected override IEnumerable<(Q7Button, FriendActionType)> Buttons => [(visitButton, FriendActionType.AnyoneVisit)];

    protected override void Show(LayoutData data)
    {
        var invite = data.Invite!;
        // Both sides are Unix milliseconds. A limit equal to the present moment already counts as
        // over.
        var isRunning = invite.ReceiveLimit > TimeUtility.GetCurrentUnixTimestampMillis();
        // Once the bonus is received the bar goes, whether or not time is left.
        deadlineBar.Node.Active = !invite.HasReceived;
        deadlineBar.Color = isRunning ? runningColor : overColor;
        deadline.Text = isRunning ? $"受け取り期限：{TimeExtention.FormatTimeUntil(invite.ReceiveLimit)}" : "期限切れ";
    }
}
