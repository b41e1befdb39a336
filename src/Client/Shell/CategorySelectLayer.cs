/*
 * Keeps a row of toggles, the current category and one or two highlights in step. Setup wires each
 * toggle to Choose and marks the default one silently, a frame later moving the highlight there.
 * After that a toggle that turns on, by a tap or through Select, sets the category, runs the
 * callback and slides the highlight. Subclasses supply the tabs and hide those that aren't open
 * yet.
 */
namespace Varnel.Ostrel;

using static Varnel.Ostrel.CategoryTabInfo;
using CategoryData = Varnel.Ostrel.Master.SettingMasterRepository.CategoryData;

/// <summary>A row of tabs, one for each category, with a highlight that slides below the chosen one.</summary>
public abstract class CategorySelectLayer<T> : AbstractSubLayer where T : struct
{
    [FromTemplate] Image selectTab = null!;
    [FromTemplate] Image? selectMoreTab = null;

    Action<T> onChangeCategory = static _ => { };
    bool isAutoSetSelectTabSize = true;

    public T CurrentCategory { get; private set; }

    /// <summary>In seconds. At 0 the highlight jumps to a tapped tab.</summary>
    public double SlideTime { get; set; } = 0.1;

    public override bool IgnoreBack => true;

    protected abstract IReadOnlyList<TabInfo<T>> Toggles { get; }

    /// <summary>Hides what isn't open yet.</summary>
    protected abstract void CheckCategories(CategoryData setting);

    public void Setup(Action<T> onChange, bool autoSize, CategoryData setting)
    {
        if (Toggles is [var first, ..]) Setup(first.Category, onChange, autoSize, setting);
    }

    /// <summary>Chooses a tab without a report.</summary>
    public void Setup(T defaultCategory, Action<T> onChange, bool autoSize, CategoryData setting)
    {
        onChangeCategory = onChange;
        isAutoSetSelectTabSize = autoSize;
        foreach (var tab in Toggles)
        {
            // Setup may run again on the same toggles. Without this each tap would also reach the
            // callbacks of earlier runs.
            tab.Toggle.Changed.Clear();
            tab.Toggle.Changed.Subscribe(on =>
            {
                if (on) Choose(tab);
            }).AddTo(this);
            tab.Toggle.SetIsOnWithoutNotify(tab.Category.Equals(defaultCategory));
        }
        CheckCategories(setting);
        // With no tab for the default category the highlight stays where it is.
        if (Toggles.LastOrDefault(tab => tab.Category.Equals(defaultCategory)) is { } chosen) SelectTabDelayFrame(chosen, 0).Forget(Gone);
    }

    /// <summary>As if the tab had been tapped.</summary>
    public void Select(T category) => Toggles.FirstOrDefault(tab => tab.Category.Equals(category))?.Toggle.On = true;

    /// <summary>
    /// A tab with IsMore fades the first highlight out and the second in, and both slide to it. For
    /// other tabs the second only fades, and stays in its place.
    /// </summary>
    protected virtual void SelectTab(TabInfo<T> info, double time)
    {
        Mark(selectTab, info, time, !info.IsMore, moves: true);
        if (selectMoreTab != null) Mark(selectMoreTab, info, time, info.IsMore, moves: info.IsMore);
    }

    void Choose(TabInfo<T> tab)
    {
        // Set before the callback, which can therefore read the new category here.
        CurrentCategory = tab.Category;
        onChangeCategory(tab.Category);
        SelectTab(tab, SlideTime);
    }

    /// <summary>The row has found its places by then.</summary>
    async Task SelectTabDelayFrame(TabInfo<T> tab, double time)
    {
        await Wait.Frames(1, Gone);
        SelectTab(tab, time);
        tab.Toggle.Box.ScrollIntoView(time);
    }

    void Mark(Image highlight, TabInfo<T> info, double time, bool shows, bool moves)
    {
        var group = highlight.Node.Get<Group>() ?? highlight.Node.Add<Group>();
        // Ends a fade still running from a quick earlier tap, or two would write the same alpha.
        Tween.Kill(group);
        group.TweenAlpha(shows ? 1 : 0, time);
        if (!moves) return;

        Box box = highlight.Box, tab = info.Toggle.Box;
        if (isAutoSetSelectTabSize) box.Grow = box.Grow with { X = tab.Rect.Width };
        box.SlideTo(tab, time);
    }
}
