namespace Varnel.Ostrel.Dressup;

/// <summary>Asks what becomes of unsaved changes. Only its three buttons close it.</summary>
[Screen(SubLayerType.DressupConfirm, LayerType.Middle, LayerStyle.Popup)]
public sealed class DressupConfirmPopup : AbstractSubLayer
{
    [FromTemplate] Q7Button yesButton = null!, noButton = null!, cancelButton = null!;

    /// <summary>True to save, false to drop the changes, null to stay.</summary>
    public async Task<bool?> AskAsync()
    {
        var choices = Observable.Merge(
            yesButton.Clicked.Select(_ => (bool?)true),
            noButton.Clicked.Select(_ => (bool?)false),
            cancelButton.Clicked.Select(_ => (bool?)null));
        var choice = await AnswerAsync<bool?>(answer => choices.Subscribe(answer).AddTo(this));
        Close();
        return choice;
    }

    protected override void OnBack(BackReason reason) { }
}
