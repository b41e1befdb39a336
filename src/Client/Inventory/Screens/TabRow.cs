namespace Varnel.Ostrel.Inventory;

using static Varnel.Ostrel.CategoryTabInfo;
using CategoryData = Varnel.Ostrel.Master.SettingMasterRepository.CategoryData;

/// <summary>A row of tabs inside a screen.</summary>
public abstract class TabRow<T> : CategorySelectLayer<T> where T : struct
{
    [FromTemplate] List<TabInfo<T>> tabs = [];

    /// <summary>For a row that scrolls sideways. It brings the chosen tab to the middle, as far as the row reaches.</summary>
    [FromTemplate] ScrollView? scroll;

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
        if (scroll is null) return;

        var view = scroll.Box.Rect.Width;
        var hidden = Math.Max(0, scroll.Content.Rect.Width - view);
        scroll.Velocity = Vector2.Zero;
        Tween.Kill(scroll.Content);
        scroll.Content.TweenShiftX(-Math.Clamp(info.Toggle.Box.Shift.X - view / 2, 0, hidden), 2 * time).Ease(Ease.OutQuart);
    }
}
