namespace Varnel.Ostrel.Memories;

/// <summary>The rows of the history.</summary>
public sealed class AlbumReactionHistoryLayout : LayoutGroupScrollRect
{
    [FromTemplate] AlbumReactionHistoryLayoutItem itemTemplate = null!;

    public IReadOnlyList<AlbumReactionHistoryData> Rows { get; private set; } = [];
    public Signal<string> PhotoSelected { get; } = new();
    public Signal<string> ProfileSelected { get; } = new();
    public Observable<Unit> MoreLoad => ((Q7ScrollRect)ScrollRect).MoreLoad;

    public void UpdateSource(IReadOnlyList<AlbumReactionHistoryData> rows)
    {
        Rows = rows;
        LayoutGroup.LengthOf = index => itemTemplate.HeightOf(Rows[index]);
        Initialize(rows.Count, itemTemplate, row => row.Initialize(this), clear: true);
    }

    protected override void OnChangeEffectiveScroll(bool effective) { }
}
