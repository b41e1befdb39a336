namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;

/// <summary>
/// Shows a toast when a quest has moved on. Features call <see cref="CheckProgress"/> after whatever quests may count; the server is asked
/// only if a reply's header has reported a change since the last toast.
/// </summary>
public sealed class QuestNoticeService(INetworkHandler network, IQuestMasterHolder questMaster, ToastQueue toasts)
{
    readonly Signal<Unit> moved = new();
    bool dirty = true;
    IReadOnlyList<QuestProgress>? cachedResponseProgress;

    /// <summary>The server has told of progress, so that lists of quests are out of date.</summary>
    public Observable<Unit> MovedObservable => moved;

    public void SetDirty() => dirty = true;

    public void CheckProgress(bool force = false)
    {
        if (dirty || force) CheckAsync().Forget();
    }

    /// <summary>Asks now, for <see cref="ShowCachedToast"/> to show later: while a presentation hides the header.</summary>
    public async Task CacheProgress(bool force = false)
    {
        // Progress that was never shown, since the player had left, is out of date.
        cachedResponseProgress = null;
        if (!dirty && !force) return;

        cachedResponseProgress = await FetchAsync();
    }

    public void ShowCachedToast()
    {
        if (cachedResponseProgress is not { } progress) return;

        cachedResponseProgress = null;
        UpdateProgress(progress);
    }

    /// <summary>Shows progress that came with another reply; of one batch only the last quest's.</summary>
    public void UpdateProgress(IEnumerable<QuestProgress> progress)
    {
        dirty = false;
        toasts.Add(
            from entry in progress
            let master = questMaster.GetOrDefault(entry.QuestId)
            where master != null
            orderby master.Category, master.Order descending
            select new QuestToastData(master, entry));
        moved.Raise(Unit.Default);
    }

    async Task CheckAsync()
    {
        if (await FetchAsync() is { } progress) UpdateProgress(progress);
    }

    /// <summary>Null if the call failed or no quest has moved.</summary>
    async Task<IReadOnlyList<QuestProgress>?> FetchAsync()
    {
        var reply = await network.TryCallAsync(to => new Quest.QuestClient(to).ProgressAsync(new Empty()));
        return reply is { Progress.Count: > 0 } ? reply.Progress : null;
    }
}
