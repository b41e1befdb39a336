/*
 * Carries out what the player does to a photo: each method calls the server first and changes the
 * local state only after it has accepted. The result goes to up to two places, the photo's cell in
 * the current list and the open detail, and either may be missing. Calls about one photo pass
 * through TryCallOnPhotoAsync, which turns a failure into null and, if the photo is gone, drops it
 * and raises PhotoLost. The ticks for deletion are purely local and are kept both in
 * DeletePhotoIds and on the cells.
 */
namespace Varnel.Ostrel.Memories;

using Grpc.Core;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Memories;

// One photo, and what is done to it. Each operation answers whether the server has accepted it.
partial class AlbumModel
{
    /// <summary>
    /// Compared with the status message of a failed call; only an exact match counts as a lost
    /// photo.
    /// </summary>
    const string PhotoNotFoundCode = "AlbumPhotoNotFound";

    readonly Signal<Unit> photoLost = new();

    /// <summary>The server no longer finds a photo, such as one that its owner has deleted.</summary>
    public Observable<Unit> PhotoLost => photoLost;

    public async Task<AlbumPhotoItemData?> LoadPhotoAsync(string photoId)
    {
        // On failure CurrentPhotoData keeps the photo that was loaded before.
        if (await TryCallOnPhotoAsync(photoId, to => new Album.AlbumClient(to).GetPhotoAsync(Param(photoId))) is not { } info) return null;

        CurrentPhotoData = new(OwnMycode, info, [.. info.CoordinateList.Select(SortDisplayItem)]);
        // The list may be older than the detail, so its count is brought up to the one just
        // loaded.
        Cell(photoId)?.ReactionCount.Value = CurrentPhotoData.Reactions.GetTotalCount();
        return CurrentPhotoData;
    }

    public async Task<bool> EditCommentAsync(string photoId, PhotoAttribute attribute)
    {
        var request =
            new EditCommentParam { PhotoParam = Param(photoId), NewComment = attribute.Comment, NewTagInfo = attribute.Tag.Value };
        if (!await IsAcceptedAsync(photoId, to => new Album.AlbumClient(to).EditCommentAsync(request))) return false;

        // Takes the values that were sent. Detail is asked after the wait, so if another photo has
        // been opened meanwhile, that one isn't touched.
        Detail(photoId)?.Comment.Value = request.NewComment;
        Detail(photoId)?.Tag.Value = request.NewTagInfo;
        return true;
    }

    public async Task<bool> LockPhotoAsync(string photoId, bool isLock)
    {
        var isAccepted = isLock
            ? await IsAcceptedAsync(photoId, to => new Album.AlbumClient(to).LockAsync(Param(photoId)))
            : await IsAcceptedAsync(photoId, to => new Album.AlbumClient(to).UnlockAsync(Param(photoId)));
        if (!isAccepted) return false;

        // The cell matters beyond its look: ToggleDeleteCheck reads its lock.
        Cell(photoId)?.Locked.Value = isLock;
        Detail(photoId)?.Locked.Value = isLock;
        return true;
    }

    public async Task<bool> DeletePhotoAsync(IReadOnlyList<string> deleteIds)
    {
        var request = new PhotoListParam { PhotoIdList = { deleteIds } };
        if (await network.TryCallAsync(to => new Album.AlbumClient(to).DeleteAsync(request)) == null) return false;

        // Has to come before Drop, whose signal makes the screen read this number. With 20 photos
        // and 3 ids it shows 17.
        CurrentUserInfo?.PhotoCount -= deleteIds.Count;
        Drop(cell => deleteIds.Contains(cell.PhotoId));
        return true;
    }

    public Task<bool> ReportPhotoAsync(string photoId) =>
        IsAcceptedAsync(photoId, to => new Album.AlbumClient(to).ReportAsync(Param(photoId)));

    /// <summary><see cref="ReactionType.NoneReaction"/> withdraws the player's own.</summary>
    public async Task<bool> ReactAsync(string photoId, ReactionType type)
    {
        var request = new ReactionPhotoParam { PhotoParam = Param(photoId), Reaction = type };
        var isAccepted = type == ReactionType.NoneReaction
            ? await IsAcceptedAsync(photoId, to => new Album.AlbumClient(to).CancelReactPhotoAsync(Param(photoId)))
            : await IsAcceptedAsync(photoId, to => new Album.AlbumClient(to).ReactPhotoAsync(request));
        if (isAccepted) UpdateReaction(photoId, type);
        return isAccepted;
    }

    /// <summary>Chooses a photo for deletion, or lets it go again. A locked one can't be chosen.</summary>
    public void ToggleDeleteCheck(string photoId)
    {
        // A photo that isn't in the current list is ignored as well.
        if (Cell(photoId) is not { Locked.Value: false } cell) return;

        cell.DeleteCheck.Value = !cell.DeleteCheck.Value;
        // Makes a new list each time, so that the property reports the change and a list already
        // taken for deletion stays as it was. With a and b chosen, a tap on c gives a, b, c, and a
        // tap on b leaves a.
        DeletePhotoIds.Value = cell.DeleteCheck.Value
            ? [.. DeletePhotoIds.Value, photoId]
            : [.. DeletePhotoIds.Value.Where(id => id != photoId)];
    }

    public void ClearDeleteChecks()
    {
        DeletePhotoIds.Value = [];
        foreach (var cell in currentData) cell.DeleteCheck.Value = false;
    }

    /// <summary>
    /// Null for a photo outside the loaded list, such as one opened from the history of reactions.
    /// </summary>
    public AlbumLayoutItemData? Cell(string photoId) => currentData.Find(cell => cell.PhotoId == photoId);

    AlbumPhotoItemData? Detail(string photoId) => CurrentPhotoData?.PhotoId == photoId ? CurrentPhotoData : null;

    void UpdateReaction(string photoId, ReactionType type)
    {
        if (Cell(photoId) is { } cell)
        {
            // Adds the difference between the new reaction and the old, so it has to run before
            // SelfReaction is overwritten. From 5, a first reaction gives 5 + 1 - 0 = 6, a change
            // of type 6 + 1 - 1 = 6, and withdrawing 6 + 0 - 1 = 5.
            cell.ReactionCount.Value += Weight(type) - Weight(cell.SelfReaction.Value);
            cell.SelfReaction.Value = type;
        }
        if (Detail(photoId) is not { } detail) return;

        // The old reaction goes before the new one comes; it too is read before it is overwritten.
        detail.Reactions.RemoveTempraryMyReaction(detail.SelfReaction.Value);
        if (type != ReactionType.NoneReaction) detail.Reactions.AddTempraryMyReaction(type);
        detail.SelfReaction.Value = type;

        static int Weight(ReactionType reaction) => reaction == ReactionType.NoneReaction ? 0 : 1;
    }

    /// <summary>
    /// An outfit without Wearing still yields its perfume.
    /// </summary>
    IReadOnlyList<ClientItemMst> SortDisplayItem(Coordinate outfit) => sortingService.ExecuteForItemIdsWithMyLockStatus(
        [.. outfit.Wearing?.ToIds() ?? [], outfit.PerfumeId], new(ItemSortType.ItemType, defaultCategories: []) { Ascending = true });

    /// <summary>
    /// A reply without content is still an object, so only a failed call gives null and thus false.
    /// </summary>
    async Task<bool> IsAcceptedAsync(string photoId, Func<CallInvoker, AsyncUnaryCall<Empty>> call) =>
        await TryCallOnPhotoAsync(photoId, call) != null;

    async Task<T?> TryCallOnPhotoAsync<T>(string photoId, Func<CallInvoker, AsyncUnaryCall<T>> call) where T : class
    {
        try
        {
            // The player may go quickly from one photo's heart to the next.
            return await network.CallAsync(call, repeatable: true);
        }
        catch (GrpcClientException failure)
        {
            // Other refusals leave the list and the count alone. Exceptions of other types, such
            // as a cancellation, aren't caught and reach the caller.
            if (failure.StatusMessage != PhotoNotFoundCode) return null;

            // Has to look before Drop removes the cell. A photo that isn't in the shown list
            // doesn't lower that list's count.
            if (Cell(photoId) != null) CurrentUserInfo?.PhotoCount -= 1;
            Drop(cell => cell.PhotoId == photoId);
            photoLost.Raise(Unit.Default);
            return null;
        }
    }

    static PhotoParam Param(string photoId) => new() { PhotoId = photoId };
}
