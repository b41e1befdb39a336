/*
 * Checks how the phone counts the player's items, whom it tells of a change and how it stays in
 * step with the server. The constructor loads the master tables, builds the model and subscribes
 * to its observables, each of which writes a line into the shared list heard. Tests change the
 * server's side through phone.Act and the phone's side through Upsert; the two meet when the model
 * loads. Categories marked dirty are the ones to be fetched again.
 */
namespace Client.Tests.Items;

using Client.Tests.Master;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;
using static ItemTable;

public sealed class UserItemModelTests : IDisposable
{
    readonly OnlinePhone phone = new(All);
    readonly UserItemModel items;
    readonly List<string> heard = [];

    public UserItemModelTests()
    {
        var master = phone.StartMaster();
        phone.Await(master.LoadAllAsync(true));
        items = new(phone.Network, master.Item);
        // The order of lines in heard is the order of the notices, so a test that joins them also
        // checks which observable speaks first.
        items.AddSubject.Subscribe(item => heard.Add($"item {item.Id} {item.Stock}"));
        items.AddCurrencyObservable.Subscribe(change => heard.Add($"currency {change.Type} {change.Amount}+{change.Bonus}"));
        items.AddGachaTicketObservable.Subscribe(amount => heard.Add($"gacha {amount}"));
        items.AddEventTicketObservable.Subscribe(change => heard.Add($"event {change.ItemId} {change.Amount}"));
        items.AddFruitObservable.Subscribe(id => heard.Add($"fruit {id}"));
        items.AddMaxItemObservable.Subscribe(change => heard.Add($"limit {change.Type} {change.Amount}"));
        items.AddItemCountObservable.Subscribe(change => heard.Add($"ticket {change.ItemId} {change.Amount}"));
        items.AddBreachCountObservable.Subscribe(_ => heard.Add("breach"));
    }

    public void Dispose() => phone.Dispose();

    /// <summary>
    /// The kind of item decides who is told: fruit is announced as an item and then as fruit, while
    /// currencies, tickets and limits have observables of their own and are not reported as items
    /// or as new. A loss of something never held is passed on as -1.
    /// </summary>
    [Theory]
    [InlineData(Shirt, 2, "item 1-1-2-F 2", true)]
    [InlineData(Shirt, -1, "item 1-1-2-F -1", false)]
    [InlineData(Fruit, 1, "item 3-1-1-FR 1, fruit 3-1-1-FR", true)]
    [InlineData(Zorido, 50, "currency CurrencyZorido 50+0", false)]
    [InlineData(GachaTicket, -1, "gacha -1", false)]
    [InlineData(EventTicket, 3, "event 4-2-2-TK 3", false)]
    [InlineData(CloakSpace, 5, "limit FunctionCloakItemMaxUp 5", false)]
    [InlineData(Exclusive, 1, "ticket 4-1-4-TK 1, limit ExclusiveTicket 1", false)]
    [InlineData(Breach, 1, "breach, limit BreachTicket 1", false)]
    [InlineData("unknown", 1, "", false)]
    public void A_change_reaches_whoever_counts_the_item(string id, int amount, string told, bool isNew)
    {
        var result = items.Upsert(id, amount);

        Assert.Equal(told, string.Join(", ", heard));
        // An id missing from the master table does not throw; it changes nothing and gives an
        // amount of 0.
        Assert.Equal((id == "unknown" ? 0 : amount, isNew), (result.Amount, result.IsNew));
    }

    [Fact]
    public void The_server_and_the_phone_count_alike()
    {
        phone.Await(items.LoadAsync(items.GetDirtyCategories()));
        Assert.False(items.Dirty);
        // An item never held counts as -1, which tells it apart from one held and used up.
        Assert.Equal(-1, items.HavingCount(Shirt));

        phone.Act(call => call.Give(call.Me, [new Reward { ItemId = Shirt, Qty = 3 }], Source.Gift));
        // The plain sum would be 3 - 5 + 3 = 1. The expected 3 shows that the shortfall of 2 is
        // not carried into the next gain.
        items.Upsert([new UpsertItemData(Shirt, 3), new(Shirt, -5), new(Shirt, 3, KeepUpdateTime: true)]);
        Assert.Equal((3, true), (items.HavingCount(Shirt), items.Dirty));
        Assert.Equal([ItemCategory.Fashion], items.GetDirtyCategories());

        // An id that the player does not hold may be in the request; it neither fails the call nor
        // adds to the cloak count.
        phone.Await(items.UpdateItemCloak([Shirt, "never held"], true));
        // Reset drops the phone's own state, so the numbers below come from the server. Fashion
        // has to be dirty again after it, or the next load would not bring the shirt.
        items.Reset();
        phone.Await(items.LoadAsync(items.GetDirtyCategories()));

        Assert.Equal((3, 1), (items.HavingCount(Shirt), items.CloakItemCount.CurrentValue));
        Assert.InRange(items.GetLatestUpdateTime(ItemCategory.Fashion), OnlinePhone.Start.ToUnixTimeMilliseconds(),
            TimeUtility.GetCurrentUnixTimestampMillis());
        // Nothing was given in this category, and its time is then the largest possible value, not
        // zero.
        Assert.Equal(long.MaxValue, items.GetLatestUpdateTime(ItemCategory.Badge));
    }

    [Fact]
    public void A_reload_but_not_the_first_load_tells_of_what_has_changed()
    {
        phone.Act(call => call.Give(call.Me, [new Reward { ItemId = Shirt, Qty = 1 }, new() { ItemId = Fruit, Qty = 1 }], Source.Gift));
        phone.Await(items.ForceLoadAsync());
        phone.Act(call => call.Give(call.Me, [new Reward { ItemId = Shirt, Qty = 2 }], Source.Gift));
        phone.Await(items.ForceLoadAsync());

        // The first load is silent. The second reports the new total 1 + 2 = 3 and leaves out the
        // fruit, whose stock is the same.
        Assert.Equal([$"item {Shirt} 3"], heard);
    }

    [Fact]
    public void An_item_that_comes_back_keeps_its_place_but_its_category_has_news()
    {
        items.Upsert(Shirt, 2);
        var got = items.GetLatestUpdateTime(ItemCategory.Fashion);
        // Lets the clock move on, since the last assertion needs a time strictly later than the
        // first.
        phone.Await(Wait.Seconds(1).AsTask());
        items.Upsert(Shirt, 1, keepUpdateTime: true);
        Assert.Equal(got, items.GetOrDefault(Shirt)!.UpdateTime);
        // The category's time is thus more than the latest time among its items: it rises even
        // when the item keeps its own.
        Assert.True(items.GetLatestUpdateTime(ItemCategory.Fashion) > got);
    }

    [Fact]
    public void A_cloak_that_the_server_refuses_is_undone_and_fetched_again()
    {
        phone.Act(call => call.Give(call.Me, [new Reward { ItemId = Shirt, Qty = 1 }], Source.Gift));
        // Loads the shirt first, so that the phone has an item to mark and the failure comes from
        // the stopped server alone.
        phone.Await(items.ForceLoadAsync());
        phone.StopServer();

        Assert.Throws<GrpcClientException>(() => phone.Await(items.UpdateItemCloak([Shirt], true)));

        Assert.Equal((false, 0), (items.GetOrDefault(Shirt)!.IsInsideCloak, items.CloakItemCount.CurrentValue));
        // After the failed call the phone can't rely on its own state, so the category is marked
        // for the next load.
        Assert.Equal([ItemCategory.Fashion], items.GetDirtyCategories());
    }
}
