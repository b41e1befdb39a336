/*
 * Lets a tester pick a pause type, then a photo of that type, and renders and shows it. Setup
 * supplies the studio, the master data and the save service, and must come before the first
 * choice. SelectType fills the second list, and SelectAsset takes the photo. This layer owns the
 * shown texture and destroys it when another replaces it or the layer closes.
 */
namespace Varnel.Ostrel.Develop;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Takes the photo of any pose, and saves it to the gallery.</summary>
[Screen(SubLayerType.DebugTakePausePhoto, LayerType.Debug)]
public sealed class DebugTakePausePhoto : AbstractSubLayer
{
    [FromTemplate] Button saveButton = null!;
    [FromTemplate] Picture rawImage = null!;
    [FromTemplate] ButtonList typeScrollRect = null!;
    [FromTemplate] ButtonList assetScrollRect = null!;

    Func<MemoriesPhotoInfo, Task<Texture>> shoot = null!;
    IPhotoPauseMasterHolder master = null!;
    SaveToLocalService saveLocal = null!;

    /// <summary>
    /// Takes the first name that is not empty: the unique asset, then the assets joined by commas
    /// ("a,b"), then the pause type.
    /// </summary>
    public static string ToName(MemoriesPhotoInfo info) =>
        info.UniqueAsset != "" ? info.UniqueAsset : string.Join(',', info.Assets) is not "" and var assets ? assets : $"{info.PauseType}";

    /// <param name="otherCoordi">The guests of a photo of four.</param>
    /// <param name="potItems">Null for the player's room.</param>
    public void Setup(
        MemoriesStoryHandler studio, IPhotoPauseMasterHolder master, SaveToLocalService saveLocal,
        IReadOnlyList<Coordinate>? otherCoordi, IReadOnlyList<PotEquipItem>? potItems)
    {
        shoot = info => studio.CreatePhotoToDebug(info, otherCoordi, potItems);
        this.master = master;
        this.saveLocal = saveLocal;
    }

    /// <summary>
    /// Sorted by the same name that the buttons show, in ordinal order.
    /// </summary>
    public void SelectType(MemoriesPauseType type) =>
        assetScrollRect.Fill(master.GetPhotoInfo(type).OrderBy(ToName, StringComparer.Ordinal), ToName, SelectAsset);

    public void SelectAsset(MemoriesPhotoInfo info) => SelectAssetAsync(info).Forget(Gone);

    public void SavePhoto()
    {
        // Does nothing while no photo is shown.
        if (rawImage.Source is Texture photo) saveLocal.SaveImage(photo);
    }

    protected override Task OnOpen()
    {
        saveButton.Clicked.Subscribe(_ => SavePhoto()).AddTo(this);
        typeScrollRect.Fill(Enum.GetValues<MemoriesPauseType>(), type => $"{type}", SelectType);
        return base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        ShowPhoto(null);
        return base.OnClose(force);
    }

    async Task SelectAssetAsync(MemoriesPhotoInfo info)
    {
        // Hidden during the shot so that no second one can be started from it; the finally block
        // brings it back even after an error.
        assetScrollRect.Node.Active = false;
        try
        {
            var photo = await shoot(info);
            // OnClose may already have cleared the picture, so a late photo is destroyed here or
            // nobody would release it.
            if (IsClosing) photo.Destroy();
            else ShowPhoto(photo);
        }
        finally
        {
            assetScrollRect.Node.Active = true;
        }
    }

    void ShowPhoto(Texture? photo)
    {
        // The old texture goes first, as overwriting the source would lose the reference needed to
        // destroy it.
        rawImage.Source?.Destroy();
        rawImage.Source = photo;
        rawImage.Node.Active = photo != null;
        // Keeps the height and fits the width to the photo: at height 400, a photo of 1000 by 500
        // gets width 800.
        if (photo != null) rawImage.Box.Grow = rawImage.Box.Grow with { X = rawImage.Box.Grow.Y * photo.Width / photo.Height };
    }
}
