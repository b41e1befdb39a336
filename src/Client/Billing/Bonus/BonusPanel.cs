/*
 * Fills one panel with either an effect or an item. ShowItem builds on ShowEffect for the frame
 * and the label, then chooses between two picture slots and sets the rarity and type icons.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>One effect or item of a bonus step, on the frame that the server sends for it.</summary>
public sealed class BonusPanel : Component
{
    [FromTemplate] Q7RawImage frame = null!;
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Label label = null!;
    [FromTemplate] Q7Image icon = null!;
    [FromTemplate] Node item = null!;
    [FromTemplate] Q7Image thum = null!;
    [FromTemplate] Image rarity = null!;
    [FromTemplate] Image typeIcon = null!;
    [FromTemplate] ItemRaritySpriteHolder rarityIcons = null!;
    [FromTemplate] ItemTypeSpriteHolder itemTypeIcons = null!;

    public Observable<Unit> Clicked => button.Clicked;

    /// <summary>Without it taps reach what lies below.</summary>
    public bool IsTappable { set => button.Node.Active = value; }

    /// <summary>
    /// Leaves the icon and item nodes as they are, so for an effect the template's own state
    /// decides whether they show.
    /// </summary>
    public void ShowEffect(string frameUrl, string text)
    {
        frame.SetTextureAsync(frameUrl, setNativeSize: false);
        label.Text = text;
    }

    public void ShowItem(string frameUrl, ClientItemMst master, int count)
    {
        var isTicket = master.Category == ItemCategory.GachaTicket;
        var isInvitation = master.Type == ItemType.FunctionShopInvitation;
        // The master data picks text size and counter: three tickets read 3枚, three of another
        // item 3個, and an invitation shows its name without a count.
        ShowEffect(frameUrl,
            isTicket ? $"<size=18>{master.Name}</size>\n{count}枚"
            : isInvitation ? $"<size=24>{master.Name}</size>"
            : $"<size=15>{master.Name}</size>\n{count}個");

        // Exactly one slot is active: tickets and invitations use the plain icon, the rest the
        // item node. The thumbnail below is loaded only into the active one.
        icon.Node.Active = isTicket || isInvitation;
        item.Active = !icon.Node.Active;
        (item.Active ? thum : icon).SetItemThumbnailAsync(IconSize.S, master.Id, setNativeSize: false, variant: "");
        rarityIcons.Show(rarity, master.Rarity);
        itemTypeIcons.Show(typeIcon, master.Type);
    }
}
