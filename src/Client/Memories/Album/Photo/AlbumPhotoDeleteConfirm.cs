namespace Varnel.Ostrel.Memories;

/// <summary>Asks before the chosen photos are deleted. Only its buttons close it.</summary>
[Screen(SubLayerType.AlbumPhotoDeleteConfirm, LayerType.Middle, LayerStyle.Popup)]
public sealed class AlbumPhotoDeleteConfirm : AbstractSubLayer
{
    [FromTemplate] Label warningLabel = null!;
    [FromTemplate] Q7Button okButton = null!, cancelButton = null!;

    public async Task<bool> ConfirmAsync(int deleteCount)
    {
        warningLabel.Text = $"{deleteCount}枚のフォトを削除します";
        var answers = okButton.Clicked.Select(_ => true).Merge(cancelButton.Clicked.Select(_ => false));
        var isConfirmed = await AnswerAsync<bool>(answer => answers.Subscribe(answer).AddTo(this));
        Close();
        return isConfirmed;
    }

    protected override void OnBack(BackReason reason) { }
}
