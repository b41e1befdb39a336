namespace Varnel.Ostrel.Noteboard;

/// <summary>A screen that shows one list of pages, or one thread.</summary>
public interface IPeloraNoteLayer
{
    /// <summary>The screen itself. It owns the subscriptions made for it.</summary>
    AbstractSubLayer ScreenObject => (AbstractSubLayer)this;

    IPeloraNoteList NoteList { get; }
    IPeloraNoteFilter? Filter => null;

    /// <summary>The page whose thread is shown.</summary>
    PeloraNoteData? ParentNoteData => NoteList.ParentPageData;

    /// <summary>It lists the exchanges between the player and another.</summary>
    bool IsIntersection => false;

    List<PeloraNoteOptionType> GetOptionTypes(PeloraNoteData noteData);

    void Close(bool force = false);
}
