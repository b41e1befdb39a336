/*
 * Each action starts from a button of the viewer and works on the story that was shown at that
 * moment. An upload passes the expiry check, then the album's capacity, then the comment editor,
 * which calls back to store the photo. Removing and saving to the device run while the show is
 * held. The album counts are shared with the opening of the viewer, and are asked for again
 * whenever they are in doubt.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;

// What the player does with a story: into the album, onto the device, or away with it.
partial class MemoriesStoryHandler
{
    const double UploadTimeout = 30;
    const string SaveFailed = "フォトの保存に失敗しました";

    async Task OnUploadAsync(MemoriesPhotoStories viewer, StoryInfo info)
    {
        if (TimeUtility.GetCurrentUnixTimestampMillis() >= info.ExpireDate)
        {
            await NotifyAsync(title: "", "アルバムの保存に失敗しました\nフォトの期限が切れています", face: PopupFace.Worried);
            Refresh();
        }
        else if (await PassCapacityAsync()) await UploadPhotoAsync(viewer, info);
    }

    /// <summary>With a full album the player may go on all the same, or go and make room.</summary>
    async Task<bool> PassCapacityAsync()
    {
        // Without a count from the server the upload ends here, before any popup or editor.
        if (!isCountKnown && !await LoadSummaryAsync()) return false;

        var capacity = UserModel.Account.MaxCount.AlbumPhoto.CurrentValue;
        if (photoCount < capacity) return true;

        // With room for 100 photos and 100 in the album, 100 locked ones lead to the lock popup,
        // and 40 locked ones to the ordinary one.
        var choice = await ChooseAsync(
            photoLockCount >= capacity ? SubLayerType.MemoriesPhotoSaveLockLimitError : SubLayerType.MemoriesPhotoSaveLimitError);
        if (choice == "manage_albam")
        {
            // Waits until the player has left the album, then counts anew. The answer is still
            // false, so the upload has to be tapped again.
            await Callbacks.WaitAsync(openAlbum.Raise, Gone);
            await LoadSummaryAsync();
        }
        return choice == "upload_photo";
    }

    async Task<bool> LoadSummaryAsync()
    {
        // A failed call also marks older counts as unknown, so the next upload asks again.
        if (await Network.TryCallAsync(to => new Photo.PhotoClient(to).GetSummaryAsync(new Empty())) is not { } summary)
            return isCountKnown = false;

        photoCount = summary.PhotoCount;
        photoLockCount = summary.LockCount;
        return isCountKnown = true;
    }

    async Task UploadPhotoAsync(MemoriesPhotoStories viewer, StoryInfo info)
    {
        var attribute = new PhotoAttribute(info.Comment);
        if (!await attributeService.OpenCommentEditorAsync(attribute, SaveAsync)) return;

        // Keeps the count in step without another call, so the next capacity check includes this
        // photo.
        photoCount++;
        Service.Header.AddToast(ToastType.PhotoAlbam, "アルバムに保存しました");
        Service.QuestNotice.CheckProgress();

        async Task<bool> SaveAsync(PhotoAttribute edited)
        {
            // CreatePhoto gives the texture that is already held for the story, if there is one,
            // so it is not to be destroyed here.
            var trouble = await CreatePhoto(info) is { } photo
                ? await SaveStoryAsync(info.MemoriesStoryId, edited, photo.ToJpegAsync(EncodeQuality))
                : SaveFailed;
            if (trouble != null)
            {
                // Set for every kind of trouble, even when nothing was sent; that costs only one
                // more summary call.
                isCountKnown = false;
                await NotifyAsync(title: "", trouble, layer: LayerType.Middle, face: PopupFace.Worried);
                return false;
            }

            // This is the same object as in the list of stories, so the page shows the new state
            // even if the player turns away and comes back.
            info.IsUploaded = true;
            info.Comment = edited.Comment;
            viewer.Live()?.UpdateInfo(info);
            return true;
        }
    }

    /// <summary>Answers what to tell the player, or null if all went well.</summary>
    async Task<string?> SaveStoryAsync(string id, PhotoAttribute attribute, Task<byte[]> encoding)
    {
        using var indicator = await LayerHandler.HoldLoadingAsync();
        var upload = fileUploader.UploadJpegAsync(await encoding, UploadKind.MemoriesPhoto);
        // Taken after the encoding, so only the upload counts: begun at second 100, it is given up
        // at 130. The upload itself isn't cancelled, only no longer waited for.
        var deadline = Time.Now + UploadTimeout;
        await Wait.Until(() => upload.IsCompleted || Time.Now >= deadline, Gone);
        // The await is reached only after success, so it neither blocks nor throws here. A null
        // path counts as a failure too.
        if (!upload.IsCompletedSuccessfully || await upload is not { } path)
            return DiskSpace.Explain("フォトのアップロードに失敗しました");

        var request =
            new StorySaveParam { MemoriesStoryId = id, ImageUrl = path, Comment = attribute.Comment, TagInfo = attribute.Tag.Value };
        return await Network.TryCallAsync(to => new Photo.PhotoClient(to).SaveAsync(request)) == null ? SaveFailed : null;
    }

    async Task OnRemoveAsync(StoryInfo info)
    {
        var request = new StoryRemoveParam { MemoriesStoryId = info.MemoriesStoryId };
        // The request is sent only after the player confirms, and without a reply the story stays
        // in the list.
        var isRemoved = await ChooseAsync(SubLayerType.MemoriesPhotoRemoveConfirm) == "confirm"
            && await Network.TryCallAsync(to => new Photo.PhotoClient(to).RemoveAsync(request)) != null;
        if (!isRemoved) return;

        Service.Header.AddToast(ToastType.Check, "フォトを削除しました");
        // Must come before Refresh, which passes on the new count. The viewer keeps its index, so
        // removing the second of three stories shows the former third.
        stories.Remove(info);
        Refresh();
    }

    async Task SavePhotoToLocalAsync(StoryInfo info)
    {
        // The wait lasts until the save dialog reports that it has closed, which keeps the show
        // held until then.
        if (await CreatePhoto(info) is { } photo)
            await Callbacks.WaitAsync(done => Service.SaveToLocal.SavePhoto(photo, closed: _ => done()), Gone);
    }

    /// <summary>The name of the button that the player presses in a popup.</summary>
    async Task<string> ChooseAsync(SubLayerType key)
    {
        var popup = await OpenAsync<MultiButtonPopupLayer>(LayerType.Middle, key);
        return await popup.AnswerAsync<string>(
            answer => popup.Setup(ignoreBack: true, ignoreCurtainBack: true, selectToClose: true, answer));
    }
}
