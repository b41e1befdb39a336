/*
 * Lets the caller list, block and unblock players, and choose automatic blocking. Each method
 * turns the request into a call and leaves the work to Blocks, while the list is read straight
 * from the caller's BlockState and paged by HideService.
 */
namespace Varnel.Ostrel.Server.Friends;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Block;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Blocking. A block can be made and lifted also against one who has blocked the player.</summary>
public sealed class LockDownService(World world) : LockDown.LockDownBase
{
    public override Task<ListReply> GetLockDownList(ListParam request, ServerCallContext context) =>
        world.Run(context, call => HideService.Page(call, call.Get<BlockState>(call.Me).Blocked, request));

    public override Task<Empty> DoLockDown(MycodeRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        Blocks.Block(call, Players.FindAnyone(call, request.Mycode));
        // Comes after the block, so that the badges are settled with it in place.
        FriendBadges.Settle(call);
    });

    public override Task<Empty> UnLockDown(MycodeRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        var other = Players.FindAnyone(call, request.Mycode);
        Blocks.Unblock(call, other);
        // AutoBlocked is held apart from Blocked, so lifting a block by hand has to clear the
        // player's entry there too.
        call.Edit<BlockState>(call.Me).AutoBlocked.Remove(other);
    });

    public override Task<Empty> SetAutoLockDown(SetAutoLockDownRequest request, ServerCallContext context) =>
        world.Do(context, call => Blocks.SetAuto(call, request.AutoLockDown));
}
