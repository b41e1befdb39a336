namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;

/// <summary>Holds one list of photos and one photo's detail, and mirrors into them what the server has accepted.</summary>
public sealed partial class AlbumModel(
    IUserModel userModel, UserPrefs localData, INetworkHandler network, ItemSortingService sortingService)
{
    const int OneTimeLoadCount = 200;

    /// <summary>The most photos of a list that is paged by offset.</summary>
    const int LoadLimitCount = 200;

    static readonly Dictionary<AlbumMainCategory, (MemoriesTabType Tab, MemoriesSortType Sort)> lists = new()
    {
        [AlbumMainCategory.Main] = (MemoriesTabType.MemoriesTabFriend, MemoriesSortType.MemoriesSortLatest),
        [AlbumMainCategory.MyPelorin] = (MemoriesTabType.MemoriesTabMypelorin, MemoriesSortType.MemoriesSortLatest),
        [AlbumMainCategory.Edit] = (MemoriesTabType.MemoriesTabTarget, MemoriesSortType.MemoriesSortLatest),
        [AlbumMainCategory.Other] = (MemoriesTabType.MemoriesTabTarget, MemoriesSortType.MemoriesSortLatest),
        [AlbumMainCategory.Trend] = (MemoriesTabType.MemoriesTabAll, MemoriesSortType.MemoriesSortPopular),
        [AlbumMainCategory.Latest] = (MemoriesTabType.MemoriesTabAll, MemoriesSortType.MemoriesSortLatest),
        [AlbumMainCategory.Random] = (MemoriesTabType.MemoriesTabAll, MemoriesSortType.MemoriesSortRandom),
        [AlbumMainCategory.PickUp] = (MemoriesTabType.MemoriesTabAll, MemoriesSortType.MemoriesSortPickup),
    };

    /// <summary>What <see cref="currentData"/> was searched by.</summary>
    readonly PhotoAttribute currentSearch = new();

    readonly Signal<Unit> dropped = new();

    List<AlbumLayoutItemData> currentData = [];
    int currentNextOffset;
    string currentLastId = "";

    /// <summary>Counts the loads, so that one that is overtaken knows it.</summary>
    int loads;

    public AlbumMainCategory CurrentCategory { get; private set; }

    /// <summary>Whose album was asked for last.</summary>
    public string CurrentMycode { get; private set; } = "";

    public AlbumUserInfo? CurrentUserInfo { get; private set; }
    public IReadOnlyList<AlbumLayoutItemData> CurrentData => currentData;
    public AlbumPhotoItemData? CurrentPhotoData { get; private set; }

    /// <summary>Photos have gone, from <see cref="CurrentData"/> and from the history of reactions.</summary>
    public Observable<Unit> Dropped => dropped;

    /// <summary>Filters the browsing lists.</summary>
    public PhotoAttribute SearchPhotoAttribute { get; } = new();

    public Property<AlbumDeleteMode> DeleteModeProperty { get; } = new(AlbumDeleteMode.NotOffered);
    public Property<IReadOnlyList<string>> DeletePhotoIds { get; } = new([]);

    string OwnMycode => userModel.Account.Mycode;

    IEnumerable<UserInfo> ShownUsers => new[]
    {
        CurrentUserInfo?.Info, CurrentPhotoData?.PostUser.Info, CurrentPhotoData?.CompanionUser?.Info,
    }.Concat(currentData.Select(cell => cell.UserInfo)).OfType<UserInfo>();

    /// <summary>
    /// Loads a list's first or next page, and answers whether it came; if not, <see cref="CurrentData"/> and its search stay.
    /// Ends as cancelled if another load has begun meanwhile.
    /// </summary>
    public async Task<bool> LoadAsync(AlbumMainCategory category, string mycode, bool more)
    {
        var request = CreateRequest(category, mycode, more);
        if (request.ListParam.Limit <= 0) return false;

        var load = ++loads;
        var info = await network.TryCallAsync(to => new Album.AlbumClient(to).GetListAsync(request), repeatable: true);
        if (load != loads) throw new OperationCanceledException();
        if (info == null)
        {
            if (!more) SearchPhotoAttribute.CopyFrom(currentSearch);
            return false;
        }

        if (!more) Begin(category, mycode);
        CurrentUserInfo = info.User;
        currentNextOffset = request.ListParam.Offset + request.ListParam.Limit;
        currentLastId = info.PhotoList.LastOrDefault()?.PhotoId ?? "";
        Merge(info.PhotoList);
        return true;
    }

    /// <summary>Whether to point out that the settings keep the player's avatars out of all photos.</summary>
    public bool NeedViewPhotoSettingButton() =>
        !userModel.PhotoSetting.MemoriesPhotoTypeSetting.Values.Contains(true) && !currentData.Exists(cell => cell.Notice);

    /// <summary>Drops the photos by and with a player who was just blocked.</summary>
    public void DeletePhoto(string mycode)
    {
        if (mycode != "" && mycode != OwnMycode) Drop(cell => cell.UserInfo.Mycode == mycode || cell.CompanionMycode == mycode);
    }

    /// <summary>Drops the photos by a player who is no friend any more from those of friends.</summary>
    public void DropFriend(string mycode)
    {
        if (CurrentCategory == AlbumMainCategory.Main) Drop(cell => cell.UserInfo.Mycode == mycode);
    }

    /// <summary>The player has changed them on the profile.</summary>
    public void UpdateOwnNames(UserNameInfo names)
    {
        foreach (var own in ShownUsers.Where(user => user.Mycode == OwnMycode))
        {
            own.Nickname = names.Nickname;
            own.FruitBadgeId = names.BadgeId;
            foreach (var (avorin, name) in own.AvorinInfos.Zip(names.PelorinName)) avorin.Name = name;
        }
    }

    /// <summary>The history of reactions stays, for its screen may outlast the list's.</summary>
    public void Clear()
    {
        loads++;
        Begin(AlbumMainCategory.Unknown, mycode: "");
        CurrentPhotoData = null;
    }

    AlbumParam CreateRequest(AlbumMainCategory category, string mycode, bool more)
    {
        var (tab, sort) = lists[category];
        var room = LoadLimitCount - (more ? currentData.Count : 0);
        var lastId = category.IsAlbum() ? currentData.LastOrDefault()?.PhotoId ?? "" : currentLastId;
        return new()
        {
            TabType = tab,
            SortType = sort,
            ListParam = sort == MemoriesSortType.MemoriesSortLatest
                ? new() { CurrentLastId = more ? lastId : "", Limit = OneTimeLoadCount }
                : new() { Offset = more ? currentNextOffset : 0, Limit = more && category == AlbumMainCategory.Random ? room * 2 : room },
            MycodeRequest = category.IsAlbum() || category == AlbumMainCategory.MyPelorin ? new() { Mycode = mycode } : null,
            SearchParam = category.IsBrowsing() ? CreateSearchParam(SearchPhotoAttribute) : null,
        };
    }

    static SearchParam CreateSearchParam(PhotoAttribute attribute) => attribute.Item.Value != null || attribute.HasTag
        ? new() { ItemId = attribute.Item.Value?.Id ?? "", TagInfo = attribute.Tag.Value }
        : new();

    /// <summary>The choice of photos to delete outlasts a reload of the own album.</summary>
    void Begin(AlbumMainCategory category, string mycode)
    {
        if (category != AlbumMainCategory.Edit || CurrentCategory != AlbumMainCategory.Edit)
        {
            DeleteModeProperty.Value = category == AlbumMainCategory.Edit ? AlbumDeleteMode.Off : AlbumDeleteMode.NotOffered;
            DeletePhotoIds.Value = [];
        }
        if (!category.IsBrowsing()) SearchPhotoAttribute.Clear();
        currentSearch.CopyFrom(SearchPhotoAttribute);

        CurrentCategory = category;
        CurrentMycode = mycode;
        CurrentUserInfo = null;
        currentData = [];
        currentNextOffset = 0;
        currentLastId = "";
    }

    void Merge(IEnumerable<ThumbnailPhotoInfo> photos)
    {
        var lastOpenTime = CurrentCategory == AlbumMainCategory.MyPelorin ? OpenMyPelorinPhotos() : long.MaxValue;
        var cells = currentData.Concat(photos.Where(photo => photo.ThumbUrl != "").Select(photo => new AlbumLayoutItemData(
            photo, CurrentCategory, lastOpenTime, deleteCheck: DeletePhotoIds.Value.Contains(photo.PhotoId), DeleteModeProperty)));
        var most = CurrentCategory == AlbumMainCategory.Random ? LoadLimitCount : int.MaxValue;
        currentData = [.. cells.DistinctBy(cell => cell.PhotoId).Take(most)];
    }

    /// <summary>Notes this look at them, and answers the time of the one before.</summary>
    long OpenMyPelorinPhotos()
    {
        var times = localData.GetFromJson<LatestUpdateTime>(LocalSaveKey.LatestUpdateTime);
        var before = times.OpenMyPelorinPhotoTime;
        times.OpenMyPelorinPhotoTime = TimeUtility.GetCurrentUnixTimestampMillis();
        localData.SetToJson(LocalSaveKey.LatestUpdateTime, times);
        userModel.Notice.RemoveAsync(NoticeType.MyPelorinPhoto).Forget();
        return before;
    }

    /// <summary>Makes a new list: the screen still shows the old one.</summary>
    void Drop(Predicate<AlbumLayoutItemData> goes)
    {
        currentData = currentData.FindAll(cell => !goes(cell));
        dropped.Raise(Unit.Default);
    }
}
