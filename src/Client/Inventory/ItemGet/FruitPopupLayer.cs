/*
 * Fills the popup with an item's card and amount, registers the caller's follow-up for the closing
 * and plays a jingle, all in one Setup call.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto.Master;

/// <summary>Presents a harvested fruit.</summary>
[Screen(SubLayerType.FruitPopupLayer, LayerType.Front, LayerStyle.Popup)]
public sealed class FruitPopupLayer : AbstractSubLayer
{
    const float Width = 648, Height = 760, HeightWithAttention = 880;

    [FromTemplate] ItemCard card = null!;
    [FromTemplate] Box content = null!;
    [FromTemplate] Node attention = null!;

    public void Setup(ClientItemMst master, int amount, bool isNew, bool showAttention, Action? onFinish)
    {
        OnCloseAction(onFinish);
        card.Show(master, master.Name, $"x{amount}", isNew);
        attention.Active = showAttention;
        // The attention note needs 120 more units of height, 880 instead of 760.
        content.Grow = new(Width, showAttention ? HeightWithAttention : Height);
        PlayJingle(JingleType.ItemGetNormal.ToName());
    }
}
