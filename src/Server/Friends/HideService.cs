/*
 * Hides and unhides players through Blocks, and lists the hidden ones. Page can serve any list of
 * players kept oldest first, and leaves out those who have withdrawn.
 */
namespace Varnel.Ostrel.Server.Friends;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Block;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Hiding, which the wire calls Block.</summary>
public sealed class HideService(World world) : Block.BlockBase
{
    public override Task<ListReply> GetBlockList(ListParam request, ServerCallContext context) => world.Run(context, call =>
        Page(call, call.Get<BlockState>(call.Me).Hidden.Where(other => !Blocks.IsBlockedBy(call, other)), request));

    public override Task<Empty> Block(MycodeRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        Blocks.Hide(call, Players.Find(call, request.Mycode));
        // Must follow Hide, as it withdraws a badge only when nothing visible is left behind it.
        // Unblock needs no such step: it brings entries back, and Settle only withdraws.
        FriendBadges.Settle(call);
    });

    public override Task<Empty> Unblock(MycodeRequest request, ServerCallContext context) =>
        world.Do(context, call => Blocks.Unhide(call, Players.Find(call, request.Mycode)));

    /// <summary>Lists, newest first, players who come oldest first.</summary>
    internal static ListReply Page(Call call, IEnumerable<long> players, ListParam param)
    {
        // Numbered after the withdrawn are gone but before paging, so the numbers run on: with 10
        // rows to a page, the second begins at ListNo 11.
        var listed = players.Where(other => !call.Get<AccountState>(other).Withdrawn).Reverse().Index().ToList();
        var (rows, next) = call.Page(listed, param);
        return new ListReply
        {
            BlockUserInfos = { rows.Select(row => new BlockUserInfo { ListNo = row.Index + 1, UserInfo = call.Describe(row.Item) }) },
            NextOffset = next,
            BlockNum = listed.Count,
            AutoLockDown = call.Get<BlockState>(call.Me).AutoBlocks,
        };
    }
}
