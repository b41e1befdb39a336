/*
 * Keeps sort orders, scroll positions and opening times in the device's local data. Positions and
 * opening times are stored as whole objects, so a change reads the object, alters it and writes it
 * back.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;

// What the device remembers of the lists.
partial class PeloraNoteModel
{
    static readonly TimeSpan AttentionInterval = TimeSpan.FromDays(30);

    /// <param name="isNoteAll">The feeds share one order, the players' notes another.</param>
    public PeloraNoteSortType GetNoteSortType(bool isNoteAll) =>
        localData.GetValue(LocalSaveKey.PeloraNoteSort, SortKey(isNoteAll), PeloraNoteSortType.CommentUpdateDesc);

    public void SetNoteSortType(PeloraNoteSortType sortType, bool isNoteAll) =>
        localData.SetValue(LocalSaveKey.PeloraNoteSort, SortKey(isNoteAll), sortType);

    /// <summary>
    /// Null if no position is stored for the page.
    /// </summary>
    public PeloraNoteScrollPos? GetScrollPos(string pageId) => LoadScrollPositions().ScrollPosList.Find(saved => saved.PageId == pageId);

    public void SaveScrollPos(string pageId, float scrollPos)
    {
        var saved = LoadScrollPositions();
        var list = saved.ScrollPosList;
        var entry = list.Find(entry => entry.PageId == pageId);
        if (entry == null)
        {
            list.Add(entry = new() { PageId = pageId });
            // New entries go to the end, so this drops the one added longest ago. Saving again for
            // a listed page doesn't move its entry.
            if (list.Count > PeloraNoteDefine.NumberObScrollSave) list.RemoveAt(0);
        }
        // A list pulled beyond its top can give a negative position: -12 is stored as 0.
        entry.ScrollPos = Math.Max(0, scrollPos);
        localData.SetToJson(LocalSaveKey.PeloraNoteScrollSave, saved);
    }

    public void UpdateOpenAttentionTime() => localData.SetLong(LocalSaveKey.UpdateOpenAttentionTime, TimeUtility.CurrentUtc.Ticks);

    /// <summary>
    /// At exactly 30 days this is still false; one tick later it is true.
    /// </summary>
    public bool IsNeedOpenAttention() =>
        TimeUtility.CurrentUtc.Ticks > localData.GetLong(LocalSaveKey.UpdateOpenAttentionTime) + AttentionInterval.Ticks;

    /// <summary>Notes that the friends' feed is opened now, and returns when it was before.</summary>
    public long UpdateOpenFriendNoteListTime()
    {
        // The old time must be read before it is overwritten. A second call returns the time of
        // the first, so call this once per opening, or the marks of new pages are lost.
        var times = localData.GetFromJson<LatestUpdateTime>(LocalSaveKey.LatestUpdateTime);
        var previous = times.OpenPeloraNoteFiendTime;
        times.OpenPeloraNoteFiendTime = TimeUtility.GetCurrentUnixTimestampMillis();
        localData.SetToJson(LocalSaveKey.LatestUpdateTime, times);
        return previous;
    }

    /// <summary>
    /// These strings are storage keys: if they change, the saved orders are no longer found.
    /// </summary>
    static string SortKey(bool isNoteAll) => isNoteAll ? "NoteAll" : "NotePersonal";

    PeloraNoteScrollPosList LoadScrollPositions() => localData.GetFromJson<PeloraNoteScrollPosList>(LocalSaveKey.PeloraNoteScrollSave);
}
