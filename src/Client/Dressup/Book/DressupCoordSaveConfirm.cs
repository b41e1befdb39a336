namespace Varnel.Ostrel.Dressup;

/// <summary>Asks whose outfit goes into the book, and whether face, height and perfume belong to it.</summary>
[Screen(SubLayerType.DressupCoordSaveConfirm, LayerType.Middle, LayerStyle.Sheet)]
public sealed class DressupCoordSaveConfirm : AbstractSubLayer
{
    [FromTemplate] Q7Button normalSaveButton = null!, fullSaveButton = null!, normalSaveBivarButton = null!, fullSaveBivarButton = null!;

    /// <summary>Ends as cancelled if the player closes the sheet.</summary>
    public Task<(bool Both, bool Fully)> AskAsync() => FirstTapAsync(
        (normalSaveButton, (false, false)), (fullSaveButton, (false, true)),
        (normalSaveBivarButton, (true, false)), (fullSaveBivarButton, (true, true)));
}
