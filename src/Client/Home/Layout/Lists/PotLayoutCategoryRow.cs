namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Room;
using CategoryData = Varnel.Ostrel.Master.SettingMasterRepository.CategoryData;

/// <summary>The layout editor's tabs, with a badge on those that hold something new.</summary>
public sealed class PotLayoutCategoryRow : TabRow<LayoutCategory>
{
    [FromTemplate] Color tryOnBadgeColor;

    /// <summary>While items are tried on, it takes the room of the hidden apply button.</summary>
    [FromTemplate] ScrollView tabArea = null!;

    public void ShowBadges(IReadOnlyCollection<LayoutCategory> newTypes, bool isTryOn)
    {
        if (isTryOn) tabArea.Box.OffsetMax = tabArea.Box.OffsetMax with { X = 0 };
        foreach (var tab in Toggles)
        {
            var badge = tab.Toggle.Node.Find("badge")!;
            badge.Active = tab.Category == LayoutCategory.ALL ? newTypes.Count > 0 : newTypes.Contains(tab.Category);
            if (isTryOn) badge.Find("image")!.Get<Image>()!.Color = tryOnBadgeColor;
        }
    }

    /// <summary>Shows the row from its beginning, or as much further on as the tab needs.</summary>
    public void ScrollTo(LayoutCategory category)
    {
        tabArea.Normalized = default;
        Toggles.First(tab => tab.Category == category).Toggle.Box.ScrollIntoView(0);
    }

    /// <summary>Hides the slots that aren't open yet.</summary>
    protected override void CheckCategories(CategoryData setting)
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        foreach (var tab in Toggles)
            if (now < setting.CategoryOpenMap.GetValueOrDefault(RoomSlots.GetItemType(tab.Category))) tab.Toggle.Node.Active = false;
    }
}
