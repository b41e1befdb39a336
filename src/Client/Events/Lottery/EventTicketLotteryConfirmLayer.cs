/*
 * Asks for confirmation and then runs the caller's action and closes. OnCreate subscribes to the
 * button, but onConfirm is read only on the tap, so the action from the latest Setup is the one
 * that runs.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

/// <summary>Asks before a turn of the lottery or the camp, and shows its price in tickets.</summary>
[Screen(SubLayerType.EventTicketLotteryConfirmLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class EventTicketLotteryConfirmLayer : AbstractSubLayer
{
    static readonly Dictionary<StoreType, (string Question, string Answer)> Texts = new()
    {
        [StoreType.EventTicketLottery] = ("イベントチケットを使って\n<color=event-draw>ぐるぐるチャンス</color>をまわしますか？", "まわす"),
        [StoreType.CampEvent] = ("カレールーを使って\n<color=event-draw>カレー</color>を作りますか？", "つくる"),
    };

    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Label mainText = null!, buttonText = null!, priceLabel = null!, originPriceLabel = null!, discountPriceLabel = null!;
    [FromTemplate] Node[] discountObjects = [];
    [FromTemplate] Q7Image[] ticketThumbs = [];

    Action? onConfirm;

    public void Setup(StoreType storeType, int originPrice, int usePrice, string ticketId, int haveTicketAmount, Action onConfirm)
    {
        this.onConfirm = onConfirm;
        // Prices of 10 and 10 show the single label; 10 and 7 hide it and show the discount
        // objects instead. All the labels are filled either way.
        priceLabel.Node.Active = originPrice == usePrice;
        foreach (var part in discountObjects) part.Active = originPrice != usePrice;
        priceLabel.Text = originPriceLabel.Text = $"{originPrice}";
        discountPriceLabel.Text = $"{usePrice}";
        foreach (var thumb in ticketThumbs)
            thumb.SetItemThumbnailAsync(ItemCategory.EventTicket, IconSize.S, ticketId, setNativeSize: false, variant: "");
        // The reduced price counts: at a price of 7, seven tickets are enough and six are not.
        confirmButton.Interactable = haveTicketAmount >= usePrice;
        // A store type without an entry keeps the texts it has, with prices and button already set
        // above.
        if (!Texts.TryGetValue(storeType, out var texts)) return;

        mainText.Text = texts.Question;
        buttonText.Text = texts.Answer;
    }

    protected override void OnCreate()
    {
        // Taps while the layer is closing are dropped, so that a second one does not start another
        // turn.
        confirmButton.Clicked.Where(_ => !IsClosing).Subscribe(_ =>
        {
            onConfirm?.Invoke();
            Close();
        }).AddTo(this);
    }
}
