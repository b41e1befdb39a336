/*
 * Holds the announced opening as plain values around one observable store id.
 */
namespace Varnel.Ostrel;

sealed class PremiumOpenDetail : IPremiumOpenDetail
{
    public Property<string> PremiumWaitStoreId { get; } = new("");
    public string PremiumOpenId { get; private set; } = "";
    public string NoteId { get; private set; } = "";
    public long StartTime { get; private set; }
    public long EndTime { get; private set; }

    /// <summary>
    /// Keeps the times already known, both 0 until the longer overload has run.
    /// </summary>
    public void UpdateInfo(string eventId, string storeId, string noteId) => UpdateInfo(eventId, storeId, noteId, StartTime, EndTime);

    public void UpdateInfo(string eventId, string storeId, string noteId, long startTime, long endTime)
    {
        PremiumOpenId = eventId;
        NoteId = noteId;
        StartTime = startTime;
        EndTime = endTime;
        // Set last, so that its subscribers find the other values already updated.
        PremiumWaitStoreId.Value = storeId;
    }
}
