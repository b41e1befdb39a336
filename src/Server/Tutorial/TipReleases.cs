namespace Varnel.Ostrel.Server.Tutorial;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Quests;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Lets one more tip start at an arrival, once the player has read the last, played on for a while, and the tip's feature is open.
/// </summary>
sealed class TipReleases : IReplyFiller<MyHomeInfoReply>
{
    const long Pause = 10 * Time.Minute;

    /// <summary>Each with the mission that must have been reached, and the friends that its words take for granted.</summary>
    static readonly (TutorialFlag Tip, int Mission, int Friends)[] order =
    [
        (TutorialFlag.SearchProfile, 1, 0),
        (TutorialFlag.OpenCoordinationBook, 1, 0),
        (TutorialFlag.OpenPotLayout, 1, 0),
        (TutorialFlag.OpenMyWishList, 2, 0),
        (TutorialFlag.OpenPeloraNote, 3, 0),
        (TutorialFlag.Badge, 3, 0),
        (TutorialFlag.OpenMyDoubleList, 4, 0),
        (TutorialFlag.OpenVoziYell, 4, 1),
        (TutorialFlag.ReturnGiftAround, 4, 3),
        (TutorialFlag.ProfileFriendPointRankRegular, 5, 3),
        (TutorialFlag.FriendTag, 6, 10),
    ];

    public static IEnumerable<TutorialFlag> Tips => order.Select(row => row.Tip);

    public void Fill(Call call, long player, MyHomeInfoReply reply)
    {
        var state = call.Get<TutorialState>(player);
        if (!state.Done.Contains(TutorialFlag.FirstQuest) || !state.MayStart.IsSubsetOf(state.Done)) return;
        if (call.Now < call.EndOf(state.LastTip, Pause)) return;

        var next = order.FirstOrDefault(row =>
            !state.Done.Contains(row.Tip) && FirstMissions.Level(call) >= row.Mission && Friendships.All(call).Count() >= row.Friends).Tip;
        if (next == TutorialFlag.Unknwn) return;

        var edited = call.Edit(state);
        edited.MayStart.Add(next);
        edited.LastTip = call.Now;
        call.Raise(player, Signal.Tutorial);
    }
}
