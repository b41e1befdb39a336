namespace Varnel.Ostrel.Memories;

/// <summary>How all photos go onto the device.</summary>
static class PhotoGallery
{
    const ImagePopupSpriteHolder.ImageType PopupImage = ImagePopupSpriteHolder.ImageType.PhotoDownload;
    public const string SavedMessage = "フォトを端末に保存しました", FailedMessage = "フォトの端末保存に失敗しました";

    /// <param name="closed">Hears whether the photo was saved, once the player has been told.</param>
    public static void SavePhoto(this SaveToLocalService gallery, Texture? photo, Action? beforePopup = null, Action<bool>? closed = null)
    {
        if (photo != null) gallery.SaveImage(photo, PopupImage, SavedMessage, FailedMessage, beforePopup, closed);
        else gallery.ReportPhotoFailure(beforePopup, closed);
    }

    public static void ReportPhotoFailure(this SaveToLocalService gallery, Action? beforePopup = null, Action<bool>? closed = null) =>
        gallery.OpenResultMessage(SaveToLocalService.Status.Failed, SavedMessage, FailedMessage, PopupImage, beforePopup, closed);
}
