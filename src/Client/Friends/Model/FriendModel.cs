namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Settings;

/// <summary>The one list of players that a scene shows at a time, and the calls that change relations.</summary>
public sealed partial class FriendModel : IDisposable
{
    const int LongPage = 100, LongestPage = 200;

    static readonly Dictionary<FriendListType, NoticeType[]> Badges = new()
    {
        [FriendListType.Friend] = [NoticeType.Friend, NoticeType.FriendAllowed],
        [FriendListType.Accepting] = [NoticeType.Friend, NoticeType.FriendAllowed],
        [FriendListType.Visitor] = [NoticeType.Visitor],
        [FriendListType.SendVozi] = [NoticeType.VoziYellSend],
        [FriendListType.ReciveVozi] = [NoticeType.VoziYellSend, NoticeType.VoziYellReceive],
    };

    readonly INetworkHandler network;
    readonly IItemMasterHolder itemMaster;
    readonly UserPrefs localData;
    readonly TemporaryData temporaryData;
    readonly IUserNoticeModel userNotice;
    readonly YellModel yellModel;
    readonly List<LayoutData> rows = [];
    readonly Property<int> registeredNum = new(0), maxRegisteredNum = new(0);
    readonly Signal<int> refreshed = new();

    /// <summary>Negative while no further page is known of. It is 0 again when all loaded rows have left the list.</summary>
    int nextOffset = -1;

    /// <summary>Counts the loads, so that one can tell that it has been superseded.</summary>
    int loads;

    /// <param name="visitScene">Only there does a filter that wasn't saved outlast the scene before.</param>
    public FriendModel(
        INetworkHandler network, IItemMasterHolder itemMaster, UserPrefs localData, TemporaryData temporaryData,
        IUserNoticeModel userNotice, YellModel yellModel, bool visitScene)
    {
        this.network = network;
        this.itemMaster = itemMaster;
        this.localData = localData;
        this.temporaryData = temporaryData;
        this.userNotice = userNotice;
        this.yellModel = yellModel;
        OrderParam.Skip(1).Subscribe(UpdateOrder);
        if (!visitScene) ResetFilterTemporaryCache();
    }

    public FriendListType CurrentListType { get; private set; }
    public int CurrentDataCount => rows.Count;
    public bool IsLoading { get; private set; }

    /// <summary>The first page couldn't be had, which is not the same as a list without rows.</summary>
    public bool IsMissing { get; private set; }

    public bool HasMore => nextOffset >= 0;
    public bool IsAutoLockDown { get; private set; }

    /// <summary>Friends, or under a filter those who pass it.</summary>
    public ReadOnlyReactiveProperty<int> RegisteredNumber => registeredNum;

    /// <summary>The limit of friends, or under a filter all friends.</summary>
    public ReadOnlyReactiveProperty<int> MaxRegisteredNum => maxRegisteredNum;

    /// <summary>The number of rows, after they have changed without a load.</summary>
    public Observable<int> RefreshListObservable => refreshed;

    public LayoutData? GetData(int index) => rows.ElementAtOrDefault(index);

    public static int GetLoadLimit(FriendListType type, int limit)
    {
        var isLong = type is FriendListType.Friend or FriendListType.FriendSelect or FriendListType.SendVozi
            or FriendListType.FriendTagFilter or FriendListType.FriendTagAll;
        return Math.Clamp(limit, isLong ? LongPage : FriendDefines.NumberOfTime, LongestPage);
    }

    public Task<int> LoadListAsync(FriendListType listType, bool loadFilterCache = true) =>
        LoadListAsync(listType, offset: 0, limit: 0, loadFilterCache);

    /// <summary>Loads the next page.</summary>
    public Task<int> ReloadListAsync() => HasMore ? LoadRowsAsync(nextOffset, limit: 0, isFirst: false) : Task.FromResult(rows.Count);

    /// <summary>
    /// Loads a page and answers the number of rows. A failed first page leaves none, a failed further one changes nothing.
    /// Ends as cancelled if another load has begun meanwhile.
    /// </summary>
    public Task<int> LoadListAsync(FriendListType listType, int offset, int limit, bool loadFilterCache)
    {
        if (offset < 0) return Task.FromResult(rows.Count);
        var isOtherList = listType != CurrentListType;
        var isFirst = isOtherList || offset == 0;
        if (isOtherList) SearchText = "";
        if (isFirst) Restart();
        CurrentListType = listType;
        UpdateCurrentOrder(listType);
        if (isOtherList || loadFilterCache) UpdateCurrentFilter(listType);
        return LoadRowsAsync(isFirst ? 0 : offset, limit, isFirst);
    }

    public void Clear()
    {
        FilterTag = FriendTagID.TagAll;
        SearchText = "";
        SearchType.Value = FriendSearchType.Nickname;
        Restart();
    }

    public void Dispose() => Clear();

    async Task<int> LoadRowsAsync(int offset, int limit, bool isFirst)
    {
        var page = new ListParam { Offset = offset, Limit = GetLoadLimit(CurrentListType, limit) };
        var load = ++loads;
        IsLoading = true;
        try
        {
            if (await LoadPageAsync(page)) userNotice.RemoveAsync(Badges.GetValueOrDefault(CurrentListType, [])).Forget();
            else if (isFirst)
            {
                IsMissing = true;
                SetCounters(0, 0);
            }
            return rows.Count;
        }
        finally
        {
            if (load == loads) IsLoading = false;
        }
    }

    void Restart()
    {
        loads++;
        IsLoading = IsMissing = false;
        nextOffset = -1;
        rows.Clear();
    }

    void SetCounters(int registered, int max)
    {
        registeredNum.Value = registered;
        maxRegisteredNum.Value = max;
    }

    void Append(IEnumerable<LayoutData> page) => rows.AddRange(Unlisted(page));

    /// <summary>Leaves out rows that an earlier page has brought: new ones at the top of the server's list move the others down.</summary>
    IEnumerable<LayoutData> Unlisted(IEnumerable<LayoutData> page)
    {
        var listed = rows.Select(KeyOf).ToHashSet();
        return page.Where(row => listed.Add(KeyOf(row)));

        static string KeyOf(LayoutData row) => row.Yell?.YellId ?? $"{row.User.MyCode}{row.VisitTime}";
    }
}
