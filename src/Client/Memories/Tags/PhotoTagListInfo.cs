namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto.Memories;

/// <summary>A few tags to choose from, under a heading.</summary>
public sealed class PhotoTagListInfo : Component
{
    [FromTemplate] PhotoTagItem template = null!;

    public void UpdateList(IEnumerable<TagInfo> tags, int lessCount, Action<TagInfo> onSelect)
    {
        foreach (var (chip, tag) in template.Repeat(tags))
        {
            chip.UpdateTag(tag, lessCount);
            chip.Selected.Subscribe(onSelect).AddTo(chip);
        }
    }
}
