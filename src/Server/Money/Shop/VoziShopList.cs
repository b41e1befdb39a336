/*
 * Builds the shop reply for the acting player from the content's sections. Describe walks the
 * sections, drops those without a run and hands the others by kind to Main, Passes or Packs.
 * Prices, Vozi and obstacles come from VoziWares, bonus progress and icons from MonthBonus, so the
 * cells follow the same rules as a purchase.
 */
namespace Varnel.Ostrel.Server.Money;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.MonthTotalBonus;
using Varnel.Ostrel.Server.World;
using Kind = Varnel.Ostrel.Proto.Content.VoziSection.Types.Kind;

/// <summary>The Vozi shop as one player sees it.</summary>
static class VoziShopList
{
    public static VoziShopInfo Describe(Call call)
    {
        var shop = new VoziShopInfo
        {
            MonthTotalBonusProgress = new ProgressInfo(MonthBonus.Steps(call)) { MonthTotalAmount = MonthBonus.Total(call) },
            SubscriptionInfo = Pass.Describe(call),
        };
        foreach (var section in call.Content.All<VoziSection>())
        {
            // A limited section has no run until VoziWares.Fill has noted its opening for the
            // player, nor once its hours are over.
            if (VoziWares.RunOf(call, section) is not { } run) continue;

            switch (section.Kind)
            {
                // Main and time sale have a single place in the reply, so a later running section
                // replaces an earlier one, while the other kinds add up.
                case Kind.Main: shop.MainVoziShopInfo = Main(call, section, run); break;
                case Kind.Passes: shop.SubscriptionShopInfoList.AddRange(Passes(call, section)); break;
                case Kind.Limited: shop.LimitedPackShopInfoList.Add(Packs(call, section, run)); break;
                case Kind.Packs or Kind.ExclusiveTickets: shop.VoziPackShopInfoList.Add(Packs(call, section, run)); break;

                // Its cell can't say that it is sold out.
                case Kind.TimeSale when VoziWares.WareOf(call, section, section.Products[0]).Obstacle is null:
                    // The first product alone decides whether the sale appears, so the section
                    // needs at least one. With an obstacle no case matches, and the section is
                    // left out.
                    shop.VoziSaleShopInfo = Packs(call, section, run);
                    break;
            }
        }
        return shop;
    }

    static MainVoziShopInfo Main(Call call, VoziSection section, Period run) => new()
    {
        BannerInfo = new BannerInfo { ImageUrl = section.BannerUrl },
        Term = TermOf(run),
        IncreaseType = VoziWares.IncreaseOf(call, section).Type,
        ProductInfoList =
        {
            section.Products.Select((product, index) =>
            {
                // The ware holds the increased amounts, the product the plain ones. With 1000 paid
                // and 200 free Vozi at 100 percent, the ware has 1400 free: the cell's name is
                // 2600 and its base name 1200.
                var ware = VoziWares.WareOf(call, section, product);
                return new MainVoziProductInfo
                {
                    ProductInfo = ware.Info,
                    ProductName = $"{ware.PaidVozi + ware.FreeVozi}",
                    BaseProductName = $"{product.PaidVozi + product.FreeVozi}",
                    Price = ware.Price,
                    PaidAmount = ware.PaidVozi,
                    FreeAmount = ware.FreeVozi,
                    MonthTotalBonusReachIconUrl = MonthBonus.ReachIcon(call, ware.Price),
                    Tag = product.Tag,
                    VoziThumbType = (MainVoziThumbType)index,
                };
            }),
        },
    };

    /// <summary>
    /// A pass that can't be bought now, such as one already running, stays listed but loses its
    /// bonus icon.
    /// </summary>
    static IEnumerable<SubscriptionProductInfo> Passes(Call call, VoziSection section) =>
        from product in section.Products
        let ware = VoziWares.WareOf(call, section, product)
        select new SubscriptionProductInfo
        {
            ProductInfo = ware.Info,
            ProductName = ware.Name,
            Price = ware.Price,
            BannerUrl = product.PictureUrl,
            MonthTotalBonusReachIconUrl = ware.Obstacle is null ? MonthBonus.ReachIcon(call, ware.Price) : "",
        };

    static PackShopInfo Packs(Call call, VoziSection section, Period run) => new()
    {
        ShopId = section.Id,
        BannerInfo = new BannerInfo { ImageUrl = section.BannerUrl },
        Term = TermOf(run),
        IsExclusiveTicket = section.Kind == Kind.ExclusiveTickets,
        ProductInfoList = { section.Products.Select(product => Pack(call, section, product, run)) },
    };

    /// <summary>A cell of exclusive tickets shows their number and the saving where others show Vozi.</summary>
    static PackProductInfo Pack(Call call, VoziSection section, VoziProduct product, Period run)
    {
        // For tickets the first reward's quantity takes the place of paid Vozi, so that reward is
        // skipped in the list below. Rewards of 10 tickets and one other item give a PaidAmount of
        // 10 and a list with just the other item. Such a product must have a reward.
        var isTickets = section.Kind == Kind.ExclusiveTickets;
        // With a limit of 0, Remaining also gives 0, and only the Unlimited type tells this from a
        // pack that is used up. A limit of 3 with 2 bought leaves 1.
        return new PackProductInfo
        {
            ProductInfo = VoziWares.WareOf(call, section, product).Info,
            ProductName = product.Name,
            Price = product.Price,
            LimitCountResetType = product.Limit == 0 ? PackLimitCountResetType.Unlimited : product.Reset,
            BuyRemainCount = VoziWares.Remaining(call, product, run),
            BannerUrl = product.PictureUrl,
            RewardItemList = { product.Rewards.Skip(isTickets ? 1 : 0) },
            PaidAmount = isTickets ? product.Rewards[0].Qty : product.PaidVozi,
            FreeAmount = isTickets ? product.Saving : product.FreeVozi,
            MonthTotalBonusReachIconUrl = MonthBonus.ReachIcon(call, product.Price),
            LimitedProductTerm = TermOf(run),
        };
    }

    /// <summary>
    /// A run without bounds is sent as an empty term, with neither time set.
    /// </summary>
    static Term TermOf(Period run) => run == Period.Always ? new Term() : new Term { StartTime = run.Start, EndTime = run.End };
}
