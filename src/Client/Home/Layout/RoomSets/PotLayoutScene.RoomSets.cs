/*
 * Loads, applies, deletes and saves room sets for the layout scene: the model holds the book, and
 * the methods here add the questions, popups and toasts around it. Waits on the model, the upload
 * and the thumbnail are tied to Left, so they end when the scene is left. Whatever changes the
 * book or its delete mode ends in ShowRoomSets, which redraws the list if the book is the open
 * category.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

// Room sets: whole layouts that the player keeps on the server, in five groups.
public sealed partial class PotLayoutScene
{
    const string BookFullCode = "PotCodeBookOverMax";
    const int ThumbnailQuality = 100;

    async Task LoadRoomSetsAsync()
    {
        await model.LoadCoordListAsync().WaitAsync(Left);
        ShowRoomSets();
    }

    /// <summary>For a book that was refused when the editor opened. If it still is, its tab closes.</summary>
    async Task RetryRoomSetsAsync()
    {
        await LoadRoomSetsAsync();
        if (!model.IsBookLoaded) selector.ForceSelectCategory(LayoutCategory.ALL);
    }

    void ShowRoomSets()
    {
        if (Category == LayoutCategory.COORDBOOK) selector.ForceUpdateList();
    }

    void ToggleDeleteMode()
    {
        model.ToggleCoordDeleteMode();
        ShowRoomSets();
    }

    async Task ApplyCoordinateAsync(string id)
    {
        if (model.FindCoordinate(id) is not { } set) return;

        // Items in the cloak can't be placed, so they are taken out before the layout changes. If
        // the player declines, both cloak and room stay as they are.
        if (model.IsInCloak(set))
        {
            const string question = "クロークに入っているアイテムがあるため\n配置できません。\nクロークから取り出して配置しますか？";
            if (!await ConfirmLossAsync(question, "はい", "いいえ", LayerType.Middle)) return;

            await model.RemoveCloakItemInCoord(set).WaitAsync(Left);
        }
        await UpdateTaskAsync(() => ChangeLayoutAsync(set.Coordinate));
    }

    async Task DeleteCoordinateAsync(string id)
    {
        if (model.FindCoordinate(id) is not { } set) return;

        var popup = await OpenAsync<CoordDeletePopup>(LayerType.Middle, SubLayerType.PotCoordDeleteConfirm);
        await popup.AnswerAsync<Unit>(answer => popup.Setup(set.ThumbUrl, setNativeSize: false, () => answer(Unit.Default)));
        // When the deletion doesn't succeed, the list stays and no toast shows.
        if (!await model.DeleteCoordinateAsync(id).WaitAsync(Left)) return;

        Toast("削除しました。", ToastType.Check);
        ShowRoomSets();
    }

    async Task SaveCoordinateAsync()
    {
        // Waits for running work before it checks the book and reads the layout, so that neither
        // is taken halfway through a change.
        await WhenIdleAsync();

        // True here means that the book is full, so the player is told before a thumbnail is
        // rendered and uploaded for nothing.
        if (model.IsSaveCoord())
        {
            await OpenBookFullAsync();
            return;
        }

        using var indicator = await LayerHandler.HoldLoadingAsync();
        // Read once and used for both the thumbnail and the saved set, so that the picture matches
        // what gets applied later.
        var layout = CurrentLayout;
        var address = await AwsUploader.UploadJpegAsync(await RenderThumbnailAsync(layout), UploadKind.PotCoordinate).WaitAsync(Left);
        if (address is null)
        {
            // Ends the loading display before the notice opens, or it would stay up until the
            // player has answered. The using disposes it again on the way out.
            indicator.Dispose();
            await NotifyAsync("エラー", DiskSpace.Explain("通信エラーが発生しました。"), face: PopupFace.Worried);
        }
        else if (await model.SaveCoordinateAsync(layout, address, error => ReportSaveErrorAsync(error).Forget(Left)).WaitAsync(Left))
        {
            Toast("コーデを保存しました。", ToastType.Check);
            Service.QuestNotice.CheckProgress();
            ShowRoomSets();
        }
    }

    async Task<byte[]> RenderThumbnailAsync(IReadOnlyList<PotEquipItem> layout)
    {
        using var creator = new PotOverviewTextureCreator(layout, AssetLoader);
        var picture = await creator.ShotAsync().WaitAsync(Left);
        var jpeg = picture.ToJpeg(ThumbnailQuality);
        // The picture isn't freed with the creator, so it is destroyed by hand once its JPEG bytes
        // are taken.
        picture.Destroy();
        return jpeg;
    }

    async Task ReportSaveErrorAsync(GrpcClientException error)
    {
        // The server can find the book full even though the check before the upload passed. That
        // case gets the same popup as the early check, and other errors show their message.
        if (error.StatusMessage == BookFullCode) await OpenBookFullAsync();
        else await NotifyAsync("通信エラー", error.Message, layer: LayerType.Middle, face: PopupFace.Worried);
    }

    Task OpenBookFullAsync() => OpenAsync<MultiButtonPopupLayer>(LayerType.Middle, SubLayerType.DressupCoordLimitError);
}
