namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Master;

/// <summary>The last question before the ticket is spent on a tree.</summary>
[Screen(SubLayerType.PeloraTreePopupLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class PeloraTreePopupLayer : AbstractSubLayer
{
    [FromTemplate] Q7Image thumb = null!;
    [FromTemplate] Image rarity = null!;
    [FromTemplate] Label itemName = null!;
    [FromTemplate] Q7Button btnCorrect = null!;
    [FromTemplate] ItemRaritySpriteHolder rarityIcons = null!;

    /// <summary>Ends as cancelled unless the player confirms.</summary>
    public async Task ConfirmAsync(ClientItemMst item)
    {
        thumb.ShowLarge(item);
        rarityIcons.Show(rarity, item.Rarity);
        itemName.Text = item.Name;
        await btnCorrect.Clicked.FirstAsync(Gone);
        Close();
    }
}
