namespace Varnel.Ostrel.Memories;

/// <summary>Asks before the chosen photos are deleted. Only its buttons close it.</summary>
[Screen(SubLayerType.AlbumPhotoDeleteConfirm, LayerType.Middle, LayerStyle.Popup)]
public sealed class AlbumPhotoDeleteConfirm : AbstractSubLayer
{
    [FromTemplate] Label warningLabel = null!;
    [FromTemplate] Q7Button okButton = null!, cancelButton = null!;

    public Task<bool> ConfirmAsync(int deleteCount)
    {
        warningLabel.Text = $"{deleteCount}枚のフォトを削除します";
        return FirstTapAsync((okButton, true), (cancelButton, false));
    }

    protected override void OnBack(BackReason reason) { }
}
