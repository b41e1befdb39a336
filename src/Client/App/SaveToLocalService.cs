/*
 * Encodes a picture as PNG, stores it in the gallery album and turns the gallery's result into a
 * Status. SaveImage with messages hands that Status to OpenResultMessage, which picks the success
 * or the failure popup; the other ways to save show nothing, or speak up for a missing permission
 * only. Popups open without being awaited, so callers learn of the end through closed, which gets
 * true from the success popup and false from the failure popup.
 */
namespace Varnel.Ostrel;

using ImageType = ImagePopupSpriteHolder.ImageType;

/// <summary>Saves pictures to the player's gallery and reports the outcome in a popup.</summary>
public sealed class SaveToLocalService(LayerHandler layerHandler)
{
    const string AlbumName = "QuenlowBivar";
    const string PermissionHint = "\nご利用端末の設定画面より\n権限の変更が必要です";

    public enum Status { Success, Failed, FailedByPermission }

    public void SaveImage(Texture picture) => Save(picture);

    public void SaveImage(
        Texture picture, ImageType type, string successMessage, string failureMessage, Action? beforePopup, Action<bool>? closed) =>
        OpenResultMessage(Save(picture), successMessage, failureMessage, type, beforePopup, closed);

    /// <summary>Only a missing permission opens a popup.</summary>
    public void SaveImageWithNoPopup(Texture picture, string failureMessage, Action? beforePopup, Action<bool>? closed)
    {
        // After a success or another kind of failure neither beforePopup nor closed runs, so a
        // caller must not wait for closed here.
        if (Save(picture) == Status.FailedByPermission) OpenFailedPopupAsync(failureMessage + PermissionHint, beforePopup, closed).Forget();
    }

    public void OpenResultMessage(
        Status status, string successMessage, string failureMessage, ImageType type, Action? beforePopup, Action<bool>? closed)
    {
        var opening = status switch
        {
            Status.Success => OpenSuccessPopupAsync(successMessage, type, beforePopup, closed),
            Status.FailedByPermission => OpenFailedPopupAsync(failureMessage + PermissionHint, beforePopup, closed),
            _ => OpenFailedPopupAsync(DiskSpace.Explain(failureMessage), beforePopup, closed),
        };
        opening.Forget();
    }

    async Task OpenSuccessPopupAsync(string message, ImageType type, Action? beforePopup, Action<bool>? closed)
    {
        // Runs before the first await, hence before OpenResultMessage returns to its caller.
        beforePopup?.Invoke();
        var popup = await layerHandler.AddImagePopupLayer();
        popup.SetupOnlyTitle(message, "", () => closed?.Invoke(true));
        popup.UpdateOkButtonContent(false);
        popup.SetImage(type);
    }

    async Task OpenFailedPopupAsync(string message, Action? beforePopup, Action<bool>? closed)
    {
        beforePopup?.Invoke();
        var popup = await layerHandler.AddPopupLayer();
        popup.SetupNotifyOnly(message, () => closed?.Invoke(false));
        popup.ShowFace(PopupFace.Worried);
    }

    static Status Save(Texture picture)
    {
        // An unnamed picture gets 17 digits of local time, down to the millisecond, so that saves
        // in quick succession differ in name.
        var name = picture.Name != "" ? picture.Name : TimeUtility.CurrentUtc.ToLocal().ToString("yyyyMMddHHmmssfff");
        return Gallery.Save(AlbumName, name, picture.ToPng()) switch
        {
            Gallery.Result.Saved => Status.Success,
            Gallery.Result.Denied => Status.FailedByPermission,
            _ => Status.Failed,
        };
    }
}
