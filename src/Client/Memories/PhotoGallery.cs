namespace Varnel.Ostrel.Memories;

/// <summary>How all photos go onto the device.</summary>
static class PhotoGallery
{
    public const string SavedMessage = "フォトを端末に保存しました", FailedMessage = "フォトの端末保存に失敗しました";

    /// <param name="closed">Hears whether the photo was saved, once the player has been told.</param>
    public static void SavePhoto(this SaveToLocalService gallery, Texture? photo, Action? beforePopup = null, Action<bool>? closed = null)
    {
        const ImagePopupSpriteHolder.ImageType picture = ImagePopupSpriteHolder.ImageType.PhotoDownload;
        if (photo != null) gallery.SaveImage(photo, picture, SavedMessage, FailedMessage, beforePopup, closed);
        else gallery.OpenResultMessage(SaveToLocalService.Status.Failed, SavedMessage, FailedMessage, picture, beforePopup, closed);
    }
}
