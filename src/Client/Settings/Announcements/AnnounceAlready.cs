namespace Varnel.Ostrel.Settings;

/// <summary>The announcements that were read on this device. A mark lasts until 30 days after its announcement has ended.</summary>
public sealed class AnnounceAlready(string? json)
{
    const long KeptMilliseconds = 30L * 24 * 60 * 60 * 1000;

    readonly List<Mark> marks = Json.Read<Stored>(json)?.announceAlreadys?.FindAll(mark => mark != null) ?? [];

    /// <param name="timestamp">When the announcement ends.</param>
    public void AddAlready(string announceId, long timestamp)
    {
        var mark = new Mark(announceId, timestamp);
        if (!marks.Contains(mark)) marks.Add(mark);
    }

    public void Clear() => marks.Clear();

    public bool ContainsAlready(string announceId) => marks.Exists(mark => mark.announceId == announceId);

    /// <summary>Drops the expired marks first.</summary>
    public string ToJson()
    {
        var oldest = TimeUtility.GetCurrentUnixTimestampMillis() - KeptMilliseconds;
        marks.RemoveAll(mark => mark.timestamp < oldest);
        return Json.Write(new Stored(marks));
    }

    // The members' names are the stored keys.
    [Serializable]
    sealed record Stored(List<Mark>? announceAlreadys);

    sealed record Mark(string announceId, long timestamp);
}
