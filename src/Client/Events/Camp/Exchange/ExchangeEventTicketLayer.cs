/*
 * Draws the exchange page from one FruitChoice at a time and keeps no copy of it. Setup has to run
 * before the first Show, as it hands the layout the callbacks for the rows that Show then fills.
 * Clicks go out through ConfirmButtonObservable and the row callbacks; the page changes only when
 * Show is called with a new choice.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>The chosen fruit with its amounts, and the tickets that it makes or the reason why it doesn't.</summary>
[Screen(SubLayerType.ExchangeEventTicketLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class ExchangeEventTicketLayer : AbstractSubLayer
{
    [FromTemplate] Label headerText = null!, subHeaderText = null!, explainText = null!, totalSelectText = null!, createTicketText = null!;
    [FromTemplate] ExchangeEventTicketLayout layout = null!;
    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Node disablePopup = null!;
    [FromTemplate] Label disableMessageText = null!;

    public Observable<Unit> ConfirmButtonObservable => confirmButton.Clicked;

    public void Setup(int maxExchangeCount, FruitRowActions actions)
    {
        subHeaderText.Text = $"（1日{ItemCategory.EventTicket.ToDetailCountString(maxExchangeCount)}まで）";
        layout.Setup(actions);
    }

    public void Show(FruitChoice choice)
    {
        var unit = ItemCategory.EventTicket.ToUnitString();
        headerText.Text = $"もらえるカレールー<size=22>:あと</size>{choice.RemainCount}<size=22>{unit}</size>";
        explainText.Text =
            $"木の実<color=event-draw>{FruitChoice.Fruit(choice.NeedAmount)}</color>でカレールー1{unit}と交換できます\n交換する木の実を選んでください";
        totalSelectText.Text = FruitChoice.Fruit(choice.Total);
        // With 25 chosen fruit at 10 a ticket and 3 tickets left, this reads 2/3.
        createTicketText.Text = $"{choice.Tickets}/<size=28><color=event-left>{choice.RemainCount}</color>{unit}</size>";
        // Button and message depend on the same Obstacle, so a disabled button comes with its
        // reason.
        confirmButton.Interactable = choice.Obstacle is null;
        disablePopup.Active = choice.Obstacle is not null;
        disableMessageText.Text = choice.Obstacle ?? "";
        layout.UpdateSource(choice.Items);
    }
}
