/*
 * Answers the requests for tag lists through one routine: each method only chooses tags and their
 * order, and Answer runs that choice in the world, cuts out the page and wraps the reply. Tags is
 * built anew for each call, so its counts cover just the photos that the acting player sees.
 */
namespace Varnel.Ostrel.Server.Memories;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Server.World;

/// <summary>The tags to choose from.</summary>
public sealed class TagService(World world) : Tag.TagBase
{
    public override Task<TagReply> GetPickList(Empty request, ServerCallContext context) => Answer(context, page: null, (call, tags) =>
    {
        // The limit holds for each kind by itself: with 5, up to ten tags come back.
        var count = call.Rules.Of<PhotoRules>().PickedTags;
        return tags.Official.Take(count).Concat(tags.OfPlayers.Take(count));
    });

    public override Task<TagReply> GetOfficialTagList(ListParam request, ServerCallContext context) =>
        Answer(context, request, (_, tags) => tags.Official);

    /// <summary>The word itself comes first, also if nobody has used it yet: that is how new tags come about.</summary>
    public override Task<TagReply> GetSearchList(TagParam request, ServerCallContext context) =>
        Answer(context, request.ListParam, (call, tags) =>
        {
            var word = request.SearchText;
            var found = tags.Official.Concat(tags.OfPlayers)
                .Where(tag => tag.Name != word && SearchText.Holds(tag.Name, word));
            return Tags.IsWellFormed(call, word) ? found.Prepend(tags.Describe(word)) : found;
        });

    Task<TagReply> Answer(ServerCallContext context, ListParam? page, Func<Call, Tags, IEnumerable<TagInfo>> choose) =>
        world.Run(context, call =>
        {
            // Must come before Tags is built, which counts the photos once, at its creation, and
            // would miss the neighbours' first ones.
            AlbumSeeds.Plant(call);
            var (rows, next) = call.Page([.. choose(call, new Tags(call))], page);
            return new TagReply { TagList = { rows }, NextOffset = next };
        });
}
