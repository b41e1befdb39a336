namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>An item with its stock, its marks, and a frame for each avatar that wears it.</summary>
public sealed class DressupItemCell : ItemCell
{
    /// <summary>Of the frame of the avatar that isn't being dressed.</summary>
    const float OtherAlpha = 0.4f;

    /// <summary>When both wear the item, the second frame lies this far inside the first.</summary>
    const float InnerInset = 6;

    [FromTemplate] Node stock = null!;
    [FromTemplate] Label stockLabel = null!;
    [FromTemplate] Image firstFrame = null!, secondFrame = null!;
    [FromTemplate] Node sample = null!, get = null!, voziBonus = null!, favoriteIcon = null!, presentItemText = null!;

    public void Setup(DisplayItem item, Action<string> onSelect) =>
        Setup(item.Id, item.category, item.CharacterCreateMode ? ItemRarity.None : item.rarity, item.attributes, onSelect: onSelect);

    public void UpdateInfo(DisplayItem item)
    {
        stock.Active = !item.CharacterCreateMode && item.haveCount.Stock > 0;
        stockLabel.Text = $"x{item.haveCount.Stock}";
        sample.Active = item.isSample;
        get.Active = item.isSample && item.isGet;
        voziBonus.Active = item.attributes.Contains(ItemAttribute.VoziBonus);
        favoriteIcon.Active = item.isGet && !item.isSample && item.isFavorite;
        presentItemText.Active = item.isSample && item.isPresentItem;

        var selected = item.GetSelectIndex();
        ShowFrame(firstFrame, item.enableFrame.First && item.equipped.First, isFaint: selected == 2);
        ShowFrame(secondFrame, item.enableFrame.Second && item.equipped.Second, isFaint: selected == 1);
        secondFrame.Box.Grow = new(firstFrame.Node.Active ? -2 * InnerInset : 0);
    }

    static void ShowFrame(Image frame, bool isWorn, bool isFaint)
    {
        frame.Node.Active = isWorn;
        frame.Color = frame.Color with { A = isFaint ? OtherAlpha : 1 };
    }
}
