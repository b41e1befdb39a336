/*
 * Keeps the boards from the server and knows which are still to be shown: those with ids in
 * CellItemId. When none is due, FetchAsync asks the server, saves fresh rewards to local data, and
 * reads an earlier run's save back if the server brings none. LoginBonusScene then shows a board
 * and calls ClearRewards, which empties it in memory and takes it out of the save. Without that
 * call the board stays due and can come back in the next run.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Loginbonus;

public sealed class UserLoginBonusModel(INetworkHandler network, IItemMasterHolder itemMaster, UserPrefs localData)
    : IUserLoginBonusModel, IPlayerData
{
    static readonly TimeSpan freshness = TimeSpan.FromHours(1);

    readonly OrderedDictionary<string, LogboInfoV2> loginBonuses = [];
    /// <summary>
    /// Ids of boards whose rewards came from the local save; LoginBonusScene must not add their
    /// items again.
    /// </summary>
    readonly HashSet<string> restored = [];

    /// <summary>When the server was last asked in vain, and on which of the town's days.</summary>
    (DateTime Time, DateTime Day)? lastFetch;

    public IReadOnlyDictionary<string, LogboInfoV2> LoginBonuses => loginBonuses;

    IEnumerable<LogboInfoV2> Due => loginBonuses.Values.Where(board => board.CellItemId.Count > 0);

    public void Reset()
    {
        loginBonuses.Clear();
        restored.Clear();
        lastFetch = null;
    }

    public async Task<bool> FetchAsync()
    {
        var (now, today) = (TimeUtility.CurrentUtc, TimeUtility.CurrentDay);
        // After a vain call at 10:00 the server is left alone up to and including 11:00, unless
        // the day changes before; a call at 11:01 asks again.
        if (lastFetch is { } last && now - last.Time <= freshness && today == last.Day) return false;
        if (Due.Any()) return true;

        var fetched = await FetchAsyncInternal();
        // Fresh rewards replace the whole save; the old one is read back only if none came.
        if (Due.Any()) Save(new() { savedValues = [.. Due.Select(board => new UserLoginBonusParam.UserLoginSaveData(board))] });
        else Restore(dropUnlisted: fetched);
        if (Due.Any()) return true;

        // After a refusal the next arrival asks again, or the day's stamp could be lost.
        if (fetched) lastFetch = (now, today);
        return false;
    }

    public async Task<IReadOnlyList<RewardRecordMonthList>> LoadHistoryAsync()
    {
        var reply = await network.TryCallAsync(
            to => new Loginbonus.LoginbonusClient(to).GetItemHistoryLastMonthAsync(new Empty()),
            notifyRule: NetworkErrorNotifyRule.CloseTiming);
        var months = new List<RewardRecordMonthList>();
        // Newest first puts the entries of a month side by side, so a new list starts just where
        // the month changes: March, March, February gives two lists.
        foreach (var entry in (reply?.History ?? []).OrderByDescending(entry => entry.GetTime))
        {
            if (itemMaster.GetOrDefault(entry.GetItemId) is not { } item) continue;

            var time = TimeExtention.Local(entry.GetTime);
            if (months.LastOrDefault()?.Month != time.Month) months.Add(new(time.Month));
            months[^1].Add(item, entry.CellTag, time.FormatTimeYYYYMD_HHMM(), entry.GetItemCount);
        }
        return months;
    }

    public bool IsRestored(string loginBonusId) => restored.Contains(loginBonusId);

    public void ClearRewards(string loginBonusId)
    {
        if (!loginBonuses.TryGetValue(loginBonusId, out var board)) return;

        board.CellItemId.Clear();
        restored.Remove(loginBonusId);
        var saved = Load();
        saved.savedValues.RemoveAll(value => value.logboId == loginBonusId);
        Save(saved);
    }

    async Task<bool> FetchAsyncInternal()
    {
        var reply = await network.TryCallAsync(to => new Loginbonus.LoginbonusClient(to).LogboInfoV2Async(new Empty()), repeatable: true);
        if (reply == null) return false;

        foreach (var board in reply.Infos)
        {
            var stamped = board.CellItemId.Count > 0 ? board.ScheduleType : null;
            if (stamped == LoginBonusDef.ScheduleTypeBeginner) UserEventTracker.TrackEvent(UserEvent.WelcomeLoginBonus);
            if (stamped == LoginBonusDef.ScheduleTypeMonthly) UserEventTracker.TrackEvent(UserEvent.MonthlyLoginBonus);
            // A board known already keeps its place in the order; a new one goes to the end.
            loginBonuses[board.MstLogboId] = board;
        }
        return true;
    }

    /// <summary>The server tells of a reward only once, so a run that ended before its board was shown leaves it to the next.</summary>
    void Restore(bool dropUnlisted)
    {
        var saved = Load();
        // Only after a successful call does a missing board mean that it is gone; after a failure
        // loginBonuses may just be empty.
        if (dropUnlisted && saved.savedValues.RemoveAll(value => !loginBonuses.ContainsKey(value.logboId)) > 0) Save(saved);
        // restored.Add is false for an id restored before, so its items are not added to the board
        // twice.
        foreach (var value in saved.savedValues)
            if (loginBonuses.TryGetValue(value.logboId, out var board) && restored.Add(value.logboId))
                board.CellItemId.Add(value.cellItemId);
    }

    UserLoginBonusParam Load() => localData.GetValue<UserLoginBonusParam>(LocalSaveKey.LoginBonusSaveData, null) ?? new();

    void Save(UserLoginBonusParam saved)
    {
        // An empty save is deleted, and Load then gives a new empty one.
        if (saved.savedValues.Count == 0) localData.DeleteKey(LocalSaveKey.LoginBonusSaveData);
        else localData.SetValue(LocalSaveKey.LoginBonusSaveData, saved);
    }
}
