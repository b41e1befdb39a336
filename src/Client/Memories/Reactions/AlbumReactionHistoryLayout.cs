/*
 * Holds the rows that its items read by index, and carries their taps outward as signals.
 * UpdateSource must set Rows and the height lookup before it initializes the list, which relies on
 * both.
 */
namespace Varnel.Ostrel.Memories;

/// <summary>The rows of the history.</summary>
public sealed class AlbumReactionHistoryLayout : LayoutGroupScrollRect
{
    [FromTemplate] AlbumReactionHistoryLayoutItem itemTemplate = null!;

    public IReadOnlyList<AlbumReactionHistoryData> Rows { get; private set; } = [];
    public Signal<string> PhotoSelected { get; } = new();
    public Signal<string> ProfileSelected { get; } = new();
    public Observable<Unit> MoreLoad => ((Q7ScrollRect)ScrollRect).MoreLoad;

    /// <summary>The list stays where it is scrolled to, unless it is emptied.</summary>
    public void UpdateSource(IReadOnlyList<AlbumReactionHistoryData> rows)
    {
        Rows = rows;
        LayoutGroup.LengthOf = index => itemTemplate.HeightOf(Rows[index]);
        // A further page keeps the reader's place, while an emptied list, as after a change of
        // tab, starts again at the top.
        if (rows.Count == 0) ScrollRect.Content.Shift = ScrollRect.Content.Shift with { Y = 0 };
        Initialize(rows.Count, itemTemplate, row => row.Initialize(this));
        LayoutGroup.ForceUpdate(rows.Count);
    }

    protected override void OnChangeEffectiveScroll(bool effective) { }
}
