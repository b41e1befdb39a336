namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The block of a fruit's detail that shows the tree on which it grows.</summary>
public sealed class ItemDetailFruit : Component
{
    [FromTemplate] Q7Button thumbButton = null!;
    [FromTemplate] Q7Image treeThumb = null!;
    [FromTemplate] Label treeNameText = null!;

    public Observable<Unit> SelectTreeObservable => thumbButton.Clicked;

    public void Setup(ClientItemMst tree)
    {
        treeThumb.ShowSmall(tree.Id, ItemCategory.Pot);
        treeNameText.Text = tree.Name;
    }
}
