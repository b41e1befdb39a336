namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto.Master;

/// <summary>A scrolling list of pages, or of a page and its comments. Its rows never act: they raise the list's signals.</summary>
public interface IPeloraNoteList
{
    PeloraNoteDataType DataType { get; }
    PeloraNoteData? ParentPageData { get; }

    /// <inheritdoc cref="NoteBatch" path="/param[@name='NextOffset']/node()"/>
    int NextOffset { get; }

    /// <inheritdoc cref="NoteBatch" path="/param[@name='ReloadOffset']/node()"/>
    int ReloadOffset { get; }

    PeloraNoteListOption Option { get; set; }

    /// <summary>Pulled past its end; once a drag.</summary>
    Observable<Unit> MoreLoadSubject { get; }

    /// <summary>Pulled far below its top and let go.</summary>
    Observable<Unit> ReloadSubject { get; }

    /// <summary>The entries have been replaced or changed.</summary>
    Signal<Unit> RecreateSubject { get; }

    Signal<ClientItemMst> SelectItemSubject { get; }
    Signal<PeloraNoteData> SelectPageSubject { get; }
    Signal<PeloraNoteData> SelectOptionSubject { get; }
    Signal<string> SelectProfileSubject { get; }
    Signal<ReactionCommentEventData> ReactionCommentSubject { get; }
    Signal<PeloraNoteData> MentionSubject { get; }
    Signal<PeloraNoteData> OpenReactionDetailSubject { get; }

    /// <param name="isTutorial">No stamps can be given.</param>
    void Setup(NoteBatch batch, PeloraNoteListOption option, bool isTutorial);

    /// <summary>Replaces all entries and shows the top.</summary>
    void RefreshSource(NoteBatch batch);

    /// <summary>Appends the entries that aren't listed yet.</summary>
    void AddSource(IReadOnlyList<PeloraNoteData> newList, int nextOffset, int reloadOffset);

    /// <summary>Redraws, and lets the list behind a thread load anew, from its top.</summary>
    void RefreshAll();

    /// <summary>Only redraws, and keeps the place.</summary>
    void ShowEntries();

    void Remove(Predicate<PeloraNoteData> isGone);
    void ScrollTop();
    void ScrollBottom();

    /// <summary>The list itself, which a reload replaces by another.</summary>
    List<PeloraNoteData> GetNoteDataList();
}
