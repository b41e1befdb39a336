/*
 * Shows one entry of the chosen fruit, or the button for adding another when the index lies past
 * the last entry. Initialize stores the lookup and wires the buttons once; UpdateData then fills
 * the row for an index, and may do so again with another one. The row holds no amount itself: a
 * click goes to the callbacks, and the new amount comes back through the next UpdateData.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;

/// <summary>A chosen fruit, whose buttons keep its amount between one and all that are owned; or the offer to add one.</summary>
public sealed class ExchangeEventTicketLayoutItem : Component, IListItem
{
    const int IncreaseMultiNum = 10;

    [FromTemplate] Node itemRoot = null!;
    [FromTemplate] Q7Button plusButton = null!, deleteButton = null!;
    [FromTemplate] Q7Button increaseButton = null!, decreaseButton = null!, increaseMultiButton = null!, decreaseMultiButton = null!;
    [FromTemplate] ItemCell itemCell = null!;
    [FromTemplate] Label itemNameText = null!, ownText = null!, cntText = null!;
    [FromTemplate] Q7Image typeIcon = null!;
    [FromTemplate] ItemTypeSpriteHolder itemTypeIcons = null!;

    Func<int, SelectedItemInfo?> getElement = null!;
    FruitRowActions actions = null!;

    (Q7Button Button, int Change)[] Steps =>
        [(increaseButton, 1), (increaseMultiButton, IncreaseMultiNum), (decreaseButton, -1), (decreaseMultiButton, -IncreaseMultiNum)];

    public void Initialize(Func<int, SelectedItemInfo?> getElement, FruitRowActions actions)
    {
        this.getElement = getElement;
        this.actions = actions;
        // The handlers read CurrentItemId at the click, not here, so a row that has been filled
        // again acts on the fruit it shows now.
        foreach (var (button, change) in Steps)
            button.Clicked.Subscribe(_ => actions.VaryAmount(itemCell.CurrentItemId, change)).AddTo(this);
        deleteButton.Clicked.Subscribe(_ => actions.Delete(itemCell.CurrentItemId)).AddTo(this);
        plusButton.Clicked.Subscribe(_ => actions.Add()).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        var element = getElement(index);
        itemRoot.Active = element is not null;
        plusButton.Node.Active = element is null;
        if (element is not var (master, have, selected)) return true;

        itemCell.Setup(master.Id, master.Category, master.Rarity, master.Attributes, onSelect: actions.OpenDetail);
        itemNameText.Text = master.Name;
        itemTypeIcons.Show(typeIcon, master.Type);
        ownText.Text = $"所持数：{master.Category.ToDetailCountString(have)}";
        cntText.Text = $"{selected}";
        // The range is kept here, since the model just adds the change. With 5 chosen of 12, +1
        // gives 6 and -1 gives 4, so both are enabled; +10 gives 15 and -10 gives -5, so both are
        // disabled.
        foreach (var (button, change) in Steps) button.Interactable = selected + change >= 1 && selected + change <= have;
        return true;
    }
}
