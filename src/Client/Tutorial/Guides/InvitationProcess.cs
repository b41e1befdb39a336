/*
 * Runs one of two talks from the home hub: how to invite a friend, or how to accept a bonus that
 * has arrived. Start locks the hub and the back key, then hands the flow to Run, which reports its
 * result through FinishObservable and disposes the guide. A flow answers true once it has told
 * everything, and false if its screen or rows don't come, so that the tip isn't marked as seen.
 */
namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Invites;
using Varnel.Ostrel.Proto;

/// <summary>Explains how to invite somebody, or how to answer an invitation.</summary>
public sealed class InvitationProcess(IAppHandlers handlers, HubControls hub) : AbstractHubGuide(handlers, hub)
{
    const double ScreenSeconds = 0.3;

    /// <param name="flag"><see cref="TutorialFlag.InviteOpen"/> or <see cref="TutorialFlag.InviteReceive"/>.</param>
    public AbstractHubGuide Start(TutorialFlag flag) => Run(async () =>
    {
        LockHub();
        LockBackKey();
        // Every flag other than InviteOpen leads to the talk about receiving.
        return flag == TutorialFlag.InviteOpen ? await GuideInviteAsync() : await GuideReceiveInvitationAsync();
    });

    async Task<bool> GuideInviteAsync()
    {
        await TellAsync(
            "招待ボーナスのチャンス！\nまだ<b>クエンロウビヴァル</b>を<b>遊んでいない\n友だち</b>をクエンロウビヴァルに招待すると\n<b>今だけ招待ボーナス</b>がもらえます！");
        // If the menu has no button to focus, the arrow points at the menu as a whole.
        await LeadThroughFooterAsync<PotMainActiveMenu>(FooterMenuType.Active, menu => menu.FocusButton ?? menu.Box);
        // The step before ends when the menu closes, not when the next screen is there. ComesAsync
        // waits while calls run and gives up after 2 idle seconds.
        if (!await ComesAsync(() => LayerHandler.Find<UserInviteLayer>() != null)) return false;

        var screen = LayerHandler.Find<UserInviteLayer>()!;
        Lock(GuidePaths.InviteContents.In(screen));
        Lock(GuidePaths.InviteClose.In(screen));
        await Wait.Seconds(ScreenSeconds, Gone);
        // LockContentHeader passes over a header that isn't there yet, so it comes after the wait.
        LockContentHeader();

        await TellAsync("招待した友だちの<b>マイコード</b>を入力すると\n友だちに招待ボーナスが届きます");
        await FocusAsync(GuidePaths.InviteMycode.In(screen));
        await TellAsync(
            "<b>友だちが招待ボーナスを受け取ったら</b>\nあなたも招待ボーナスがゲットできます",
            "ボーナスを贈ったら友だちに\n「招待ボーナスを受け取ってね」と\nお願いしてみてね");
        // With no tiers in the list, this focus is left out and the talk goes on.
        if (GuidePaths.InviteTiers.In(screen).Below<UserInviteListItem>() is [var first, ..]) await FocusAsync(first.Box);
        await TellAsync("わからないことがあったら\n「<b>招待のしかた</b>」を見てみましょう");
        await FocusAsync(GuidePaths.InviteHowTo.In(screen));
        return true;
    }

    async Task<bool> GuideReceiveInvitationAsync()
    {
        await TellAsync("誰かから<b>招待ボーナス</b>が届いています\n確認してみましょう");
        await LeadThroughHeaderAsync(NoticeType.InviteReceive, () => LayerHandler.Find<FriendListLayer>() != null);

        var screen = LayerHandler.Find<FriendListLayer>()!;
        var list = GuidePaths.InviterList.In(screen);
        Lock(list);
        Lock(GuidePaths.InviterListClose.In(screen));
        await Wait.Seconds(ScreenSeconds, Gone);
        // The list can be open before its rows are there, and the steps below need at least one.
        if (!await ComesAsync(() => RowsOf(list).Count > 0)) return false;

        await TellAsync("招待ボーナスを贈ってくれた人の\n名前を確認してみましょう");
        var rows = RowsOf(list);
        // Row 0 holds the deadline and row 1 the topmost inviter. With one row alone, no inviter
        // is lit.
        if (rows is [_, var inviter, ..]) await FocusAsync(inviter.Box);
        await TellAsync(
            "贈ってくれた人に招待されて\nクエンロウビヴァルを始めた場合は\n<b>招待ボーナス</b>を受け取りましょう",
            "招待ボーナスは<b>受け取れる期限</b>があります\n期限を過ぎないように注意しましょう");
        await FocusAsync(GuidePaths.InviterDeadline.In(rows[0]));
        return true;
    }

    /// <summary>From the top: the deadline, then the inviters.</summary>
    static List<FriendListLayoutItemReceiveInvite> RowsOf(Node list) =>
        [.. list.Below<FriendListLayoutItemReceiveInvite>().OrderByDescending(row => row.Node.WorldPosition.Y)];
}
