/*
 * Lists themes as bundles and keeps their count, which tells a bundle whether it is the last.
 * Setup and UpdateSource both store the count before the base class works with it.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Items;

public sealed class DressupThemeLayout : ItemThemeLayout<DressupThemeBundle, DisplayItem, DressupClosetLayoutItem>
{
    [FromTemplate] Node noItem = null!;

    Action<int, string>? onSelectItem;
    int themeCount;

    public new ScrollView ScrollRect => base.ScrollRect;

    public void Setup(
        int sourceCount, float scrollPositionY, Func<int, ThemeGroup<DisplayItem>?> getElement, Func<string, bool> getIsComplete,
        Action<int, string> onSelectItem)
    {
        // Stored before the base Setup, because OnCreateBundle passes it on.
        this.onSelectItem = onSelectItem;
        SetCount(sourceCount);
        Setup(sourceCount, getElement, getIsComplete);
        ScrollRect.ScrollTo(scrollPositionY);
    }

    public override void UpdateSource(int sourceCount)
    {
        SetCount(sourceCount);
        base.UpdateSource(sourceCount);
    }

    /// <summary>
    /// The lambda reads themeCount when it is called, so existing bundles follow a changed count;
    /// with 5 themes, index 4 is last.
    /// </summary>
    protected override void OnCreateBundle(DressupThemeBundle bundle) => bundle.SetDelegate(onSelectItem, index => index == themeCount - 1);

    void SetCount(int count)
    {
        themeCount = count;
        noItem.Active = count == 0;
    }
}
