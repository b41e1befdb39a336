/*
 * Holds the loading tips sorted by id and picks one to show, avoiding the last one and those out
 * of season.
 */
namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto.Master;

public sealed class TipsMasterRepository : IMasterRepository<TipsMasterList>, ITipsMasterHolder
{
    /// <summary>Tips from here on have no loading picture.</summary>
    const int MaxTipsCount = 27;

    readonly SortedDictionary<int, TipsMasterItem> master = [];

    public IReadOnlyCollection<TipsMasterItem> Settings => master.Values;

    public void UpdateMaster(TipsMasterList reply, long currentTime)
    {
        Clear();
        foreach (var tip in reply.List) master[tip.Id] = tip;
    }

    public void Clear() => master.Clear();

    public TipsMasterItem? ChoiceTips(int lastTipsId)
    {
        var tips = master.Values.Where(tip => tip.Id < MaxTipsCount).ToList();
        // A single tip may repeat, since removing it would leave nothing to show.
        if (tips.Count > 1) tips.RemoveAll(tip => tip.Id == lastTipsId);

        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // A start below 1 means no period at all. Otherwise both ends count as inside.
        tips.RemoveAll(tip => tip.StartAt >= 1 && (now < tip.StartAt || now > tip.EndAt));

        return Dice.Pick(tips, tip => tip.Rate);
    }
}
