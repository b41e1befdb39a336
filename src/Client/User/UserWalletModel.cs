/*
 * Keeps the balances of two currencies and four kinds of tickets, and knows which of them may
 * differ from the server. Loads put in the server's values and clear the stale marks. Gains and
 * purchases change the shown totals at once but mark the currency stale, so a later load settles
 * them. A load that fails with GrpcClientException doesn't throw: it leaves its mark set and tells
 * the optional onError.
 */
namespace Varnel.Ostrel;

using Grpc.Core;
using Varnel.Ostrel.Events;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;

public sealed class UserWalletModel(INetworkHandler network) : IUserWalletModel, IPlayerData
{
    readonly UserLootTicketModel lootTicket = new();
    readonly UserEventTicketModel eventTicket = new();
    readonly UserExclusiveTicketModel exclusiveTicket = new();
    readonly UserBreachTicketModel breachTicket = new();

    /// <summary>
    /// In order: paid, free, total and the bonus last added. The total is held on its own so that
    /// it can move while the split is unknown.
    /// </summary>
    readonly Property<ChangedVoziInfo> vozi = new(new(0, 0, 0, 0));
    readonly Property<long> paidZorido = new(0), freeZorido = new(0), totalZorido = new(0);

    /// <summary>The last load of the tickets has failed, so some that are counted may be spent.</summary>
    bool lacksTickets;

    public bool CurrencyDirty { get; private set; } = true;
    /// <summary>
    /// Either a failed load or a local change in one of the ticket models is enough.
    /// </summary>
    public bool TicketDirty => lacksTickets || lootTicket.Dirty || eventTicket.Dirty || exclusiveTicket.Dirty || breachTicket.Dirty;

    public ReadOnlyReactiveProperty<ChangedVoziInfo> ChangedVoziInfo => vozi;
    public ReadOnlyReactiveProperty<long> PaidZorido => paidZorido;
    public ReadOnlyReactiveProperty<long> FreeZorido => freeZorido;
    public ReadOnlyReactiveProperty<long> TotalZorido => totalZorido;

    public IUserLootTicketModel LootTicket => lootTicket;
    public IUserEventTicketModel EventTicket => eventTicket;
    public IUserExclusiveTicketModel ExclusiveTicket => exclusiveTicket;
    public IUserBreachTicketModel BreachTicket => breachTicket;

    public void Reset()
    {
        UpdateCurrency(0, 0, 0, 0);
        // Must follow UpdateCurrency, which clears the mark; otherwise the zeros would pass for a
        // loaded balance.
        CurrencyDirty = true;
        lacksTickets = false;
        lootTicket.Reset();
        eventTicket.Reset();
        exclusiveTicket.Reset();
        breachTicket.Reset();
    }

    public async Task LoadAsync()
    {
        // A failed balance doesn't keep the tickets from loading, and the caller learns of neither
        // failure except through the marks.
        await LoadBalanceAsync();
        await LoadTicketAsync();
    }

    public async Task LoadBalanceAsync(Action<GrpcClientException>? onError = null)
    {
        // What was bought or sold before stands, so a lost reply leads to another try, not to the title. Only its failure is told.
        using var stay = network.StayOnLostConnection();
        // The second call starts only if the first gave null, so there are two tries at most. The
        // first one is silent; the second uses the usual notify rule and the caller's onError.
        var reply = await TryLoadAsync(Ask, onError: null, NetworkErrorNotifyRule.Ignore) ?? await TryLoadAsync(Ask, onError);
        // Marks a failure even if the balance was clean before. Success doesn't clear the mark
        // here; UpdateCurrency does that below.
        CurrencyDirty |= reply == null;
        if (reply == null) return;

        var (newVozi, newZorido) = (reply.VoziAmount, reply.ZoridoAmount);
        UpdateCurrency(newVozi.PaidAmount, newVozi.FreeAmount, newZorido.PaidAmount, newZorido.FreeAmount);

        static AsyncUnaryCall<UserAllCoinInfo> Ask(CallInvoker to) =>
            new Proto.Billing.Billing.BillingClient(to).GetUserBillingAmountAsync(new CoinSelectRequest());
    }

    public async Task LoadTicketAsync(
        Action<GrpcClientException>? onError = null, NetworkErrorNotifyRule notifyRule = NetworkErrorNotifyRule.OpenTiming)
    {
        var reply = await TryLoadAsync(
            to => new Proto.Gacha.Gacha.GachaClient(to).GetUserGachaTicketInfoAsync(new Empty()), onError, notifyRule);
        // Written on success too, which ends the state left by an earlier failure.
        lacksTickets = reply == null;
        if (reply == null) return;

        // The server sends runs of tickets alike in rarity and expiry, and each becomes single
        // entries: a count of 3 gives three. Math.Max turns a negative count into none, because
        // Enumerable.Repeat would throw.
        var tickets = reply.ExpireInfo.SelectMany(
            run => Enumerable.Repeat(new UserLootTicket(run.TicketRarity, run.ExpDt), Math.Max(run.TicketCount, 0)));
        lootTicket.Update([.. tickets]);
        eventTicket.Update(reply.EventLotteryTicketInfo);
        exclusiveTicket.Update(reply.ExclusiveTicketInfo);
        breachTicket.Update(reply.BreachTicketInfo);
    }

    /// <summary>
    /// Acts on a failed load alone; tickets that are merely dirty wait, unlike in
    /// RefreshTicketAsync.
    /// </summary>
    public Task RetryTicketsAsync() => lacksTickets ? LoadTicketAsync() : Task.CompletedTask;

    public async Task<bool> RefreshTicketAsync()
    {
        if (TicketDirty) await LoadTicketAsync();
        // Also true when nothing was dirty and no call was made.
        return !lacksTickets;
    }

    /// <summary>
    /// Takes absolute amounts and derives the totals: 300 paid and 50 free show as 350, with no
    /// bonus.
    /// </summary>
    public void UpdateCurrency(long newVozi, long freeVozi, long zorido, long newFreeZorido)
    {
        CurrencyDirty = false;
        vozi.Value = new(newVozi, freeVozi, newVozi + freeVozi, 0);
        paidZorido.Value = zorido;
        freeZorido.Value = newFreeZorido;
        totalZorido.Value = zorido + newFreeZorido;
    }

    /// <summary>
    /// The parameter hides the field of the same name. A zero amount is dropped by the overload, so
    /// it doesn't mark the currency stale.
    /// </summary>
    public void AddCurrency(long vozi, long zorido)
    {
        AddCurrency(ItemType.CurrencyVozi, vozi, 0);
        AddCurrency(ItemType.CurrencyZorido, zorido, 0);
    }

    public void AddCurrency(ItemType type, long amount, int bonus)
    {
        if (amount == 0) return;

        // Only totals move, because paid and free can't be told apart here. A Vozi total of 100
        // with amount 50 and bonus 10 becomes 160, and the 10 is kept for display beside it.
        if (type == ItemType.CurrencyZorido) totalZorido.Value += amount;
        else if (type == ItemType.CurrencyVozi)
            vozi.Value = vozi.Value with { TotalVozi = vozi.Value.TotalVozi + amount + bonus, BonusAddedVozi = bonus };
        CurrencyDirty = true;
    }

    public void ApplyPurchase(VoziInfo voziInfo)
    {
        // The amount is the new total, not a gain, so it replaces the old one. Paid and free keep
        // their former values until the next load.
        vozi.Value = vozi.Value with { TotalVozi = voziInfo.CurrentAmount, BonusAddedVozi = 0 };
        CurrencyDirty = true;
    }

    public void AddGachaTicket(int amount) => lootTicket.Add(amount);

    public void AddEventTicket(string ticketId, int amount) => eventTicket.Add(ticketId, amount);

    public void AddItemCount(string itemId, int amount) => exclusiveTicket.Add(itemId, amount);

    public void AddBreachCount() => breachTicket.SetDirty();

    /// <summary>
    /// Null stands for a failed call, after onError has run. Exceptions other than
    /// GrpcClientException pass through to the caller.
    /// </summary>
    async Task<TRes?> TryLoadAsync<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> call, Action<GrpcClientException>? onError,
        NetworkErrorNotifyRule notifyRule = NetworkErrorNotifyRule.OpenTiming) where TRes : class
    {
        try
        {
            return await network.CallAsync(call, notifyRule: notifyRule, repeatable: true);
        }
        catch (GrpcClientException error)
        {
            onError?.Invoke(error);
            return null;
        }
    }
}
