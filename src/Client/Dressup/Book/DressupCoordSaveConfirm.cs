namespace Varnel.Ostrel.Dressup;

/// <summary>Asks whose outfit goes into the book, and whether face, height and perfume belong to it.</summary>
[Screen(SubLayerType.DressupCoordSaveConfirm, LayerType.Middle, LayerStyle.Sheet)]
public sealed class DressupCoordSaveConfirm : AbstractSubLayer
{
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Q7Button normalSaveButton = null!, fullSaveButton = null!, normalSaveBivarButton = null!, fullSaveBivarButton = null!;

    /// <summary>Ends as cancelled if the player closes the sheet.</summary>
    public async Task<(bool Both, bool Fully)> AskAsync()
    {
        var choices = Observable.Merge(
            normalSaveButton.Clicked.Select(_ => (false, false)),
            fullSaveButton.Clicked.Select(_ => (false, true)),
            normalSaveBivarButton.Clicked.Select(_ => (true, false)),
            fullSaveBivarButton.Clicked.Select(_ => (true, true)));
        var choice = await AnswerAsync<(bool, bool)>(answer => choices.Subscribe(answer).AddTo(this));
        Close();
        return choice;
    }

    protected override void OnCreate() => closeButton.Clicked.Subscribe(_ => Close()).AddTo(this);
}
