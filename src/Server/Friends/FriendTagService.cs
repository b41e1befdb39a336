/*
 * Keeps the player's names for a fixed set of tags, and the tag on each friendship. The TagNames
 * in the rules set how many tags there are: a tag's id is Tag0 plus its place in that list, on
 * which both Describe and Exists rely. Only names that the player has edited are stored, so a
 * changed standard name reaches everyone who hasn't chosen their own.
 */
namespace Varnel.Ostrel.Server.Friends;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>The player's tags, of which each friend carries at most one.</summary>
public sealed class FriendTagService(World world) : Tag.TagBase
{
    const string NoSuchTag = "マークが見つかりませんでした。";

    public override Task<TagListReply> List(Empty request, ServerCallContext context) =>
        world.Run(context, call => new TagListReply { TagList = { Describe(call) } });

    public override Task<Empty> Edit(TagEditParam request, ServerCallContext context) => world.Do(context, call =>
    {
        var longest = call.Rules.Of<FriendRules>().LongestTagName;
        if (!Exists(call, request.Id)) throw new Refusal(NoSuchTag);
        if (string.IsNullOrWhiteSpace(request.Name) || request.Name.Length > longest)
            throw new Refusal($"マークの名前は1～{longest}文字で入力してください。");
        call.Edit<TagNames>(call.Me).Names[request.Id] = request.Name;
    });

    public override Task<Empty> Attach(TagAttachParam request, ServerCallContext context) => world.Do(context, call =>
    {
        foreach (var attach in request.TagAttachList)
        {
            // TagNone is let through, as attaching it takes a friend's tag off.
            if (attach.Id != FriendTagID.TagNone && !Exists(call, attach.Id)) throw new Refusal(NoSuchTag);
            foreach (var friend in attach.MycodeList.Select(mycode => Players.Find(call, mycode)))
            {
                // A hidden friend is refused like a stranger, in keeping with the lists, which
                // leave them out.
                if (!Friendships.IsFriend(call, friend) || Blocks.Hides(call, friend)) throw new Refusal("マークはフレンドにだけ設定できます。");
                // The friendship has one field for the tag, so a new one replaces the old.
                call.Edit(Friendships.With(call, friend)).Tag = attach.Id;
            }
        }
    });

    public static IEnumerable<TagInfo> Describe(Call call)
    {
        var names = call.Get<TagNames>(call.Me).Names;
        var carriers = FriendLists.With(call, FriendStatus.Friend).ToLookup(friend => Friendships.With(call, friend).Tag);
        foreach (var (index, standard) in call.Rules.Of<FriendRules>().TagNames.Index())
        {
            // The lookup gives an empty group for a tag that nobody carries, so its count is 0.
            // Hidden friends aren't counted.
            var tag = FriendTagID.Tag0 + index;
            yield return new TagInfo { Id = tag, Name = names.GetValueOrDefault(tag, standard), Cnt = carriers[tag].Count() };
        }
    }

    /// <summary>
    /// With 5 names in the rules, Tag0 + 4 is the last tag that exists. Both bounds are needed, as
    /// the wire can carry any number.
    /// </summary>
    static bool Exists(Call call, FriendTagID tag) =>
        tag >= FriendTagID.Tag0 && tag - FriendTagID.Tag0 < call.Rules.Of<FriendRules>().TagNames.Count;
}
