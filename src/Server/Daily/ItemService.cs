namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>What players learn of an item beyond its master record, and the catalog's front page.</summary>
public sealed class ItemService(World world) : Item.ItemBase
{
    const int TopPicks = 3, CategoryPicks = 4;

    /// <summary>How to come by what no shop sells. Clients show such a text in place of the shops.</summary>
    static readonly Dictionary<ItemType, string> sources = new()
    {
        [ItemType.Fruit] = "ペローラツリーの収穫で手に入ります",
        [ItemType.FruitBadge] = "同じ木の実を集めると作れます",
        [ItemType.CurrencyZorido] = "お世話やリサイクルで手に入ります",
    };

    public override Task<ItemDetail> GetDetailInfo(ItemId request, ServerCallContext context) => world.Run(context, call =>
    {
        var item = call.Item(request.Id);
        var wishId = call.Content.SetOf(item).Id;
        return call.Gather(call.Me, new ItemDetail
        {
            Id = item.Id,
            WishCount = call.All<ItemMarks>().Count(marks => marks.Wishes.Exists(wish => wish.ItemId == wishId)),
            ItemReleaseDate = item.StartAt,
            GetFlowMessage = sources.GetValueOrDefault(item.Type, ""),
        });
    });

    /// <summary>The newest goods, the rarest of them first. None is picked twice.</summary>
    public override Task<PickupItemReply> GetPickupItem(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        var goods = call.Content.Items.Values
            .Where(item => item is { IsPresent: true, Category: not ItemCategory.PelorinFruit })
            .Where(item => item.StartAt <= call.Now && !item.Id.StartsWith("0000", StringComparison.Ordinal))
            .OrderByDescending(item => item.StartAt).ThenByDescending(item => item.Rarity).ThenBy(item => item.Id, StringComparer.Ordinal)
            .ToList();
        return new PickupItemReply
        {
            TopIdList = { goods.Take(TopPicks).Select(item => item.Id) },
            FashionIdList = { Pick(ItemCategory.Fashion) },
            PotIdList = { Pick(ItemCategory.Pot) },
        };

        IEnumerable<string> Pick(ItemCategory category) =>
            goods.Skip(TopPicks).Where(item => item.Category == category).Take(CategoryPicks).Select(item => item.Id);
    });
}
