/*
 * Saves outfits to the book, puts its entries on or deletes them, and resets or undoes what an
 * avatar wears. A save goes from the player's choice through pictures and uploads to one reply,
 * which SaveCoordinatesAsync turns into a message. Outfits from the book or the history pass
 * through DropOutOfStock before they are put on. A reset or a book entry pushes the present outfit
 * to the history first; undo takes one from there and pushes nothing.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

// Whole outfits: those of the book, the one before the last change, and none at all.
public sealed partial class DressupScene
{
    const int BookPictureSize = 256;

    /// <summary>The count of slots in the server's answer when the book has no room.</summary>
    const int NoRoom = -1;

    async Task SaveCoordinateRequestAsync()
    {
        if (SelectedAvorin is not { } selected) return;
        // Asked before the popup, so that the player makes no choices for a save that the limit
        // forbids.
        if (model.IsSaveCoord())
        {
            await OpenAsync<MultiButtonPopupLayer>(LayerType.Middle, SubLayerType.DressupCoordLimitError);
            return;
        }

        var (both, fully) = await (await OpenAsync<DressupCoordSaveConfirm>()).AskAsync();
        await UpdateTaskAsync(() => SaveCoordinatesAsync(both ? [avorins[1], avorins[2]] : [selected], fully));
    }

    /// <param name="fully">Face, height and perfume belong to the entry. Without them its picture shows a dummy.</param>
    async Task SaveCoordinatesAsync(DressupAvorin[] avatars, bool fully)
    {
        var (reply, failure) = await WhileConnectingAsync(() => SendCoordinatesAsync(avatars, fully));
        if (failure != null) await NotifyAsync("エラー", failure, face: PopupFace.Worried);
        if (reply == null) return;

        coordHandler.Refresh();
        // The server can still refuse after the check above. The popup depends on whether one
        // outfit or a pair was sent.
        if (reply.CurrCoordSlotCount == NoRoom)
        {
            var popup = avatars.Length == 1 ? SubLayerType.DressupCoordLimitError : SubLayerType.DressupCoordSaveLimitErrorForBivar;
            await OpenAsync<MultiButtonPopupLayer>(LayerType.Middle, popup);
            return;
        }

        Toast("コーデを保存しました。", ToastType.Check);
        Service.QuestNotice.CheckProgress();
    }

    /// <summary>Gives neither a reply nor a failure where the network has told the player already.</summary>
    async Task<(CoordinateSlotReply? Reply, string? Failure)> SendCoordinatesAsync(DressupAvorin[] avatars, bool fully)
    {
        List<(Coordinate Outfit, string Path)> entries = [];
        // Each picture must be uploaded before anything is saved. If the second of a pair fails,
        // the method returns early and the first isn't saved alone.
        foreach (var outfit in avatars.Select(avatar => avatar.Coordinate))
        {
            var picture = await TakePictureAsync(new(outfit, BookPictureSize, BookPictureSize, isTorso: !fully, near: false));
            if (picture == null) return (null, SaveFailed);

            var path = await AwsUploader.UploadPngAsync(picture, UploadKind.Coordinate).WaitAsync(Left);
            if (path == null) return (null, DiskSpace.Explain("通信エラーが発生しました。"));

            entries.Add((outfit, path));
        }

        // A single outfit and a pair use different requests; a pair goes out in one, not as two
        // single saves.
        var saving = entries is [var one]
            ? model.SaveCoordinateAsync(one.Outfit, one.Path, fully)
            : model.SaveBivarCoordinateAsync(entries, fully);
        return (await saving, null);
    }

    async Task SelectCoordAsync(string id)
    {
        if (updateTaskRunning || model.FindCoordinate(id) is not { } entry) return;
        if (model.CoordDeleteMode)
        {
            var popup = await OpenAsync<CoordDeletePopup>();
            // The popup gets the deletion as a callback, and this method ends without waiting for
            // the player's decision.
            popup.Setup(entry.ThumbUrl, setNativeSize: true, () => DeleteCoordAsync(id).Forget(Left));
            return;
        }

        if (model.IsInCloak(entry))
        {
            const string question = "クロークに入っているアイテムがあるため\n着用できません。\nクロークから取り出して着用しますか？";
            // A refusal leaves both the cloak and the avatar as they are. After a yes, the items
            // come out before UpdateCoordAsync checks what is available.
            if (!await ConfirmLossAsync(question, "はい", "いいえ", LayerType.Middle)) return;

            await model.RemoveCloakItemInCoord(entry).WaitAsync(Left);
        }
        await ChangeOutfitAsync(SelectedAvorin, avatar => UpdateCoordAsync(avatar, entry));
    }

    async Task DeleteCoordAsync(string id)
    {
        if (!await model.DeleteCoordinateAsync(id).WaitAsync(Left)) return;

        coordHandler.Refresh();
        Toast("削除しました。", ToastType.Check);
    }

    async Task UpdateCoordAsync(DressupAvorin avatar, CoordinateInfo entry)
    {
        // DropOutOfStock removes items from the outfit it is given, so it works on a copy and the
        // entry in the book stays complete.
        var outfit = entry.Coordinate.Clone();
        var isLacking = DropOutOfStock(avatar, outfit, entry.IsFully);
        // Loading comes after the drop, so only items that will be worn are fetched, and before
        // PushHistory, so a failed load adds no undo step.
        if (!await LoadItemsAsync(entry.IsFully ? outfit.Wearing.ToIds() : outfit.Wearing.ToFashionIds())) return;

        avatar.PushHistory();
        await (entry.IsFully ? WearFullyAsync(avatar, outfit) : avatar.UpdateFashionCoordinate(outfit.Wearing));
        if (isLacking) Toast(PartlyOutOfStock);
    }

    Task ResetCoordinateAsync(DressupAvorin avatar)
    {
        CloseFavoriteToggle();
        avatar.PushHistory();
        return avatar.UpdateFashionCoordinate(
            new() { FrontHair = new(), BackHair = new(), Tops = new(), Bottoms = new(), Onepiece = new(), Shoes = new() });
    }

    async Task UndoCoordinateAsync(DressupAvorin avatar)
    {
        CloseFavoriteToggle();
        if (avatar.PopHistory() is not { } outfit) return;

        // The other avatar may have taken a copy since this outfit was worn, so even an outfit
        // from the history is checked.
        var isLacking = DropOutOfStock(avatar, outfit, fully: true);
        await WearFullyAsync(avatar, outfit);
        if (isLacking) Toast(PartlyOutOfStock);
    }

    Task WearFullyAsync(DressupAvorin avatar, Coordinate outfit) => avatar.UpdateFullCoordinate(
        outfit, Master.Personality.CreateConfig(outfit.PerfumeId), Master.Item.GetOrDefault, shouldUpdateFashion: true);

    /// <summary>Takes out of an outfit what the avatar doesn't wear now and can't get. True if there was any.</summary>
    bool DropOutOfStock(DressupAvorin avatar, Coordinate outfit, bool fully)
    {
        var ids = fully ? outfit.Wearing.ToIds() : outfit.Wearing.ToFashionIds();
        // What the avatar wears now may stay without a free copy, as it holds one itself: with one
        // copy owned and worn by it, Free is 0 and the item still passes.
        var lacking = ids.FindAll(id => !avatar.Wearing.IsEquipped(id) && !IsAvailable(id));
        foreach (var id in lacking) outfit.Wearing.TakeFashionOff(id);

        var lacksPerfume = fully && outfit.PerfumeId != avatar.Coordinate.PerfumeId && !IsAvailable(outfit.PerfumeId);
        // A perfume can be exchanged but not taken off, so the present one steps in for one that
        // is lacking.
        if (lacksPerfume) outfit.PerfumeId = avatar.Coordinate.PerfumeId;
        return lacksPerfume || lacking.Count > 0;
    }
}
