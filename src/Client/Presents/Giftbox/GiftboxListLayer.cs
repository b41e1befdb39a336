/*
 * Joins the gift rows with the empty notice and the receive-all and history buttons. UpdateGiftbox
 * sets rows, notice and button from one list, while ClearGiftbox touches the rows alone.
 */
namespace Varnel.Ostrel.Presents;

/// <summary>The gift box.</summary>
[Screen(SubLayerType.GiftboxList, LayerType.Middle, LayerStyle.Page)]
public sealed class GiftboxListLayer : HeaderPage
{
    [FromTemplate] Node emptyGiftbox = null!;
    [FromTemplate] Q7Button itemHistoryButton = null!;
    [FromTemplate] Q7Button getAllButton = null!;

    [FromTemplate] public GiftboxListLayout ListLayout { get; private set; } = null!;

    public Observable<Unit> HistoryClicked => itemHistoryButton.Clicked;
    public Observable<Unit> GetAllClicked => getAllButton.Clicked;

    protected override bool KeepsHeaderToTheEnd => true;

    public void UpdateGiftbox(IReadOnlyList<GiftboxData> gifts)
    {
        ListLayout.UpdateSource(gifts);
        // With 0 gifts the notice shows and the button is off; from 1 on it is the reverse.
        emptyGiftbox.Active = gifts.Count == 0;
        getAllButton.Interactable = gifts.Count > 0;
    }

    /// <summary>Takes the rows away until the next ones come. All else stays.</summary>
    public void ClearGiftbox() => ListLayout.UpdateSource([]);
}
