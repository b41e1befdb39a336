/*
 * Makes the item and theme tables that the benchmarks load instead of real ones. Items and Themes
 * take the same count and both name items through IdOf, so the themes refer to items that exist as
 * long as both get the same count.
 */
namespace Client.Bench;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A player who has 20,000 items of 1,700 themes.</summary>
static class BigCollection
{
    public const int Count = 20_000, ThemeSize = 12;

    static readonly ItemType[] types =
        [ItemType.Tops, ItemType.Bottoms, ItemType.Onepiece, ItemType.Shoes, ItemType.AccessoryHead, ItemType.Eye];

    public static ClientItemMstReply Items(int count = Count)
    {
        // The fixed seed gives the same items in each run and process, which keeps the
        // measurements comparable.
        var random = new Random(1);
        return new()
        {
            ItemList =
            {
                Enumerable.Range(0, count).Select(number => new ClientItemMst
                {
                    Id = IdOf(number),
                    Name = $"きらきらのふく {number}",
                    Category = ItemCategory.Fashion,
                    Type = types[random.Next(types.Length)],
                    Rarity = (ItemRarity)random.Next(1, 4),
                    Order = random.Next(100),
                    StartAt = 1 + random.Next(1000),
                    IsPresent = true,
                    Colors = { ((ColorType)random.Next(16)).ToString() },
                }),
            },
        };
    }

    /// <summary>
    /// Chunks of 12 make 1,667 themes of 20,000 items, the last with the 8 that remain.
    /// </summary>
    public static ItemThemeDataReply Themes(int count = Count) => new()
    {
        ThemeList =
        {
            Enumerable.Range(0, count).Chunk(ThemeSize).Select((numbers, theme) => new ItemTheme
            {
                Id = $"t{theme}", Name = $"テーマ {theme}", StartAt = 1 + theme, StoreList = { new StoreInfo { Id = $"s{theme}" } },
                ItemIdList = { numbers.Select(IdOf) },
            }),
        },
    };

    /// <summary>
    /// Number 25 gives 1001 + 25 / 12 = 1003 and 25 % 12 = 1, so "1003-1-001-F". Items of one theme
    /// share the first part.
    /// </summary>
    static string IdOf(int number) => $"{1001 + number / ThemeSize}-1-{number % ThemeSize:000}-F";
}
