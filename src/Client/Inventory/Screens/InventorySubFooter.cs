namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Master;
using static Varnel.Ostrel.CategoryTabInfo;

/// <summary>The sub-categories of one inventory category, in a row that scrolls sideways.</summary>
public sealed class InventorySubFooter : TabRow<SubCategory>
{
    [FromTemplate] ScrollView scroll = null!;

    protected override void CheckCategories(SettingMasterRepository.CategoryData setting)
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        foreach (var tab in Toggles)
            tab.Toggle.Node.Active = now >= setting.CategoryOpenMap.GetValueOrDefault(InventoryDefine.GetItemType(tab.Category));
    }

    /// <summary>Also brings the tab to the middle, as far as the row reaches.</summary>
    protected override void SelectTab(TabInfo<SubCategory> info, double time)
    {
        base.SelectTab(info, time);
        var view = scroll.Box.Rect.Width;
        var hidden = Math.Max(0, scroll.Content.Rect.Width - view);
        scroll.Velocity = Vector2.Zero;
        Tween.Kill(scroll.Content);
        scroll.Content.TweenShiftX(-Math.Clamp(info.Toggle.Box.Shift.X - view / 2, 0, hidden), 2 * time).Ease(Ease.OutQuart);
    }
}
