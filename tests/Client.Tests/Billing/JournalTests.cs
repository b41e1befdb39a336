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

    [Theory]
    [InlineData(Product, false)]
    [InlineData("vozi_620", true)]
    public void An_unknown_order_is_closed_unless_another_player_waits_for_it(string theirProduct, bool isClosed)
    {
        using var phone = Headless.Start();
        var theirs = Record(Other);
        theirs.productId = theirProduct;
        Store(theirs);

        Assert.Equal(isClosed, new PurchaseManager(layers: null!) { UserMid = Me }.ProcessPurchase(Ordered()));
        Assert.Empty(Assert.Single(Stored()).receipt);
    }

    static BillingPurchaseParam Record(long mid, long age = 0) =>
        new() { mid = mid, productId = Product, createUnixTime = DateUtil.getCurrenctnixTime() - age };

    static StoreProduct Ordered(bool isPending = false) => new(Product, isSubscription: false, listing: null)
    {
        Order = new() { Receipt = $"{Convert.ToBase64String(new Receipt { OrderId = "1", Pending = isPending }.ToByteArray())}.signed" },
    };

    static void Store(params BillingPurchaseParam[] records) => Prefs.Set(
        BillingPurchaseParamManager.BILLING_PURCHASE_PARAM_LIST_KEY, Json.Write(new BillingPurchaseParamList { list = [.. records] }));

    static List<BillingPurchaseParam> Stored()
    {
        var journal = new BillingPurchaseParamManager(new EmptyLogger());
        journal.Load();
        return [.. journal.Where(_ => true)];
    }
}
