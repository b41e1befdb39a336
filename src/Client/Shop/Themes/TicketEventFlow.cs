namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventTicketLottery;

/// <summary>What lottery and camp share: a turn for tickets, and another one for as long as they last.</summary>
public abstract class TicketEventFlow : ThemeFlow
{
    readonly StoreType kind;
    readonly AnimType anim;

    /// <summary>The price may have changed: a turn was refused, or a new day has begun.</summary>
    bool areTermsOld;

    protected TicketEventFlow(ShopVisit shop, StoreType kind, AnimType anim) : base(shop)
    {
        this.kind = kind;
        this.anim = anim;
        TimeUtility.GetNewDayObservable().Subscribe(_ => areTermsOld = true).AddTo(this);
    }

    /// <summary>What a turn takes, as it was last loaded.</summary>
    protected abstract TurnTerms? Terms { get; }

    public override Task OpenAsync(ThemeItem theme, LootBoxStatusType status) => OpenAsync(status);

    public abstract Task OpenAsync(LootBoxStatusType status);

    public override void OnAction(ShopAction action)
    {
        if (action is ShopAction.Confirm) AskAndTurnAsync().Forget(Gone);
        else base.OnAction(action);
    }

    protected static IEnumerable<string> PrizeIdsOf(IEnumerable<LotteryItemLayer> tiers) =>
        tiers.SelectMany(tier => tier.ItemList).Select(prize => prize.ItemId);

    /// <summary>False after a failure.</summary>
    protected abstract Task<bool> LoadAsync();

    async Task AskAndTurnAsync()
    {
        if (await AskAsync() is { } terms) Shop.Start(() => TurnAsync(terms));
    }

    /// <summary>Turns as often as the player can and likes, and then returns to the event.</summary>
    async Task TurnAsync(TurnTerms terms)
    {
        if (!await TurnOnceAsync(terms)) return;

        // The price may have changed with the last turn, or the event have ended.
        while (await LoadAsync().WaitAsync(Gone) && CanPay(Terms) && await TurnAgainAsync()) { }

        await Shop.Results.LeaveAsync(() => OpenAsync(LootBoxStatusType.Normal), resumesMusic: true);
    }

    /// <summary>False if the player has had enough.</summary>
    async Task<bool> TurnAgainAsync()
    {
        while (await Shop.Results.AskAsync(kind, canRepeat: true))
            if (await AskAsync() is { } terms && await TurnOnceAsync(terms)) return true;

        return false;
    }

    /// <summary>Null if the player doesn't turn.</summary>
    async Task<TurnTerms?> AskAsync()
    {
        if (areTermsOld && !await LoadAsync().WaitAsync(Gone)) return null;

        areTermsOld = false;
        if (Terms is not { } terms || await OpenOnceAsync<EventTicketLotteryConfirmLayer>() is not { } confirm) return null;

        var turns = false;
        Shop.Headers.StayAbove(confirm);
        confirm.Setup(kind, terms.OriginPrice, terms.Price, terms.TicketId, HeldFor(terms), () => turns = true);
        await confirm.WaitClosingAsync(Gone);
        return turns && CanPay(terms) ? terms : null;
    }

    async Task<bool> TurnOnceAsync(TurnTerms terms)
    {
        var hasTurned = await Shop.Results.DrawAsync(
            anim, () => Model.Event.ExecuteEventTicketLotteryAsync(terms.EventId, terms.Price), terms.BgImageUrl);
        areTermsOld = !hasTurned;
        return hasTurned;
    }

    bool CanPay(TurnTerms? terms) => terms is { TicketId: not "", EventId: not "" } && HeldFor(terms) >= terms.Price;

    int HeldFor(TurnTerms terms) => UserModel.Wallet.EventTicket.GetCountProperty(terms.TicketId).CurrentValue;

    protected sealed record TurnTerms(TicketInfo? Tickets, int OriginPrice, int Price, string BgImageUrl = "")
    {
        public string EventId => Tickets?.EventId ?? "";
        public string TicketId => Tickets?.Ticket?.ItemId ?? "";
    }
}
