namespace Varnel.Ostrel.Presents;

/// <summary>Asks where items are to come from. It shows the entries that have a callback; after a choice the caller closes it.</summary>
[Screen(SubLayerType.PresentSelectLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class PresentSelectLayer : AbstractSubLayer
{
    [FromTemplate] PresentSelectLayerContents wishContents = null!;
    [FromTemplate] PresentSelectLayerContents giveContents = null!;

    public void Setup(
        Action? onTapMyInventory = null, Action? onTapMyDoubleItem = null, Action? onTapMyWish = null,
        Action? onTapFriendWishList = null, Action? onTapFriendDoubleItem = null, Action? onTapFriendFruitCollection = null)
    {
        wishContents.Setup(
            hasTitle: false, onTapMyInventory, onTapMyDoubleItem, onTapMyWish, onTapFriendWishList, onTapFriendDoubleItem,
            onTapFriendFruitCollection);
        giveContents.Node.Active = false;
    }

    /// <summary>Two groups: what the player would like to get, and what they could give.</summary>
    public void SetupForExchangeItem(Action? onTapMyWish, Action? onTapFriendDoubleItem, Action? onTapMyDoubleItem, Action? onTapFriendWish)
    {
        giveContents.Node.Active = true;
        wishContents.Setup(hasTitle: true, myWish: onTapMyWish, friendDoubleItem: onTapFriendDoubleItem);
        giveContents.Setup(hasTitle: true, myDoubleItem: onTapMyDoubleItem, friendWish: onTapFriendWish);
    }
}
