/*
 * Checks which packs the shop model offers and when it asks for its data again. Apply takes the
 * server's answer together with the current time in milliseconds, and ReloadObservable fires later
 * as TimeUtility moves on. The timed tests set the server time, run the phone, call
 * TimeUtility.Update and then count the reloads. TimeUtility is static, so they reset it before
 * and after use.
 */
namespace Client.Tests.Billing;

using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;

public sealed class VoziShopModelTests
{
    const long Now = 1_000_000;

    /// <summary>
    /// Start and end of zero mean no limit. The start belongs to the term and the end does not: a
    /// pack ending at Now is already gone.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, true)]
    [InlineData(Now, Now + 1, 1, true)]
    [InlineData(1, Now, 1, false)]
    [InlineData(Now + 1, Now + 2, 1, false)]
    [InlineData(0, 0, 0, false)]
    public void A_pack_is_offered_within_its_term_if_it_has_products(long start, long end, int products, bool isOffered)
    {
        using var phone = Headless.Start();
        using var model = new VoziShopModel(null!, null!);

        model.Apply(new VoziShopInfo { VoziPackShopInfoList = { Packs(start, end, products) } }, Now);

        Assert.Equal(isOffered, model.PackageInfos.Count == 1);
    }

    [Fact]
    public void A_terms_end_asks_for_a_reload_five_seconds_later_unless_the_offer_has_been_replaced()
    {
        using var phone = Headless.Start();
        using var model = new VoziShopModel(null!, null!);
        TimeUtility.Reset();
        TimeUtility.UpdateServerTime(Now);
        var reloads = 0;
        model.ReloadObservable.Subscribe(_ => reloads++);
        model.Apply(new VoziShopInfo { VoziPackShopInfoList = { Packs(1, Now + 500, products: 1) } }, Now);
        // This second answer replaces the first. The old offer would have asked at 0.5 + 5 = 5.5
        // seconds, so silence at 6.5 proves it was dropped; the new one asks at 2 + 5 = 7.
        model.Apply(new VoziShopInfo { LimitedPackShopInfoList = { Packs(1, Now + 2000, products: 1) } }, Now);

        phone.Run(6.5);
        TimeUtility.Update();
        Assert.Equal(0, reloads);
        phone.Run(1);
        TimeUtility.Update();
        Assert.Equal(1, reloads);
        TimeUtility.Reset();
    }

    [Fact]
    public void A_new_day_asks_for_a_reload_and_so_does_an_offer_that_ends_with_the_old_one()
    {
        using var phone = Headless.Start();
        using var model = new VoziShopModel(null!, null!);
        var midnight = TimeUtility.UtcDateTimeToServerTime(new DateTime(2027, 1, 14).ToUtc());
        TimeUtility.Reset();
        TimeUtility.UpdateServerTime(midnight - 1000);
        var reloads = 0;
        model.ReloadObservable.Subscribe(_ => reloads++);
        model.Apply(new VoziShopInfo { VoziPackShopInfoList = { Packs(1, midnight, products: 1) } }, midnight - 1000);

        // The day changes after one second, which gives the first reload. The offer ends at that
        // same moment and asks five seconds later, at 6, so the second reload is there by 7.
        phone.Run(2);
        TimeUtility.Update();
        Assert.Equal(1, reloads);
        phone.Run(5);
        TimeUtility.Update();
        Assert.Equal(2, reloads);
        TimeUtility.Reset();
    }

    static PackShopInfo Packs(long start, long end, int products) => new()
    {
        Term = new Term { StartTime = start, EndTime = end },
        ProductInfoList = { Enumerable.Repeat(new PackProductInfo(), products) },
    };
}
