namespace Varnel.Ostrel.Server.Tutorial;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Quests;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Lets one more tip start at an arrival, once the player has read the last, played on for a while, and the tip's feature is open.
/// </summary>
sealed class TipReleases : IReplyFiller<MyHomeInfoReply>
{
    const long Pause = 10 * Time.Minute;

    /// <summary>
    /// Each with the mission that must have been reached, the friends that its words take for granted, and what shows that the player
    /// has found the feature unaided.
    /// </summary>
    static readonly (TutorialFlag Tip, int Mission, int Friends, Func<Call, bool>? IsKnown)[] order =
    [
        (TutorialFlag.SearchProfile, 1, 0, null),
        (TutorialFlag.OpenCoordinationBook, 1, 0, Has(QuestTask.CoordinateSaveFashion)),
        (TutorialFlag.OpenPotLayout, 1, 0, Has(QuestTask.TreeReplant)),
        (TutorialFlag.OpenMyWishList, 2, 0, Has(QuestTask.WishlistRegister)),
        (TutorialFlag.OpenPeloraNote, 3, 0, Has(QuestTask.PeloranotePost)),
        (TutorialFlag.Badge, 3, 0, Has(QuestTask.OwnBadge)),
        (TutorialFlag.OpenMyDoubleList, 4, 0, Has(QuestTask.GiftSend)),
        (TutorialFlag.OpenVoziYell, 4, 1, call => call.Get<YellDay>(call.Me).SentTo.Count > 0),
        (TutorialFlag.ReturnGiftAround, 4, 3, null),
        (TutorialFlag.ProfileFriendPointRankRegular, 5, 3, null),
        (TutorialFlag.FriendTag, 6, 10, null),
    ];

    public static IEnumerable<TutorialFlag> Tips => order.Select(row => row.Tip);

    public void Fill(Call call, long player, MyHomeInfoReply reply)
    {
        var state = call.Get<TutorialState>(player);
        if (!state.Done.Contains(TutorialFlag.FirstQuest) || !state.MayStart.IsSubsetOf(state.Done)) return;
        if (call.Now < call.EndOf(state.LastTip, Pause)) return;

        var next = order.FirstOrDefault(row =>
            !state.Done.Contains(row.Tip) && FirstMissions.Level(call) >= row.Mission && Friendships.All(call).Count() >= row.Friends
            && row.IsKnown?.Invoke(call) != true).Tip;
        if (next == TutorialFlag.Unknwn) return;

        var edited = call.Edit(state);
        edited.MayStart.Add(next);
        edited.LastTip = call.Now;
        call.Raise(player, Signal.Tutorial);
    }

    static Func<Call, bool> Has(QuestTask done) => call => call.Get<TaskCounts>(call.Me).Ever(done) > 0;
}
