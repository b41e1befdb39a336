namespace Varnel.Ostrel.Reactions;

using Varnel.Ostrel.Proto;

/// <summary>How often each stamp was put on an entry: in the server's order, then those that the player has added.</summary>
public sealed class ReactionList
{
    readonly OrderedDictionary<ReactionType, int> counts = [];
    readonly Signal<ReactionList> modified = new();

    /// <summary>The player has given or withdrawn a stamp, or newer counts have come.</summary>
    public Observable<ReactionList> ModifySubject => modified;

    public void Init(IEnumerable<Proto.PeloraNote.ReactionNumInfo> infos) =>
        InitCounts(infos.Select(info => (info.Reaction, info.ReactionNum)));

    public void InitCounts(IEnumerable<(ReactionType Reaction, int ReactionNum)> infos)
    {
        counts.Clear();
        foreach (var info in infos) counts[info.Reaction] = info.ReactionNum;
        modified.Raise(this);
    }

    public void AddTempraryMyReaction(ReactionType type)
    {
        counts[type] = counts.GetValueOrDefault(type) + 1;
        modified.Raise(this);
    }

    public void RemoveTempraryMyReaction(ReactionType type)
    {
        if (!counts.TryGetValue(type, out var count)) return;

        if (count > 0) counts[type] = count - 1;
        else counts.Remove(type);
        modified.Raise(this);
    }

    public List<(ReactionType Type, int Count)> GetReactionCounts() =>
        [.. counts.Where(pair => pair.Value > 0).Select(pair => (pair.Key, pair.Value))];

    public List<ReactionType> GetAllReactionType() => GetReactionCounts().ConvertAll(pair => pair.Type);

    public int GetTotalCount() => GetReactionCounts().Sum(pair => pair.Count);
}
