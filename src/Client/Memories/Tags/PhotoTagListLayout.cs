namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto.Memories;

/// <summary>The official tags, as far as they are loaded.</summary>
public sealed class PhotoTagListLayout : LayoutGroupScrollRect
{
    [FromTemplate] PhotoTagListLayoutItem itemTemplate = null!;

    public IReadOnlyList<TagInfo> Tags { get; private set; } = [];
    public Signal<TagInfo> Selected { get; } = new();
    public Observable<Unit> MoreLoad => ((Q7ScrollRect)ScrollRect).MoreLoad;

    public void UpdateSource(IReadOnlyList<TagInfo> tags)
    {
        var isFirst = Tags.Count == 0;
        Tags = tags;
        if (isFirst) Initialize(tags.Count, itemTemplate, row => row.Initialize(this));
        else LayoutGroup.ForceUpdate(tags.Count);
    }
}
