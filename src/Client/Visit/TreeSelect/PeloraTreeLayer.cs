namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Master;

/// <summary>The trees on offer, and how long the ticket lasts.</summary>
[Screen(SubLayerType.PeloraTreeLayer, LayerType.Back)]
public sealed class PeloraTreeLayer : AbstractSubLayer
{
    [FromTemplate] Label expireLabel = null!;
    [FromTemplate] ItemCell itemPrefab = null!;

    public override bool IgnoreBack => true;

    /// <param name="isOwnItem">Such a tree is marked, but can be chosen again.</param>
    public void Setup(IEnumerable<ClientItemMst> trees, long expireTime, Func<string, bool> isOwnItem, Action<ClientItemMst> onSelect)
    {
        expireLabel.Text = TimeExtention.FormatTimeUntil(expireTime, FormatTimeFlag.OmitHead);
        foreach (var (cell, tree) in itemPrefab.Repeat(trees))
        {
            cell.Setup(tree.Id, tree.Category, tree.Rarity, tree.Attributes, onSelect: _ => onSelect(tree));
            cell.Node.Find("get")!.Active = isOwnItem(tree.Id);
        }
    }
}
