namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Master;

/// <summary>The sub-categories of one inventory category, in a row that scrolls sideways.</summary>
public sealed class InventorySubFooter : TabRow<SubCategory>
{
    protected override void CheckCategories(SettingMasterRepository.CategoryData setting)
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        foreach (var tab in Toggles)
            tab.Toggle.Node.Active = now >= setting.CategoryOpenMap.GetValueOrDefault(InventoryDefine.GetItemType(tab.Category));
    }
}
