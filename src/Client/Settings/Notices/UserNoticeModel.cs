/*
 * Keeps the badges with their expiry times and raises a signal when a visible one comes or goes.
 * Server badges arrive through Update, from a load or from the reply to a removal, while those
 * named by IsLocal are managed on the device. Nothing is loaded until Initilize has run, and Reset
 * returns to that state. Loads that overlap are dropped, but removals that overlap are queued and
 * sent afterwards.
 */
namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

public sealed class UserNoticeModel : IUserNoticeModel, IPlayerData
{
    static readonly TimeSpan freshness = TimeSpan.FromMinutes(10);
    static readonly AttributeCache<NoticeType, string> parseSetting = new();

    readonly INetworkHandler network;
    readonly IUserContentStatus contentStatus;
    readonly UserPrefs localData;

    /// <summary>
    /// Maps each badge to the UTC time at which it expires. Badges of features that aren't open yet
    /// are held here too; Exists filters them at each call, so they count once the feature opens.
    /// </summary>
    readonly Dictionary<NoticeType, DateTime> noticeList = [];
    readonly List<NoticeType> tempRemoveTypes = [];
    readonly Signal<NoticeType> addSubject = new(), removeSubject = new();
    readonly SerialDisposable expected = new();

    /// <summary>The server may have badges that aren't known here.</summary>
    bool isDirty;

    bool isValid, processingLoad, processingRemove;
    DateTime updatedTime;

    public UserNoticeModel(INetworkHandler network, IUserContentStatus contentStatus, UserPrefs localData)
    {
        this.network = network;
        this.contentStatus = contentStatus;
        this.localData = localData;
        TimeUtility.GetMinuteUpdateObservable().Subscribe(UpdateMinute);
    }

    public Observable<NoticeType> AddSubject => addSubject;
    public Observable<NoticeType> RemoveSubject => removeSubject;

    public bool Exists(NoticeType key) => noticeList.ContainsKey(key) && IsRelease(key);

    /// <summary>The player is signed in.</summary>
    public void Initilize() => isValid = true;

    public void Reset()
    {
        isValid = isDirty = processingLoad = processingRemove = false;
        // The default time makes the data look long out of date, so the next unforced load isn't
        // skipped as fresh.
        updatedTime = default;
        noticeList.Clear();
        tempRemoveTypes.Clear();
        expected.Disposable = null;
    }

    public void Add(NoticeType key, DateTime expireTime)
    {
        if (key == NoticeType.Unknown) return;

        // A badge that is already there just gets its new expiry time, without a second signal.
        var isNew = !noticeList.ContainsKey(key);
        noticeList[key] = expireTime;
        if (isNew && IsRelease(key)) addSubject.Raise(key);
    }

    /// <summary>Takes over the server's badges. Those of this device stay.</summary>
    public void Update(IReadOnlyCollection<NoticeInfo> notice)
    {
        // Works on a copy of the keys, since Remove changes the dictionary.
        foreach (var type in noticeList.Keys.ToList())
            if (!IsLocal(type) && notice.All(info => info.Key != parseSetting[type])) Remove(type);
        // Keys this client doesn't know are skipped. An expiry time of 0 means the badge has no
        // end, hence the maximum date.
        foreach (var info in notice)
            if (parseSetting.TryGetKey(info.Key, out var type))
                Add(type, info.ExpireTime == 0 ? DateTime.MaxValue : TimeUtility.ServerTimeToUtcDateTime(info.ExpireTime));
        updatedTime = TimeUtility.CurrentUtc;
        isDirty = false;
    }

    /// <summary>The server's badges have changed. Where none are shown they can wait.</summary>
    public void SetDirty(bool isShown)
    {
        isDirty = true;
        if (isShown) LoadAsync(force: true).Forget();
    }

    /// <summary>There are new badges although the player has done nothing, so nothing may get into their way meanwhile.</summary>
    public void RenewQuietly() => LoadAsync(useConnecting: false, NetworkErrorNotifyRule.Ignore).Forget();

    /// <summary>
    /// Assigning a new subscription disposes the one before, so only the latest expected time
    /// counts.
    /// </summary>
    public void Expect(long time) => expected.Disposable = TimeUtility.GetReachedObservable(time).Subscribe(_ => SetDirty(isShown: true));

    /// <summary>
    /// With data 9 minutes old an unforced call does nothing; at 11 minutes it asks the server.
    /// </summary>
    public Task LoadAsync(bool force) => force || TimeUtility.CurrentUtc - updatedTime > freshness
        ? LoadAsync(useConnecting: true, NetworkErrorNotifyRule.OpenTiming)
        : Task.CompletedTask;

    async Task LoadAsync(bool useConnecting, NetworkErrorNotifyRule notifyRule)
    {
        if (!isValid || processingLoad) return;

        processingLoad = true;
        var reply = await network.TryCallAsync(to => new Notice.NoticeClient(to).GetListAsync(new Empty()), useConnecting, notifyRule);
        processingLoad = false;
        // Without a reply the badges, isDirty and updatedTime stay as they were, so the data
        // doesn't pass for fresh.
        if (reply != null) Update(reply.NoticeList);
    }

    public async Task RemoveAsync(params NoticeType[] keys)
    {
        if (processingRemove)
        {
            tempRemoveTypes.AddRange(keys);
            return;
        }

        // The reply that has filled a screen may have announced its badge, too.
        var seen = keys.Where(type => Exists(type) || isDirty && !IsLocal(type)).ToList();
        // Badges of this device go at once; if no others are left, the server isn't asked at all.
        foreach (var type in seen.Where(IsLocal)) Remove(type);
        var request = new NoticeList { Keys = { seen.Where(type => !IsLocal(type)).Select(type => parseSetting[type]) } };
        if (request.Keys.Count == 0) return;

        processingRemove = true;
        var reply = await network.TryCallAsync(to => new Notice.NoticeClient(to).RemoveAsync(request), repeatable: true);
        processingRemove = false;
        if (reply == null) return;

        // The reply lists the badges that remain, so this is what takes the removed ones out here.
        Update(reply.NoticeList);
        if (tempRemoveTypes.Count == 0) return;

        NoticeType[] waiting = [.. tempRemoveTypes];
        // Emptied before the next call, which would otherwise find the same keys queued again
        // after its own reply.
        tempRemoveTypes.Clear();
        RemoveAsync(waiting).Forget();
    }

    /// <summary>Tells the server of the player's first arrival today.</summary>
    public async Task TodayInitAsync()
    {
        var record = localData.GetFromJson<LatestUpdateTime>(LocalSaveKey.LatestUpdateTime);
        // Compares calendar days in local time: an arrival at 23:59 and another at 00:01 count as
        // two days.
        if (TimeExtention.Local(record.NoticeUpdateTime).Date == TimeUtility.CurrentUtc.ToLocal().Date) return;

        await network.TryCallAsync(to => new Notice.NoticeClient(to).TodayInitAsync(new Empty()));

        // Read afresh, as other values in the record may have been stored during the call and
        // would be overwritten by the older copy.
        record = localData.GetFromJson<LatestUpdateTime>(LocalSaveKey.LatestUpdateTime);
        record.NoticeUpdateTime = TimeUtility.GetCurrentUnixTimestampMillis();
        localData.SetToJson(LocalSaveKey.LatestUpdateTime, record);
    }

    void Remove(NoticeType type)
    {
        // Signals only if the badge was held and its feature is open, so listeners don't hear of
        // one that was never visible.
        if (noticeList.Remove(type) && IsRelease(type)) removeSubject.Raise(type);
    }

    void UpdateMinute(DateTime currentUtc)
    {
        // Runs at the minute update, so a badge that ends at 12:00:30 stays until the following
        // one.
        foreach (var type in noticeList.Where(notice => notice.Value < currentUtc).Select(notice => notice.Key).ToList()) Remove(type);
    }

    bool IsRelease(NoticeType type) => type switch
    {
        NoticeType.Quest or NoticeType.QuestClear or NoticeType.QuestSpecial or NoticeType.QuestSpecialClear =>
            contentStatus.IsOpenQuest(out _),
        NoticeType.PeloraNoteSelf or NoticeType.PeloraNoteClip or NoticeType.PeloraNoteFriend => contentStatus.IsOpenNote(out _),
        NoticeType.MemoriesStories or NoticeType.MemoriesAlbumReaction or NoticeType.MyPelorinPhoto => contentStatus.IsOpenMemories(),
        _ => true,
    };

    /// <summary>
    /// These are never sent to the server for removal, nor dropped because its list lacks them.
    /// </summary>
    static bool IsLocal(NoticeType type) => type is NoticeType.FruitCollection or NoticeType.Dressup or NoticeType.PotLayout;
}
