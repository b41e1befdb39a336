namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;

/// <summary>Tags in the order in which they came, each once.</summary>
public sealed class TagList
{
    readonly List<TagInfo> list = [];

    public IReadOnlyList<TagInfo> List => list;

    public IEnumerable<TagInfo> Of(MemoriesTagType type) => list.Where(tag => tag.Type == type);

    /// <summary>A tag that comes again keeps its place and the higher count.</summary>
    public TagList Add(IEnumerable<TagInfo> tags)
    {
        foreach (var tag in tags)
        {
            var index = list.FindIndex(held => held.Name == tag.Name && held.Type == tag.Type);
            if (index < 0) list.Add(tag);
            else if (list[index].Count < tag.Count) list[index] = tag;
        }
        return this;
    }
}
