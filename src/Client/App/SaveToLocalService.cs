namespace Varnel.Ostrel;

/// <summary>Saves pictures among the player's own and tells how it went.</summary>
public sealed class SaveToLocalService(LayerHandler layerHandler)
{
    const string AlbumName = "QuenlowBivar";

    public enum Status { Success, Failed, FailedByPermission }

    public void SaveImage(Texture picture) => Save(picture);

    public void SaveImage(
        Texture picture, ImagePopupSpriteHolder.ImageType type, string successMessage, string failureMessage, Action? beforePopup, Action<bool>? closed) =>
        OpenResultMessage(Save(picture), successMessage, failureMessage, type, beforePopup, closed);

    /// <summary>Only a refused right is told.</summary>
    public void SaveImageWithNoPopup(Texture picture, string failureMessage, Action? beforePopup, Action<bool>? closed)
    {
        if (Save(picture) == Status.FailedByPermission) OpenFailedAsync(failureMessage, beforePopup, closed).Forget();
    }

    public void OpenResultMessage(
        Status status, string successMessage, string failureMessage, ImagePopupSpriteHolder.ImageType type, Action? beforePopup, Action<bool>? closed) =>
        (status == Status.Success ? OpenSuccessAsync(successMessage, type, beforePopup, closed) : OpenFailedAsync(failureMessage, beforePopup, closed)).Forget();

    async Task OpenSuccessAsync(string message, ImagePopupSpriteHolder.ImageType type, Action? beforePopup, Action<bool>? closed)
    {
        beforePopup?.Invoke();
        var popup = await layerHandler.AddImagePopupLayer();
        popup.SetupOnlyTitle(message, "", () => closed?.Invoke(true));
        popup.UpdateOkButtonContent(false);
        popup.SetImage(type);
    }

    async Task OpenFailedAsync(string message, Action? beforePopup, Action<bool>? closed)
    {
        beforePopup?.Invoke();
        var popup = await layerHandler.AddPopupLayer();
        popup.SetupNotifyOnly(message, () => closed?.Invoke(false));
    }

    static Status Save(Texture picture)
    {
        var name = picture.Name != "" ? picture.Name : TimeUtility.CurrentUtc.ToLocalTime().ToString("yyyyMMddHHmmssfff");
        return Gallery.Save(AlbumName, name, picture.ToPng()) ? Status.Success : Status.Failed;
    }
}
