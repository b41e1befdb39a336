namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto.Master;

/// <summary>
/// The entries and paging offsets of one list. Only the rows near the view exist. They take the height of their content; until a row
/// has been seen, its template's height stands in.
/// </summary>
public abstract class AbstractPeloraNoteListLayout : LayoutGroupScrollRect, IPeloraNoteList
{
    [FromTemplate] Q7ScrollRect scrollRect = null!;
    [FromTemplate] AbstractPeloraNoteRow itemTemplate = null!;
    [FromTemplate] Node? emptyObj;

    /// <summary>Below the last row, once everything is loaded.</summary>
    [FromTemplate] Node footerInfo = null!;

    List<PeloraNoteData> entries = [];

    public abstract PeloraNoteDataType DataType { get; }
    public PeloraNoteData? ParentPageData { get; private set; }
    public int NextOffset { get; private set; } = -1;
    public int ReloadOffset { get; private set; } = -1;
    public PeloraNoteListOption Option { get; set; } = new();
    public bool IsTutorial { get; private set; }

    public Observable<Unit> MoreLoadSubject => scrollRect.MoreLoad;
    public Observable<Unit> ReloadSubject => scrollRect.Reload;
    public Signal<Unit> RecreateSubject { get; } = new();
    public Signal<ClientItemMst> SelectItemSubject { get; } = new();
    public Signal<PeloraNoteData> SelectPageSubject { get; } = new();
    public Signal<PeloraNoteData> SelectOptionSubject { get; } = new();
    public Signal<string> SelectProfileSubject { get; } = new();
    public Signal<ReactionCommentEventData> ReactionCommentSubject { get; } = new();
    public Signal<PeloraNoteData> MentionSubject { get; } = new();
    public Signal<PeloraNoteData> OpenReactionDetailSubject { get; } = new();

    /// <summary>Adds to the room above and below the rows.</summary>
    public void SetOffsetPadding(int top, int bottom)
    {
        var padding = LayoutGroup.Padding;
        LayoutGroup.Padding = padding with { Top = padding.Top + top, Bottom = padding.Bottom + bottom };
    }

    public virtual void Setup(NoteBatch batch, PeloraNoteListOption option, bool isTutorial)
    {
        Option = option;
        IsTutorial = isTutorial;
        ParentPageData = DataType == PeloraNoteDataType.Comment ? batch.Entries[0] : null;
        entries = batch.Entries;
        SetOffsets(batch.NextOffset, batch.ReloadOffset);
        Layout.Now(Node.Above<AbstractSubLayer>()?.Box ?? Box);
        Initialize(entries.Count, itemTemplate, row => row.Setup(this), clear: true);
    }

    public void RefreshSource(NoteBatch batch)
    {
        entries = batch.Entries;
        SetOffsets(batch.NextOffset, batch.ReloadOffset);

        // After a pull it springs back by itself.
        if (scrollRect.Content.Shift.Y > 0)
        {
            // Rows that stayed would keep their place, and push the first ones out of sight.
            LayoutGroup.SetCount(0);
            ScrollTop();
        }
        RefreshAll();
    }

    public void AddSource(IReadOnlyList<PeloraNoteData> newList, int nextOffset, int reloadOffset)
    {
        // A page written meanwhile shifts the server's list, so that the last ones come again.
        entries.AddRange(newList.ExceptBy([.. entries.Select(entry => entry.Id)], entry => entry.Id));
        SetOffsets(nextOffset, reloadOffset);
        LayoutGroup.SetCount(entries.Count);
    }

    public void RefreshAll()
    {
        ShowEntries();
        RecreateSubject.Raise(Unit.Default);
    }

    public void ShowEntries()
    {
        SetOffsets(NextOffset, ReloadOffset);
        LayoutGroup.ForceUpdate(entries.Count);
    }

    public void Remove(Predicate<PeloraNoteData> isGone)
    {
        var count = entries.RemoveAll(isGone);
        if (count == 0) return;

        // The server's list has closed up, too.
        if (DataType == PeloraNoteDataType.Note && NextOffset > 0) NextOffset = Math.Max(0, NextOffset - count);
        ShowEntries();
    }

    public void ScrollTop() => scrollRect.Normalized = new(0, 1);

    public void ScrollBottom() => ScrollTo(entries.Count);

    public List<PeloraNoteData> GetNoteDataList() => entries;

    /// <summary>It can be pulled also when all rows fit.</summary>
    protected override void OnChangeEffectiveScroll(bool effective) { }

    void SetOffsets(int nextOffset, int reloadOffset)
    {
        NextOffset = nextOffset;
        ReloadOffset = reloadOffset;
        Option.Refresh(entries, nextOffset);
        emptyObj?.Active = entries.Count == 0;
        footerInfo.Active = entries.Count > 0 && Option.IsAllLoaded;
    }
}
