namespace Varnel.Ostrel.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;

public sealed class UserPotModel(INetworkHandler network) : IUserPotModel, IPlayerData
{
    readonly Property<int> saveCountProperty = new(0);
    readonly Signal<CareUpdateStatus> updateCareSubject = new();

    IReadOnlyList<PotEquipItem> layouts = [];
    IReadOnlyList<PotEquipItem>? debugLayouts;
    List<PotCoordinateInfo> saveList = [];

    public IReadOnlyList<PotCoordinateInfo> CoordSaveList => saveList;
    public IReadOnlyList<PotCoordinateGroupInfo> CoordGroupList { get; private set; } = [];
    public bool IsBookCurrent { get; private set; }
    public int CoordSaveLimit { get; private set; }
    public ReadOnlyReactiveProperty<int> CoordSaveCount => saveCountProperty;

    /// <summary>The needs that came with a changed room.</summary>
    public Observable<CareUpdateStatus> UpdateCareObservable => updateCareSubject;

    public IReadOnlyList<PotEquipItem> GetLayouts() => debugLayouts ?? layouts;

    public IReadOnlyList<PotEquipItem> GetOriginLayouts() => layouts;

    public bool IsEquip(string id) => layouts.Any(item => item.ItemId == id);

    public void Reset()
    {
        Update([], debug: false);
        saveList = [];
        CoordGroupList = [];
        CoordSaveLimit = 0;
        IsBookCurrent = false;
        saveCountProperty.Value = 0;
    }

    public void Update(IEnumerable<PotEquipItem> items, bool debug)
    {
        List<PotEquipItem> copy = [.. items];
        debugLayouts = debug ? copy : null;
        if (!debug) layouts = copy;
    }

    /// <summary>Loads the saved room alone.</summary>
    public async Task LoadAsync()
    {
        var reply = await network.CallAsync(to => Room(to).GetPotEquipItemListAsync(new Empty()));
        Update(reply.EquipItems, debug: false);
    }

    public async Task<bool> UpdateLayoutAsyncForTutorial(PotEquipItemInfo layouts)
    {
        var reply = await network.TryCallAsync(to => Room(to).SavePotEquipItemV2Async(layouts));
        if (reply != null) Update(layouts.EquipItems, debug: false);
        return reply != null;
    }

    public Observable<Unit> UpdateLayoutObservable(PotEquipItemInfo layouts, bool debug)
    {
        if (debug)
        {
            Update(layouts.EquipItems, debug: true);
            return Observable.Return(Unit.Default);
        }

        return network.AsyncUnaryCallObservable(
            to => Room(to).SavePotEquipItemV2Async(layouts), true, NetworkErrorNotifyRule.OpenTiming).Select(reply =>
        {
            UserEventTracker.TrackEvent(UserEvent.DonePotLayout);
            Update(layouts.EquipItems, debug: false);
            VeskService.actionPlayed(VeskActionType.PotLayoutDaily);
            if (reply.CareInfo is { } care) updateCareSubject.Raise(new(care));
            return Unit.Default;
        });
    }

    public async Task LoadCoordListAsync(bool isReload)
    {
        var reply = await network.TryCallAsync(
            to => isReload ? Room(to).RefreshCoordinationListV2Async(new Empty()) : Room(to).CoordinationListV2Async(new Empty()),
            repeatable: true);
        if (reply == null)
        {
            if (isReload) IsBookCurrent = false;
            return;
        }

        IsBookCurrent = true;
        CoordSaveLimit = reply.MaxCoordSlotCount;
        saveList = [.. reply.CoordInfos];
        saveCountProperty.OnNext(reply.CurrCoordSlotCount);  // the limit beside it may have changed alone
        CoordGroupList = reply.GroupList;
    }

    public void MarkBookOutdated() => IsBookCurrent = false;

    public async Task<bool> SaveCoordinateAsync(IEnumerable<PotEquipItem> layouts, string saveUrl, Action<GrpcClientException>? onError)
    {
        if (!IsBookCurrent)
        {
            await LoadCoordListAsync(isReload: true);
            if (!IsBookCurrent) return false;

            // An earlier try has succeeded, and only its reply was lost.
            if (saveList.FirstOrDefault()?.Coordinate.SequenceEqual(layouts) == true) return true;
        }

        var request = new SavePotCoordinateParam { ThumbUrl = saveUrl, Coordinate = { layouts } };
        var rule = onError == null ? NetworkErrorNotifyRule.OpenTiming : NetworkErrorNotifyRule.Ignore;
        try
        {
            saveList.Insert(0, await network.CallAsync(to => Room(to).SaveCoordinationAsync(request), notifyRule: rule));
        }
        catch (GrpcClientException error)
        {
            onError?.Invoke(error);
            return false;
        }

        saveCountProperty.Value++;
        await LoadCoordListAsync(isReload: true);
        return true;
    }

    public async Task<bool> DeleteCoordinateAsync(string coordId)
    {
        var reply = await network.TryCallAsync(to => Room(to).DeleteCoordinationAsync(new DeletePotCoordinateParam { CoordId = coordId }));
        if (reply == null) return false;

        if (saveList.RemoveAll(saved => saved.CoordId == coordId) > 0) saveCountProperty.Value--;
        await LoadCoordListAsync(isReload: true);
        return true;
    }

    public async Task<bool> SaveCoordinateGroupAsync(int index, IReadOnlyList<string> coordIds)
    {
        if (CoordGroupList.FirstOrDefault(group => group.Index == index) is not { } held) return false;

        var request = new PotCoordinateGroupInfo { Index = index, Name = held.Name, CoordIdList = { coordIds } };
        return await ChangeGroupAsync(to => Room(to).SaveCoordinationGroupAsync(request));
    }

    public Task<bool> SaveCoordinateGroupNameAsync(int index, string groupName)
    {
        var request = new PotCoordinateGroupInfo { Index = index, Name = groupName };
        return ChangeGroupAsync(to => Room(to).SaveCoordinationGroupNameAsync(request));
    }

    async Task<bool> ChangeGroupAsync(Func<CallInvoker, AsyncUnaryCall<Empty>> change)
    {
        var reply = await network.TryCallAsync(change);
        if (reply != null) await LoadCoordListAsync(isReload: true);
        return reply != null;
    }

    static PotCoordination.PotCoordinationClient Room(CallInvoker invoker) => new(invoker);
}
