namespace Varnel.Ostrel;

/// <summary>The announced opening of the limited stores: which one the player waits for, and the note where players talk of it.</summary>
public interface IPremiumOpenDetail
{
    /// <summary>Empty while the player waits for none.</summary>
    Property<string> PremiumWaitStoreId { get; }

    string PremiumOpenId { get; }
    string NoteId { get; }
    long StartTime { get; }
    long EndTime { get; }

    void UpdateInfo(string eventId, string storeId, string noteId);

    void UpdateInfo(string eventId, string storeId, string noteId, long startTime, long endTime);
}
