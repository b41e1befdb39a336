namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Master;

/// <summary>An item's icon, name and type, with a note below the name.</summary>
public sealed class ItemSummary : Component
{
    [FromTemplate] CommonItem item = null!;
    [FromTemplate] Label itemNameLabel = null!;
    [FromTemplate] Label noteLabel = null!;
    [FromTemplate] Image typeIcon = null!;
    [FromTemplate] ItemTypeSpriteHolder typeSprites = null!;

    /// <param name="actions">Without them the icon is only a picture.</param>
    public void Show(ClientItemMst master, Size size, string note = "", int have = 0, RatioItemActions? actions = null)
    {
        item.Setup(master, actions?.Select, size);
        item.SetOptions(
            ItemShow.Background, actions == null ? ItemShow.None : ItemShow.WishButton, have >= 1 ? ItemShow.Get : ItemShow.None);
        item.SetFunctions(onWish: actions?.ToggleWish);
        item.SetProperties(actions?.WishOf(master.Id));
        itemNameLabel.Text = master.Name;
        noteLabel.Text = note;
        noteLabel.Node.Active = note != "";
        typeSprites.Show(typeIcon, master.Type);
    }
}
