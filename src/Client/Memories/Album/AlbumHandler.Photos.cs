/*
 * Runs the screen of a single photo and the deletion of one or many. OpenPhoto either ticks a
 * photo for deletion or has OpenPhotoAsync load it, open its layer and connect the layer's events
 * to the model, the reactions and the guide. OpenMenuAsync sends the chosen entry to a method that
 * asks the player, calls the model and shows a toast only if the model answers true. Both ways of
 * deleting meet in RunDeletePhotoAsync, and the list redraws through the model's Dropped signal.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using static Varnel.Ostrel.ImagePopupSpriteHolder;
using static Varnel.Ostrel.PopupLayer;

// One photo's screen, its menu, and deleting.
partial class AlbumHandler
{
    static readonly Question
        lockQuestion = new("このフォトをロックします", "ロックすると自動削除されません", "ロックする", ImageType.PhotoLock, SelectButtonType.RedGreen),
        unlockQuestion = new("フォトのロックを解除", "ロック解除すると自動削除の対象となります", "解除する", ImageType.PhotoLock),
        reportQuestion = new("通報します", "「利用規約」に反していると思われる投稿のみ\n通報してください", "通報する", ImageType.NoteReport),
        deleteQuestion = new("フォトを削除します", "削除されたフォトは復旧できません", "削除する", ImageType.TrashBox);

    /// <summary>
    /// Taps in the album list come here, and the reaction service gets it as a callback too. While
    /// photos are being chosen for deletion, a tap ticks or unticks instead of opening.
    /// </summary>
    void OpenPhoto(string photoId)
    {
        if (model.DeleteModeProperty.Value == AlbumDeleteMode.Choosing) model.ToggleDeleteCheck(photoId);
        else OpenPhotoAsync(photoId).Forget(Gone);
    }

    async Task OpenPhotoAsync(string photoId)
    {
        if (await model.LoadPhotoAsync(photoId) is not { } photo)
        {
            // It may be gone for good, and a guide that offers it lets the player open nothing else.
            guide.Free(albumListLayer);
            return;
        }

        // The former photo closes only now that the next one is loaded, so an ordinary failure
        // leaves it open. It has to happen before the field is overwritten, or the old layer could
        // no longer be reached.
        albumPhotoLayer.Live()?.Close(force: true);
        var layer = albumPhotoLayer = await OpenAsync<AlbumPhotoLayer>();
        layer.Setup(photo, OnSelectItem, openProfile.Raise);
        layer.OnCloseAction(() => guide.ExplainSearchAsync().Forget(Gone));
        layer.SelectReactionObservable.SubscribeFlow(type => OnSelectReactionAsync(photo.PhotoId, type)).AddTo(layer);
        OutsideGuide(layer.ReactionListObservable, () => reactionService.OpenReactionList(photo.PhotoId, photo.Reactions));
        OutsideGuide(layer.SelectTagObservable, () => SelectPhotoTagAsync(photo).Forget(Gone));
        layer.OtherMenuObservable.Where(_ => !guide.IsLeading).SubscribeFlow(() => OpenMenuAsync(photo)).AddTo(layer);
        // Comes last, so that the guide finds a layer that is filled and already listens.
        await guide.GoOnAsync(albumListLayer, layer, photo.IsMyPost);

        // The guide is asked at each tap and not when subscribing, so these taps work again as
        // soon as it stops leading.
        void OutsideGuide(Observable<Unit> taps, Action act) => taps.Where(_ => !guide.IsLeading).Subscribe(_ => act()).AddTo(layer);
    }

    async Task OnSelectReactionAsync(string photoId, ReactionType type)
    {
        await model.ReactAsync(photoId, type);
        if (type == ReactionType.NoneReaction) reactionService.ReloadHistory();
    }

    /// <summary>Hair is shown as the set that it comes in.</summary>
    void OnSelectItem(string itemId)
    {
        // An unknown id has no type and counts as no hair. Hair without a set falls back to its
        // own id below, so something is opened in each case.
        var isHair = Master.Item.GetOrDefault(itemId)?.Type is ItemType.FrontHair or ItemType.BackHair;
        Service.ItemDetail.Open((isHair ? Master.Item.SetItemGetOrDefault(itemId)?.Id : null) ?? itemId, allowGotoShop: true);
    }

    /// <summary>The list may lie below the history of reactions, or have been closed there.</summary>
    async Task SelectPhotoTagAsync(AlbumPhotoItemData photo)
    {
        // In another player's album a tap on the tag does nothing.
        if (model.CurrentCategory == AlbumMainCategory.Other) return;

        albumPhotoLayer.Live()?.Close();
        // Has to precede the load, which builds its request from this filter. If the load fails,
        // the model puts back the filter of the list that is still shown.
        model.SearchPhotoAttribute.CopyFrom(new(tag: photo.Tag.Value));
        // A list that is already closing counts as gone; Open then loads the photos first and
        // opens a new screen.
        if (albumListLayer.Live() is { IsClosing: false }) (await OpenAsync<AlbumListLayer>()).ForceSelectCategory(AlbumMainCategory.Trend);
        else Open(AlbumMainCategory.Trend);
    }

    async Task OpenMenuAsync(AlbumPhotoItemData photo)
    {
        var menu = await OpenAsync<AlbumDropDownLayer>();
        // The photo's current lock state goes to the menu. Whatever entry the arms don't name
        // saves the photo to the device.
        await (await menu.ChooseAsync(photo.IsMyPost, photo.Locked.Value) switch
        {
            AlbumDropDownLayer.Entry.EditComment => EditCommentAsync(photo),
            AlbumDropDownLayer.Entry.Lock => LockPhotoAsync(photo, locked: true),
            AlbumDropDownLayer.Entry.Unlock => LockPhotoAsync(photo, locked: false),
            AlbumDropDownLayer.Entry.Report => ReportPhotoAsync(photo),
            AlbumDropDownLayer.Entry.Delete => DeletePhotoAsync(photo),
            _ => SavePhotoToLocalAsync(photo),
        });
    }

    async Task SavePhotoToLocalAsync(AlbumPhotoItemData photo) =>
        Service.SaveToLocal.SavePhoto(await rawImageLoader.LoadAsync(photo.PhotoUrl).FirstAsync(Gone));

    async Task EditCommentAsync(AlbumPhotoItemData photo)
    {
        // The editor gets an attribute of its own. The shown photo changes only when the model
        // writes back what the server has accepted.
        var attribute = new PhotoAttribute(photo.Comment.Value, photo.Tag.Value);
        if (await attributeService.OpenCommentEditorAsync(attribute, edited => model.EditCommentAsync(photo.PhotoId, edited)))
            Toast("コメントを保存しました");
    }

    async Task LockPhotoAsync(AlbumPhotoItemData photo, bool locked)
    {
        // The order of the && matters: the server is asked only after the player has said yes.
        if (await OpenImagePopupAsync(locked ? lockQuestion : unlockQuestion) && await model.LockPhotoAsync(photo.PhotoId, locked))
            Toast(locked ? "フォトをロックしました" : "フォトのロックを解除しました");
    }

    async Task ReportPhotoAsync(AlbumPhotoItemData photo)
    {
        if (await OpenImagePopupAsync(reportQuestion) && await model.ReportPhotoAsync(photo.PhotoId)) Toast("フォトを通報しました");
    }

    async Task DeletePhotoAsync(AlbumPhotoItemData photo)
    {
        // A locked photo gets only a notice, and no request is sent.
        if (photo.Locked.Value)
        {
            var popup = await OpenAsync<ImagePopupLayer>();
            popup.SetupNotifyOnly("フォトがロックされています", "削除するにはロックを解除してください", () => { });
            popup.SetImage(ImageType.PhotoLock);
        }
        else if (await OpenImagePopupAsync(deleteQuestion))
        {
            // The screen closes before the request goes out, whatever its result will be.
            albumPhotoLayer.Live()?.Close();
            await RunDeletePhotoAsync([photo.PhotoId]);
        }
    }

    void ChangeDeleteMode(bool active)
    {
        model.DeleteModeProperty.Value = active ? AlbumDeleteMode.Choosing : AlbumDeleteMode.Off;
        // Leaving the mode drops the choice, so the next round starts with nothing ticked.
        if (!active) model.ClearDeleteChecks();
    }

    async Task RunMultiDeletePhotoAsync()
    {
        // The model replaces this list at each tick and doesn't change it in place, so the number
        // confirmed and the ids deleted stay the same: three chosen photos are asked about as 3
        // and sent as those 3.
        if (model.DeletePhotoIds.Value is not { Count: > 0 } chosen) return;

        var popup = await OpenAsync<AlbumPhotoDeleteConfirm>();
        if (await popup.ConfirmAsync(chosen.Count)) await RunDeletePhotoAsync(chosen);
    }

    async Task RunDeletePhotoAsync(IReadOnlyList<string> deleteIds)
    {
        // After a refusal the ticks stay, and the player can try again with the same choice.
        if (!await model.DeletePhotoAsync(deleteIds)) return;

        Toast("フォトを削除しました");
        model.ClearDeleteChecks();
    }

    async Task<bool> OpenImagePopupAsync(Question question)
    {
        var popup = await OpenAsync<ImagePopupLayer>();
        // Not awaited yet: the picture and the colours have to be set while the popup waits. With
        // an await here they would come only after the answer.
        var answer = popup.ConfirmAsync(question.Title, question.Body, question.Yes, no: "キャンセル");
        popup.SetImage(question.Picture);
        popup.SetSelectButtonColor(question.Colors);
        return await answer;
    }

    void Toast(string message) => Service.Header.AddToast(ToastType.Check, message);

    /// <summary>
    /// The texts and looks of one yes-or-no popup. Colors need be given only where they differ from
    /// the default.
    /// </summary>
    sealed record Question(string Title, string Body, string Yes, ImageType Picture, SelectButtonType Colors = SelectButtonType.GreenWhite);
}
