namespace Varnel.Ostrel.Friends;

/// <summary>An invitation to answer, or the time left for all of them.</summary>
public sealed class FriendListLayoutItemReceiveInvite : FriendListLayoutItem
{
    [FromTemplate] Q7Button receiveButton = null!;

    protected override IEnumerable<(Q7Button, FriendActionType)> Buttons => [(receiveButton, FriendActionType.ReceiveInvitation)];

    protected override Observable<string> HeaderOf(LayoutData data) =>
        TimeUtility.GetSecondsUpdateObservable().Prepend(TimeUtility.CurrentUtc)
        .Select(_ => $"受け取り期限：{TimeExtention.FormatTimeUntil(data.Invite!.ReceiveLimit)}");
}
