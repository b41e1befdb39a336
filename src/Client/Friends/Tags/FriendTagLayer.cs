/*
 * Repeats the row template once for each tag given and passes every row the same callback, which
 * receives the tag whose row was pressed.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>Lists the tags, each with the number of its friends.</summary>
[Screen(SubLayerType.FriendTagList, LayerType.Middle, LayerStyle.Page)]
public sealed class FriendTagLayer : AbstractSubLayer
{
    [FromTemplate] FriendTagLayoutItem rowTemplate = null!;

    protected override bool MutesAvatars => true;

    public void Setup(IEnumerable<FriendTagInfo> tags, Action<FriendTagID> onSelectTag)
    {
        foreach (var (row, tag) in rowTemplate.Repeat(tags)) row.Setup(tag, onSelectTag);
    }
}
