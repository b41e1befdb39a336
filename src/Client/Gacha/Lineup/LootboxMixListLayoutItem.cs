/*
 * Builds one titled group of icons and keeps the display index that its taps and its selection
 * marks refer to. Setup fills the grid once per clone, as icons are only ever added; the layout
 * then changes the index with OnSwapAvorin and redraws with UpdateSelect.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;

/// <summary>The lineup's fashion, or its room items: a title and a grid of icons.</summary>
public sealed class LootboxMixListLayoutItem : Component
{
    [FromTemplate] Node titleRoot = null!, fashionIcon = null!, potIcon = null!;
    [FromTemplate] Label categoryLabel = null!;

    /// <summary>A place in the grid, with a <see cref="CommonItem"/> on it.</summary>
    [FromTemplate] Node slotTemplate = null!;

    readonly List<CommonItem> icons = [];
    Func<int, string, bool>? isEquipped;
    int selectedDisplayId;

    public void Setup(
        bool displayTitle, bool fashion, IReadOnlyList<DisplayParam> items, Action<int, string>? onSelect,
        Func<int, string, bool>? isEquipped)
    {
        this.isEquipped = isEquipped;
        Node.Active = true;
        titleRoot.Active = displayTitle;
        fashionIcon.Active = fashion;
        potIcon.Active = !fashion;
        categoryLabel.Text = fashion ? "ファッション" : "ネスタヴァル";
        // One index serves the whole group, taken from the first item; the list must not be empty.
        selectedDisplayId = items[0].DisplayId;
        foreach (var item in items)
        {
            var slot = slotTemplate.Spawn(slotTemplate.Parent);
            slot.Name = item.ItemId;
            var icon = slot.Children[0].Get<CommonItem>()!;
            // The index is read at the tap, not here, so after a swap to 1 the same icon reports
            // 1.
            icon.Setup(item.ItemId, item.Category, item.Rarity, item.Attributes, id => onSelect?.Invoke(selectedDisplayId, id), Size.X104,
                margin: 0);
            icon.SetOptions(ItemShow.Background, item.UserStock >= 1 ? ItemShow.Get : ItemShow.None);
            icons.Add(icon);
            new Sequence(slot).Then(slot.TweenScale(new(1.1f), 0.1).Delay(0.1)).Then(slot.TweenScale(Vector3.One, 0.1));
        }
        UpdateSelect();
    }

    public void UpdateSelect()
    {
        if (isEquipped == null) return;
        foreach (var icon in icons) icon.Mark(ItemShow.SelectA, isEquipped(selectedDisplayId, icon.ItemId));
    }

    /// <summary>
    /// Ownership is read back from the option that Setup gave each icon, so it stays as it was when
    /// the grid was filled.
    /// </summary>
    public (int Total, int Got) GetCollectStatus() => (icons.Count, icons.Count(icon => icon.HasOption(ItemShow.Get)));

    public void OnSwapAvorin(int selectedAvorinIndex) => selectedDisplayId = selectedAvorinIndex;
}
