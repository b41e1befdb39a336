namespace Varnel.Ostrel.Server.Money;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Server.World;

/// <summary>Something sold for money, as the acting player would get it now. The platform's store knows it by the same id.</summary>
public sealed record Ware(string Id, string Name, int Price)
{
    public const string NotOnSale = "この商品は販売期間外です";

    public string ShopId { get; init; } = "";
    public int PaidVozi { get; init; }
    public int FreeVozi { get; init; }

    /// <summary>More than 0 makes it a subscription.</summary>
    public int PassDays { get; init; }

    /// <summary>Noted with the charge number, so that a payment which comes late still brings what the player saw.</summary>
    public IReadOnlyList<Reward> Goods { get; init; } = [];
    public IReadOnlyList<Reward> SecondHelping { get; init; } = [];
    public Source Source { get; init; } = new("zuショップ", ItemHistoryGetFilterType.GetShop);

    /// <summary>Why the player can't buy it now; null if they can. What has been paid is delivered all the same.</summary>
    public string? Obstacle { get; init; }

    /// <summary>Runs when its payment has been put off.</summary>
    public Action? OnHold { get; init; }

    /// <summary>Runs once, when it has been paid and its goods are booked.</summary>
    public Action<Charge>? OnSold { get; init; }

    /// <summary>The permit tells how many Vozi the player has seen.</summary>
    public ProductInfoV2 Info => new()
    {
        ProductId = Id,
        Q7ProductId = Id,
        ShopId = ShopId,
        Permit = new PurchasePermit { SaleItemKey = $"{PaidVozi + FreeVozi}" },
    };

    public DirectProductInfo Direct => new() { ProductInfo = Info, ProductName = Name, Price = Price };

    public static IEnumerable<Ware> All(Call call) => Hooks.Of<IWareSource>().SelectMany(source => source.Wares(call));

    /// <summary>An increase that the player has seen may be over.</summary>
    public bool Keeps(PurchasePermit? permit) => !int.TryParse(permit?.SaleItemKey, out var seen) || seen <= PaidVozi + FreeVozi;

    public static Ware? Find(Call call, string id) => All(call).FirstOrDefault(ware => ware.Id == id);
}
