/*
 * Repeats the template chip for each tag, and passes the tag of a pressed chip to the given
 * callback for as long as that chip lives.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto.Memories;

/// <summary>A few tags to choose from, under a heading.</summary>
public sealed class PhotoTagListInfo : Component
{
    [FromTemplate] PhotoTagItem chipTemplate = null!;

    public void UpdateList(IEnumerable<TagInfo> tags, int lessCount, Action<TagInfo> onSelect)
    {
        foreach (var (chip, tag) in chipTemplate.Repeat(tags))
        {
            chip.UpdateTag(tag, lessCount);
            chip.Selected.Subscribe(onSelect).AddTo(chip);
        }
    }
}
