namespace Varnel.Ostrel.Inventory;

using static Varnel.Ostrel.CategoryTabInfo;
using CategoryData = Varnel.Ostrel.Master.SettingMasterRepository.CategoryData;

/// <summary>A row of tabs inside a screen.</summary>
public abstract class TabRow<T> : CategorySelectLayer<T> where T : struct
{
    [FromTemplate] List<TabInfo<T>> tabs = [];

    readonly Signal<T> chosen = new();

    /// <summary>The player has tapped another tab.</summary>
    public Observable<T> Chosen => chosen;

    protected override IReadOnlyList<TabInfo<T>> Toggles => tabs;

    /// <summary>Marks a tab without a report.</summary>
    public void Mark(T category, CategoryData? setting = null) => Setup(category, chosen.Raise, autoSize: true, setting ?? new(new()));

    public void SetActiveToggle(T category, bool active) => tabs.Find(tab => tab.Category.Equals(category))?.Toggle.Node.Active = active;

    protected override void CheckCategories(CategoryData setting) { }

    /// <summary>Tabs share the row's width, and may have been shown or hidden in this very frame.</summary>
    protected override void SelectTab(TabInfo<T> info, double time)
    {
        Layout.Now((Box)info.Toggle.Node.Parent!);
        base.SelectTab(info, time);
    }
}
