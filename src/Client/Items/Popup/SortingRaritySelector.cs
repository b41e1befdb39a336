/*
 * Ties three rarities to toggles found under "N", "R" and "SR", so those node names must not
 * change.
 */
namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Proto;

public sealed class SortingRaritySelector() : SortingFilterSelector<ItemRarity>(ItemFilterType.Rarity)
{
    protected override IEnumerable<(ItemRarity, Q7Toggle)> FindChoices() =>
        [(ItemRarity.Normal, Toggle("N")), (ItemRarity.Rare, Toggle("R")), (ItemRarity.SuperRare, Toggle("SR"))];
}
