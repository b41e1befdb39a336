namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto.Memories;

/// <summary>The official tags, as far as they are loaded. Pulled past its end for a moment, it asks for more: once a pull.</summary>
public sealed class PhotoTagListLayout : LayoutGroupScrollRect
{
    const float PullPastEnd = 16;

    [FromTemplate] PhotoTagListLayoutItem itemTemplate = null!;

    readonly HeldPull pull = new();

    public IReadOnlyList<TagInfo> Tags { get; private set; } = [];
    public Signal<TagInfo> Selected { get; } = new();
    public Signal<Unit> MoreLoad { get; } = new();

    public void UpdateSource(IReadOnlyList<TagInfo> tags)
    {
        var isFirst = Tags.Count == 0;
        Tags = tags;
        if (isFirst) Initialize(tags.Count, itemTemplate, row => row.Initialize(this));
        else LayoutGroup.ForceUpdate(tags.Count);
    }

    protected override void OnUpdate()
    {
        var end = Math.Abs(Box.Rect.Height - ScrollRect.Content.Rect.Height);
        if (pull.Counts(ScrollRect.Content.Shift.Y > end + PullPastEnd)) MoreLoad.Raise(Unit.Default);
    }
}
