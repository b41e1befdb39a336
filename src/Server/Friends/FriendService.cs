/*
 * Translates the wire's calls about friends into steps and lists. The calls that change a relation
 * share Act, which looks up the other player by code and hands the id to a step of FriendRequests.
 * The paged lists are gathered as ids and all go through FriendLists.Page, while
 * GetTargetTreeFriendList returns its friends at once, grouped by tree.
 */
namespace Varnel.Ostrel.Server.Friends;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Requests, friendships, and the lists of friends and of other players.</summary>
public sealed class FriendService(World world) : Friend.FriendBase
{
    public override Task<Empty> Request(MycodeRequest request, ServerCallContext context) => Act(request, context, FriendRequests.Send);

    public override Task<Empty> Accept(MycodeRequest request, ServerCallContext context) => Act(request, context, FriendRequests.Accept);

    public override Task<Empty> RequestCancel(MycodeRequest request, ServerCallContext context) =>
        Act(request, context, FriendRequests.Cancel);

    public override Task<Empty> AcceptReject(MycodeRequest request, ServerCallContext context) =>
        Act(request, context, FriendRequests.Reject);

    public override Task<Empty> Delete(MycodeRequest request, ServerCallContext context) => Act(request, context, FriendRequests.Unfriend);

    /// <summary>
    /// The one list here that applies the request's filter. Of must see the request first, as it
    /// decides whether a new list begins.
    /// </summary>
    public override Task<ListReply> GetFriendList(FriendListParam request, ServerCallContext context) =>
        world.Run(context, call => FriendLists.Page(call, FriendLists.Of(call, request), request.ListParam));

    /// <summary>
    /// The request's filter, order and search text have no effect on this list or on the received
    /// requests below; both come newest first.
    /// </summary>
    public override Task<ListReply> GetApplyingList(FriendListParam request, ServerCallContext context) =>
        world.Run(context, call => FriendLists.Page(call, FriendLists.With(call, FriendStatus.Applying), request.ListParam));

    public override Task<ListReply> GetAcceptingList(FriendListParam request, ServerCallContext context) =>
        world.Run(context, call => FriendLists.Page(call, FriendLists.With(call, FriendStatus.Accepting), request.ListParam));

    public override Task<ListReply> GetUserList(FriendListParam request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            // The search runs anew for each page. Its order is the base for Sort, so FriendDesc
            // leaves the players as they were found.
            var found = PlayerSearch.Find(call, request.SearchType, request.SearchText);
            return FriendLists.Page(call, [.. FriendLists.Sort(call, found, request.OrderParam ?? new(), call.Now)], request.ListParam);
        });

    public override Task<TargetTreeFriendListReply> GetTargetTreeFriendList(
        TargetTreeFriendListRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            // GroupBy keeps the order within a group, so under each tree the latest logins come
            // first.
            var friends = FriendLists.Of(call, new FriendFilterParam { Help = request.Help }, new() { Type = FriendOrderType.Login });
            var reply = new TargetTreeFriendListReply();
            foreach (var owners in friends.GroupBy(friend => call.Get<RoomLayout>(friend).ItemIn(ItemType.Tree)))
            {
                // Going through the friends' trees rather than the requested ones means that a
                // requested tree which no friend has gets no entry, instead of an empty one.
                if (!request.TreeIdList.Contains(owners.Key)) continue;
                reply.TreeFriendsMap[owners.Key] =
                    new() { FriendInfoList_ = { owners.Select(owner => FriendLists.Describe(call, owner)) } };
            }
            return reply;
        });

    /// <summary>
    /// The lookup and the step run in the same call. A new step fits in if it takes the acting call
    /// and the other's id.
    /// </summary>
    Task<Empty> Act(MycodeRequest request, ServerCallContext context, Action<Call, long> step) =>
        world.Do(context, call => step(call, Players.Find(call, request.Mycode)));
}
