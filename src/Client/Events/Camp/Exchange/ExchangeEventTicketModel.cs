/*
 * Keeps the whole state of an exchange in one immutable record inside an observable property. Each
 * edit puts a changed copy in its place, so a subscriber to Choice sees items, price and limit
 * together. Begin sets the price and empties the list but leaves the remaining count, which comes
 * from UpdateRemainCount, the daily reset or a server reply. Dispose ends the daily reset.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventTicketLottery;
using Varnel.Ostrel.Proto.Master;

/// <summary>The fruit that is chosen for an exchange, and how many tickets the day still allows.</summary>
public sealed class ExchangeEventTicketModel : IDisposable
{
    readonly INetworkHandler network;
    readonly Func<string, ClientItemMst?> findItem;
    readonly Func<string, int> getHaveAmount;
    /// <summary>
    /// Until Begin and UpdateRemainCount have run, the zeros mean no tickets and an obstacle, so
    /// nothing can be confirmed.
    /// </summary>
    readonly Property<FruitChoice> choice = new(new(Items: [], NeedAmount: 0, RemainCount: 0));
    readonly IDisposable clock;

    int maxExchangeCount;

    public ExchangeEventTicketModel(INetworkHandler network, Func<string, ClientItemMst?> findItem, Func<string, int> getHaveAmount)
    {
        this.network = network;
        this.findItem = findItem;
        this.getHaveAmount = getHaveAmount;
        // Reads the field when the day changes, not now, so the reset uses the latest maximum.
        clock = TimeUtility.GetNewDayObservable().Subscribe(_ => UpdateRemainCount(maxExchangeCount, maxExchangeCount));
    }

    public ReadOnlyReactiveProperty<FruitChoice> Choice => choice;

    IReadOnlyList<SelectedItemInfo> Items
    {
        get => choice.Value.Items;
        set => choice.Value = choice.Value with { Items = value };
    }

    /// <summary>Begins with nothing chosen.</summary>
    public void Begin(int needAmount) => choice.Value = choice.Value with { Items = [], NeedAmount = needAmount };

    public void Clear() => Items = [];

    public void Dispose() => clock.Dispose();

    public void UpdateRemainCount(int remain, int maxCount)
    {
        maxExchangeCount = maxCount;
        choice.Value = choice.Value with { RemainCount = remain };
    }

    /// <summary>One that is chosen already keeps its amount.</summary>
    public void AddSelectedItem(string id)
    {
        // An id without a master record is ignored. A new fruit starts at 1, and its owned count
        // is read once, here.
        if (Items.All(item => item.Master.Id != id) && findItem(id) is { } fruit) Items = [.. Items, new(fruit, getHaveAmount(id), 1)];
    }

    public void DeleteSelectedItem(string id) => Items = [.. Items.Where(item => item.Master.Id != id)];

    public void VarySelectedItemAmount(string id, int varyAmount) =>
        Items = [.. Items.Select(item => item.Master.Id == id ? item with { SelectAmount = item.SelectAmount + varyAmount } : item)];

    /// <summary>The tickets that the server has made; null if it failed, and then nothing has changed.</summary>
    /// <param name="upsert">Hears how each fruit's count changes.</param>
    public async Task<Reward?> ExchangeFruitAsync(Action<string, int> upsert)
    {
        // Built before the call, so the deduction below uses exactly what was sent, even if the
        // choice changes while the reply is pending.
        var request = new ExchangeFruitRequest
        {
            ItemList = { Items.Select(item => new ItemIdAndQuantity { ItemId = item.Master.Id, Quantity = item.SelectAmount }) },
        };
        var reply = await network.TryCallAsync(
            to => new EventTicketLottery.EventTicketLotteryClient(to).ExchangeFruitAsync(request));
        if (reply is null) return null;

        // The quantity goes out negated: 20 exchanged fruit are reported as -20.
        foreach (var fruit in request.ItemList) upsert(fruit.ItemId, -fruit.Quantity);
        UpdateRemainCount(reply.RemainExchangeCnt, maxExchangeCount);
        return reply.Reward;
    }
}
