/*
 * Checks how stored purchase attempts are loaded and how a store order is matched with them. A
 * test starts the headless phone, writes records as JSON text into Prefs, hands orders to a
 * PurchaseManager, and reads the records back through a newly made BillingPurchaseParamManager.
 * Prefs is thus the state that both sides share, and what is asserted is what was really saved.
 */
namespace Client.Tests.Billing;

using Engine;
using Google.Protobuf;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Proto.Platform;

public sealed class JournalTests
{
    const string Product = "vozi_120";
    const long Me = 7, Other = 8, Week = 604_800;

    /// <summary>
    /// Both limits are tried on their edge. A record one second short of a week stays and one of
    /// exactly a week goes; 49 records stay whole, while 50 are cut down to 20.
    /// </summary>
    [Theory]
    [InlineData(1, Week - 1, 1)]
    [InlineData(1, Week, 0)]
    [InlineData(49, 0, 49)]
    [InlineData(50, 0, 20)]
    public void Loading_drops_what_is_too_old_or_too_many(int count, long age, int kept)
    {
        using var phone = Headless.Start();
        Store([.. Enumerable.Range(0, count).Select(_ => Record(Me, age))]);

        Assert.Equal(kept, Stored().Count);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"list\":null}")]
    [InlineData("{\"list\":[{")]
    public void A_text_that_is_no_journal_counts_as_an_empty_one(string text)
    {
        using var phone = Headless.Start();
        Prefs.Set(BillingPurchaseParamManager.BILLING_PURCHASE_PARAM_LIST_KEY, text);

        Assert.Empty(Stored());
    }

    /// <summary>
    /// Five reports of the same paid order each start a charge and raise retryCount, and return
    /// false to keep the order open. The sixth starts no charge, returns true, reports
    /// FORCED_COMPLETE and removes the record. The pending report before them leaves both counts
    /// alone.
    /// </summary>
    [Fact]
    public void The_sixth_report_of_a_paid_order_closes_it_and_pending_ones_are_not_counted()
    {
        using var phone = Headless.Start();
        Store(Record(Me));
        var driver = new PurchaseManager(layers: null!) { UserMid = Me };
        var charges = 0;
        List<PurchaseErrorCode> statuses = [];
        driver.StartChargeObservable.Subscribe(_ => charges++);
        driver.OnBillingPurchaseStatesChanged.Subscribe(status => statuses.Add(status.Status));

        Assert.False(driver.ProcessPurchase(Ordered(isPending: true)));
        for (var i = 0; i < 5; i++) Assert.False(driver.ProcessPurchase(Ordered()));
        Assert.Equal(5, Assert.Single(Stored()).retryCount);
        Assert.True(driver.ProcessPurchase(Ordered()));

        Assert.Equal(5, charges);
        Assert.Equal([PurchaseErrorCode.FORCED_COMPLETE], statuses);
        Assert.Empty(Stored());
    }

    /// <summary>
    /// The order stays open only in the first case, where the other player's record has the same
    /// product and the order names a buyer. In all three cases that record's receipt must stay
    /// empty, so the order is not tied to it.
    /// </summary>
    [Theory]
    [InlineData(Product, "them", false)]
    [InlineData(Product, "", true)]
    [InlineData("vozi_620", "them", true)]
    public void An_unknown_order_is_closed_unless_another_player_waits_for_it(string theirProduct, string buyer, bool isClosed)
    {
        using var phone = Headless.Start();
        var theirs = Record(Other);
        theirs.productId = theirProduct;
        Store(theirs);

        Assert.Equal(isClosed, new PurchaseManager(layers: null!) { UserMid = Me }.ProcessPurchase(Ordered(buyer: buyer)));
        Assert.Empty(Assert.Single(Stored()).receipt);
    }

    [Fact]
    public void A_cancelled_purchase_does_not_claim_another_players_order()
    {
        using var phone = Headless.Start();
        Store(Record(Me), Record(Other));
        var driver = new PurchaseManager(layers: null!) { UserMid = Me };

        // Six rounds are one more than a paid order needs to be forced closed, so a false on the
        // last shows that these reports are not counted.
        for (var i = 0; i < 6; i++) Assert.False(driver.ProcessPurchase(Ordered(buyer: "them")));

        Assert.Equal(["", ""], Stored().Select(record => record.receipt));
    }

    [Theory]
    [InlineData(true, "unreadable", false, "stalled")]
    [InlineData(false, null, true, "FAILED")]
    public void An_order_that_makes_no_sense_ends_the_attempt_and_keeps_its_record(
        bool isRegistered, string? receipt, bool isClosed, string outcome)
    {
        using var phone = Headless.Start();
        Store(Record(Me));
        var driver = new PurchaseManager(layers: null!) { UserMid = Me };
        List<string> heard = [];
        driver.StartChargeObservable.Subscribe(_ => heard.Add("charge"));
        driver.OnPurchaseStalled.Subscribe(_ => heard.Add("stalled"));
        driver.OnBillingPurchaseStatesChanged.Subscribe(status => heard.Add($"{status.Status}"));
        var product = new StoreProduct(Product, isSubscription: false, listing: null) { IsRegistered = isRegistered };
        // A null receipt in the test data means a readable one, so the second case fails because
        // the product is not registered.
        product.Order = new() { Receipt = receipt ?? Ordered().Receipt };

        Assert.Equal(isClosed, driver.ProcessPurchase(product));
        Assert.Equal([outcome], heard);
        Assert.Single(Stored());
    }

    static BillingPurchaseParam Record(long mid, long age = 0) =>
        new() { mid = mid, productId = Product, createUnixTime = DateUtil.getCurrenctnixTime() - age };

    static StoreProduct Ordered(bool isPending = false, string buyer = "") => new(Product, isSubscription: false, listing: null)
    {
        Order = new() { Receipt = $"{Convert.ToBase64String(new Receipt { Buyer = buyer, Pending = isPending }.ToByteArray())}.signed" },
    };

    static void Store(params BillingPurchaseParam[] records) => Prefs.Set(
        BillingPurchaseParamManager.BILLING_PURCHASE_PARAM_LIST_KEY, Json.Write(new BillingPurchaseParamList { list = [.. records] }));

    /// <summary>
    /// Loading applies the age and count limits, so the result is what survives them, not the raw
    /// stored text.
    /// </summary>
    static List<BillingPurchaseParam> Stored()
    {
        var journal = new BillingPurchaseParamManager(new EmptyLogger());
        journal.Load();
        return [.. journal.Where(_ => true)];
    }
}
