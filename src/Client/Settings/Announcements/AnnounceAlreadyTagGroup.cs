namespace Varnel.Ostrel.Settings;

/// <summary>For each group of announcements, the start of the newest one that it had when the player last looked at it.</summary>
public sealed class AnnounceAlreadyTagGroup(string? json)
{
    readonly List<Data> looks = Json.Read<DataList>(json)?.list?.FindAll(look => look != null) ?? [];

    public bool ContainsKey(AnnounceTagGroup tagGroup, long startTime) =>
        looks.Exists(look => look.tagGroup == tagGroup && look.lastCheckTime >= startTime);

    /// <summary>False if the player has seen as much before.</summary>
    public bool TryAdd(AnnounceTagGroup tagGroup, long startTime)
    {
        if (ContainsKey(tagGroup, startTime)) return false;

        looks.RemoveAll(look => look.tagGroup == tagGroup);
        looks.Add(new(tagGroup, startTime));
        return true;
    }

    public string ToJson() => Json.Write(new DataList(looks));

    // The members' names are the stored keys.
    [Serializable]
    sealed record DataList(List<Data>? list);

    sealed record Data(AnnounceTagGroup tagGroup, long lastCheckTime);
}
