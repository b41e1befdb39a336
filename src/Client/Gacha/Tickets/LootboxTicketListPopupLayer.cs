/*
 * Shows one row per held ticket under a total for each kind, either for gacha tickets or for
 * breach tickets. Both ways set the title, refresh the wallet and stop if that fails, then fill
 * the totals and the list from the wallet's models. The stored shop action also tells which of the
 * two is shown.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.Master;

/// <summary>Lists the held gacha tickets, or the breach tickets, under their totals.</summary>
[Screen(SubLayerType.LootboxTicketListPopup, LayerType.Middle, LayerStyle.Popup)]
public sealed class LootboxTicketListPopupLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button shopButton = null!;
    [FromTemplate] Q7Image emblem = null!;
    [FromTemplate] Label title = null!;
    [FromTemplate] LootboxTicketTotal ticketTotalTemplate = null!;
    [FromTemplate] LootboxTicketListLayout ticketListLayout = null!;
    [FromTemplate] Node totalArea = null!;
    [FromTemplate] Node noItem = null!;
    [FromTemplate] Node noItemBreach = null!;

    Action? onSelect;

    /// <summary>
    /// True as soon as SetupForBreachTicket is called, before its data have arrived.
    /// </summary>
    public bool IsBreachTicketList => onSelect != null;

    public void Setup(IUserModel model) => ShowGachaTicketsAsync(model.Wallet).Forget(Gone);

    /// <summary>May be called again, to follow a purchase.</summary>
    /// <param name="onSelect">Leads to the shop that sells them.</param>
    public void SetupForBreachTicket(IUserModel model, ClientItemMst? itemMaster, Action onSelect)
    {
        this.onSelect = onSelect;
        ShowBreachTicketsAsync(model.Wallet, itemMaster?.Name ?? "").Forget(Gone);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Subscribed once here and read at the tap, so a repeated setup replaces the action
        // instead of adding a second one.
        shopButton.Clicked.Subscribe(_ => onSelect?.Invoke()).AddTo(this);
    }

    async Task ShowGachaTicketsAsync(IUserWalletModel wallet)
    {
        title.Text = "ガチャ券";
        if (!await RefreshAsync(wallet)) return;

        // Copied once, because AllList filters by the current time at each enumeration; the totals
        // and rows could otherwise disagree when a ticket ends in between.
        var tickets = wallet.LootTicket.AllList.ToList();
        noItem.Active = tickets.Count == 0;
        // A kind the player lacks still gets a total, of x0.
        foreach (var rarity in LootboxTicketDefine.Names.Keys)
            ticketTotalTemplate.Clone(totalArea).Setup(rarity, tickets.Count(ticket => ticket.Type == rarity));
        // A rarity outside Names gets an empty name instead of an exception.
        ticketListLayout.Setup(tickets.ConvertAll(ticket => new TicketRow(
            LootboxTicketDefine.Names.GetValueOrDefault(ticket.Type, ""), TimeUtility.ServerTimeToUtcDateTime(ticket.ExpireAt),
            ticket.Type)));
    }

    async Task ShowBreachTicketsAsync(IUserWalletModel wallet, string name)
    {
        title.Text = "おとりおき券";
        if (!await RefreshAsync(wallet)) return;

        var breach = wallet.BreachTicket;
        // Without an item id there is no picture or total to show, so the popup keeps its present
        // content.
        if (breach.TicketId == "") return;

        // Turns stacks into single tickets, the soonest end first: a stack of 3 becomes three
        // equal rows, and one of 0 none.
        List<TicketRow> rows =
        [
            .. breach.TicketInfo.GetTicketList().Where(stack => stack.Quantity > 0).OrderBy(stack => stack.Expire)
                .SelectMany(stack => Enumerable.Repeat(new TicketRow(name, stack.Expire, ItemId: breach.TicketId), stack.Quantity)),
        ];
        noItemBreach.Active = rows.Count == 0;
        // A repeated setup would otherwise put a second total beside the first.
        totalArea.RemoveChildren();
        emblem.ShowTicket(breach.TicketId);
        ticketTotalTemplate.Clone(totalArea).SetupForBreachTicket(breach.TicketId, breach.TicketCount);
        // The shop can't be reached from here once its sale has ended.
        shopButton.Node.Active = TimeUtility.GetCurrentUnixTimestampMillis() <= breach.ShopEndTime;
        ticketListLayout.Setup(rows);
    }

    /// <summary>Closes the list if the tickets don't come, or it would seem that the player has none.</summary>
    async Task<bool> RefreshAsync(IUserWalletModel wallet)
    {
        var isKnown = await wallet.RefreshTicketAsync();
        // The popup may have gone during the wait; throwing here keeps the callers from touching
        // its nodes.
        Gone.ThrowIfCancellationRequested();
        if (!isKnown) Close();
        return isKnown;
    }
}
