/*
 * Carries out one planned act of a neighbour towards a player. SocialDay plans such entries, and
 * Answer makes them in reply to what a player did. When Run is called, call.Me is the neighbour
 * and Player the one they turn to, and the state is checked afresh because it may have changed
 * since the planning. An act that no longer fits is dropped silently.
 */
namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.VoziYell;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>A neighbour turns to a player, if that still makes sense when the time has come.</summary>
public sealed class NeighbourDeed : AgendaEntry
{
    /// <summary>
    /// If CollectsADay were 10, a neighbour would yell only while fewer than 20 yells wait.
    /// </summary>
    const int DaysOfYells = 2;

    public long Player { get; set; }
    public Deed Deed { get; set; }

    /// <summary>
    /// The roles swap here: the caller becomes Player, and other is the one who will act.
    /// </summary>
    public static void Answer(Call call, long other, Deed deed) => Neighbours.Answer(
        call, other, new NeighbourDeed { Player = call.Me, Deed = deed }, call.Rules.Of<FriendRules>().AnswerSeconds);

    protected internal override void Run(Call call)
    {
        if (Blocks.Between(call, Player)) return;

        Neighbours.DropIn(call);
        var status = Friendships.With(call, Player).Status;
        switch (Deed)
        {
            case Deed.Request when status == FriendStatus.NoneFriend && WouldBefriend(call) && IsWelcome(call):
                // The document belongs to the neighbour, with the player's number as its id, and
                // IsWelcome reads it back under the same key.
                call.Edit<LastRequest>(call.Me, $"{Player}").At = call.Now;
                FriendRequests.Send(call, Player);
                break;
            case Deed.AnswerRequest when status == FriendStatus.Accepting && WouldBefriend(call):
                FriendRequests.Accept(call, Player);
                break;
            // Reached only when the case above has failed, so a waiting request is declined rather
            // than left open.
            case Deed.AnswerRequest when status == FriendStatus.Accepting: FriendRequests.Reject(call, Player); break;
            case Deed.Yell when Yells.StatusOf(call, Player) == SendButtonStatus.CanSend && CanCollectSoon(call.As(Player)):
                Yells.Send(call, Player);
                break;
            case Deed.Like when !Likes.HasLiked(call, Player): Likes.Send(call, Player); break;
        }
    }

    bool WouldBefriend(Call call) =>
        Neighbours.CharacterOf(call, call.Me)!.Temper != Temper.Shy
        && FriendRequests.HasRoom(call) && FriendRequests.HasRoom(call.As(Player));

    /// <summary>A list that has grown for days would never empty again if all went on answering.</summary>
    static bool CanCollectSoon(Call player) => Yells.Waiting(player) < DaysOfYells * player.Rules.Of<YellRules>().CollectsADay;

    /// <summary>Few requests may wait, and whoever was declined gives it a rest.</summary>
    bool IsWelcome(Call call)
    {
        var rules = call.Rules.Of<FriendRules>();
        return FriendLists.With(call.As(Player), FriendStatus.Accepting).Count < rules.OpenRequests
            && call.Now >= call.EndOf(call.Get<LastRequest>(call.Me, $"{Player}").At, rules.AskAgainDays * Time.Day);
    }
}
