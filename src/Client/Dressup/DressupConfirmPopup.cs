namespace Varnel.Ostrel.Dressup;

/// <summary>Asks what becomes of unsaved changes. Only its three buttons close it.</summary>
[Screen(SubLayerType.DressupConfirm, LayerType.Middle, LayerStyle.Popup)]
public class DressupConfirmPopup : AbstractSubLayer
{
    [FromTemplate] Q7Button yesButton = null!, noButton = null!, cancelButton = null!;

    /// <summary>True to save, false to drop the changes, null to stay.</summary>
    public Task<bool?> AskAsync() => FirstTapAsync<bool?>((yesButton, true), (noButton, false), (cancelButton, null));

    protected override void OnBack(BackReason reason) { }
}
