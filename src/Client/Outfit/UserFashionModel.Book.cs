/*
 * Keeps the player's book of saved outfits in step with the server. Saves and group edits go
 * through ChangeAsync, which reloads the book after a success, while a deletion takes the new list
 * from its own reply. TakeList is where the book becomes current; a failed reload,
 * MarkBookOutdated and ResetBook end that. SaveOnceAsync depends on this mark to decide whether a
 * save can be sent straight away or must first be compared with a fresh list.
 */
namespace Varnel.Ostrel.Outfit;

using Grpc.Core;
using Varnel.Ostrel.Proto;

partial class UserFashionModel
{
    readonly Property<int> saveCountProperty = new(0);

    public IReadOnlyList<CoordinateInfo> CoordSaveList { get; private set; } = [];
    public IReadOnlyList<CoordinationGroupInfo> CoordGroupList { get; private set; } = [];
    public bool IsBookCurrent { get; private set; }
    public int CoordSaveLimit { get; private set; }
    public ReadOnlyReactiveProperty<int> CoordSaveCount => saveCountProperty;

    public async Task LoadCoordListAsync(bool isReload)
    {
        var reply = await network.TryCallAsync(
            to => isReload ? Book(to).RefreshCoordinationListAsync(new Empty()) : Book(to).GetCoordinationListAsync(new Empty()),
            repeatable: true);
        if (reply == null)
        {
            // Only the mark drops here, and the old lists stay readable. A plain load that fails
            // changes nothing at all.
            if (isReload) IsBookCurrent = false;
            return;
        }

        TakeList(reply);
        CoordGroupList = reply.GroupList;
    }

    public void MarkBookOutdated() => IsBookCurrent = false;

    public Task<CoordinateSlotReply?> SaveCoordinateAsync(Coordinate coordinate, string saveUrl, bool fully)
    {
        var request = new SaveCoordinationParam { Coordinate = coordinate, CoordThumbUrl = saveUrl, IsFully = fully };
        return SaveOnceAsync([request], to => Book(to).SaveCoordinationAsync(request));
    }

    public Task<CoordinateSlotReply?> SaveBivarCoordinateAsync(
        IReadOnlyList<(Coordinate Coordinate, string ThumbnailUrl)> coordinates, bool fully)
    {
        var request = new SaveCoordinationListParam
        {
            CoordinationList =
            {
                coordinates.Select(saved =>
                    new SaveCoordinationParam { Coordinate = saved.Coordinate, CoordThumbUrl = saved.ThumbnailUrl, IsFully = fully }),
            },
        };
        return SaveOnceAsync(request.CoordinationList, to => Book(to).SaveCoordinationListAsync(request));
    }

    public async Task<bool> DeleteCoordinateAsync(string coordId)
    {
        var reply = await network.TryCallAsync(to => Book(to).DeleteCoordinationAsync(new CoordinateInfoRequest { CoordId = coordId }));
        if (reply == null) return false;

        TakeList(reply);
        return true;
    }

    public async Task<bool> SaveCoordinateGroupAsync(int index, IReadOnlyList<string> coordIds)
    {
        // The request carries name and ids together, so the name comes from the loaded group. An
        // index that isn't in the loaded book ends in false without a call.
        if (CoordGroupList.FirstOrDefault(group => group.Index == index) is not { } held) return false;

        var request = new CoordinationGroupInfo { Index = index, Name = held.Name, CoordIdList = { coordIds } };
        return await ChangeAsync(to => Book(to).SaveCoordinationGroupAsync(request)) != null;
    }

    public async Task<bool> SaveCoordinateGroupNameAsync(int index, string groupName)
    {
        var request = new CoordinationGroupInfo { Index = index, Name = groupName };
        return await ChangeAsync(to => Book(to).SaveCoordinationGroupNameAsync(request)) != null;
    }

    void ResetBook()
    {
        CoordSaveList = [];
        CoordGroupList = [];
        CoordSaveLimit = 0;
        IsBookCurrent = false;
        saveCountProperty.Value = 0;
    }

    /// <summary>
    /// The count goes out last, so a subscriber who reads the list or the limit on its signal finds
    /// the new values.
    /// </summary>
    void TakeList(CoordinateListReply reply)
    {
        IsBookCurrent = true;
        CoordSaveLimit = reply.MaxCoordSlotCount;
        CoordSaveList = reply.CoordInfos;
        saveCountProperty.OnNext(reply.CoordInfos.Count);  // the limit beside it may have changed alone
    }

    /// <summary>
    /// While the book is current the save goes out unchecked, so the same outfit can be saved twice
    /// on purpose.
    /// </summary>
    async Task<CoordinateSlotReply?> SaveOnceAsync(
        IReadOnlyList<SaveCoordinationParam> outfits, Func<CallInvoker, AsyncUnaryCall<CoordinateSlotReply>> save)
    {
        if (!IsBookCurrent)
        {
            await LoadCoordListAsync(isReload: true);
            if (!IsBookCurrent) return null;

            // An earlier try has succeeded, and only its reply was lost.
            var newest = CoordSaveList.Take(outfits.Count).Select(saved => (saved.Coordinate, saved.IsFully));
            // For two outfits A and B, the first two entries must equal A, then B, with the same
            // IsFully; picture addresses don't count. This relies on the list starting with the
            // newest save. A shorter list never matches, and the save is then sent.
            if (newest.SequenceEqual(outfits.Select(outfit => (outfit.Coordinate, outfit.IsFully))))
                return new() { MaxCoordSlotCount = CoordSaveLimit, CurrCoordSlotCount = CoordSaveList.Count };
        }
        return await ChangeAsync(save);
    }

    /// <summary>Makes a change and then loads the book anew.</summary>
    async Task<TRes?> ChangeAsync<TRes>(Func<CallInvoker, AsyncUnaryCall<TRes>> change) where TRes : class
    {
        var reply = await network.TryCallAsync(change);
        // If this reload fails, the change still counts as done and its reply is returned, but the
        // book is no longer current.
        if (reply != null) await LoadCoordListAsync(isReload: true);
        return reply;
    }

    static Coordination.CoordinationClient Book(CallInvoker invoker) => new(invoker);
}
