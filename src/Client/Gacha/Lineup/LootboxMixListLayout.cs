/*
 * Shows a lineup in one scroll view as up to two groups, fashion and room items, and counts how
 * many of them the player owns. Setup comes first: it stores the callbacks and destroys the groups
 * of the lineup before. SetFashion and SetPot then each add a group, which is handed those
 * callbacks as it is made. The update methods go through whichever groups exist.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Proto;

/// <summary>The lineup's scrolling groups, and the counter of those items that the player owns.</summary>
public sealed class LootboxMixListLayout : Component
{
    [FromTemplate] ScrollView scrollRect = null!;
    [FromTemplate] LootboxMixListLayoutItem itemTemplate = null!;
    [FromTemplate] Label cautionLabel = null!;
    [FromTemplate] CollectCounter collectRoot = null!;
    [FromTemplate] Image headerLine = null!;
    [FromTemplate] float bottomPadding;

    LootboxMixListLayoutItem? fashionItem, potItem;
    Action<int, string>? onSelect;
    Func<int, string, bool>? isEquipped;

    IEnumerable<LootboxMixListLayoutItem> Groups => new[] { fashionItem, potItem }.OfType<LootboxMixListLayoutItem>();

    /// <param name="bottomPaddingOffset">Room for what covers the list's lower end.</param>
    public void Setup(string cautionText, int bottomPaddingOffset, Action<int, string>? onSelect, Func<int, string, bool>? isEquipped)
    {
        this.onSelect = onSelect;
        this.isEquipped = isEquipped;
        cautionLabel.Text = cautionText;
        cautionLabel.Node.Active = cautionText != "";
        var column = scrollRect.Content.Get<Column>()!;
        column.Insets = column.Insets with { Bottom = bottomPadding + bottomPaddingOffset };
        foreach (var group in Groups) group.Node.Destroy();
        fashionItem = potItem = null;
        scrollRect.ScrollTo(0);
    }

    public void SetFashion(bool displayTitle, IEnumerable<DisplayItems> items) =>
        fashionItem = AddItem(displayTitle, fashion: true, items, item => item.IsFashion);

    public void SetPot(bool displayTitle, IEnumerable<DisplayItems> items) =>
        potItem = AddItem(displayTitle, fashion: false, items, item => item.Category == ItemCategory.Pot);

    public void UpdateSelect()
    {
        foreach (var group in Groups) group.UpdateSelect();
    }

    /// <summary>
    /// Call it once both groups are set. With 3 of 5 fashion items and 1 of 2 room items owned, the
    /// counter gets 4 and 7.
    /// </summary>
    public void UpdateCollectStatus() => collectRoot.Show(
        Groups.Sum(group => group.GetCollectStatus().Got), Groups.Sum(group => group.GetCollectStatus().Total), headerLine);

    public void OnSwap(int selectedAvorinIndex)
    {
        // Room items keep the index they began with. The marks depend on the index, so they are
        // redrawn after it changes.
        fashionItem?.OnSwapAvorin(selectedAvorinIndex);
        UpdateSelect();
    }

    public void SetActiveCollectRoot(bool active) => collectRoot.Node.Active = active;

    /// <summary>Of each entry only the first item is listed.</summary>
    LootboxMixListLayoutItem? AddItem(bool displayTitle, bool fashion, IEnumerable<DisplayItems> entries, Func<DisplayParam, bool> belongs)
    {
        // Take comes before the filter: an entry that begins with a room item and goes on with
        // fashion is listed by SetPot alone.
        var items = entries.SelectMany(entry => entry.Items.Take(1)).Where(belongs).ToList();
        // The group's Setup reads the first item, so an empty list must not reach it.
        if (items.Count == 0) return null;

        var group = itemTemplate.Clone(scrollRect.Content);
        group.Setup(displayTitle, fashion, items, onSelect, isEquipped);
        return group;
    }
}
