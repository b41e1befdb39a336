namespace Varnel.Ostrel.Dressup;

/// <summary>Tabs with a sliding highlight. Each is named after its category; any other name stands for None.</summary>
public abstract class DressupCategorySelectLayer<T> : AbstractSubLayer where T : struct, Enum
{
    const double SlideTime = 0.1;

    [FromTemplate] Q7Toggle[] toggles = [];
    [FromTemplate] Image selectTab = null!;

    /// <summary>Lies on the highlight, and shows in its place where a tab has another row above it. At first it is clear.</summary>
    [FromTemplate] Image? selectMoreTab = null;

    /// <summary>For a bar with more tabs than room.</summary>
    [FromTemplate] ScrollView? tabScroll = null;
    [FromTemplate] Color badgeColorGray = new Rgba(138, 138, 138);

    Action<T>? onChangeCategory;

    public override bool IgnoreBack => true;

    public IEnumerable<Node> Tabs => toggles.Select(toggle => toggle.Node);

    protected T CurrentCategory { get; private set; }
    protected bool IsTryOn { get; private set; }
    protected Image Highlight => selectTab;

    /// <summary>Up to its top from the bottom of the screen.</summary>
    public virtual float GetHeight() => Box.OffsetMax.Y;

    /// <summary>Opens on a tab, and reports it.</summary>
    public void Setup(T defaultCategory, Action<T> onChangeCategory, bool isTryOn)
    {
        this.onChangeCategory = onChangeCategory;
        IsTryOn = isTryOn;
        Choose(defaultCategory, time: 0);
    }

    /// <summary>As if the tab had been tapped.</summary>
    public void UpdateSelect(T category)
    {
        if (!category.Equals(CurrentCategory)) Choose(category, SlideTime);
    }

    public void SetToggleInteractable(bool isInteractable)
    {
        foreach (var toggle in toggles) toggle.Interactable = isInteractable;
    }

    protected override void OnCreate()
    {
        foreach (var toggle in toggles) toggle.Changed.Where(on => on).Subscribe(_ => UpdateSelect(CategoryOf(toggle))).AddTo(this);
    }

    /// <summary>Gives the highlight its look for the present tab.</summary>
    protected virtual void ShowHighlight(double time) { }

    protected void ChangeTab(bool normal, double time)
    {
        Fade(selectTab, normal);
        if (selectMoreTab != null) Fade(selectMoreTab, !normal);

        void Fade(Image highlight, bool shows)
        {
            Tween.Kill(highlight);
            highlight.TweenAlpha(shows ? 1 : 0, time);
        }
    }

    protected void ShowTabs(Func<T, bool> isShown)
    {
        foreach (var toggle in toggles) toggle.Node.Active = isShown(CategoryOf(toggle));
    }

    protected void ShowBadges(Func<T, bool> hasNews)
    {
        foreach (var toggle in toggles)
        {
            toggle.Node.Find("badge")?.Active = hasNews(CategoryOf(toggle));
            if (IsTryOn) toggle.Node.Find("badge/image")?.Get<Image>()?.Color = badgeColorGray;
        }
    }

    static T CategoryOf(Q7Toggle toggle) => Enum.TryParse<T>(toggle.Name, out var category) ? category : default;

    void Choose(T category, double time)
    {
        if (Array.Find(toggles, toggle => CategoryOf(toggle).Equals(category)) is not { } tab) return;

        CurrentCategory = category;
        tab.SetIsOnWithoutNotify(true);
        MoveHighlight(tab.Box, time);
        ShowHighlight(time);
        onChangeCategory?.Invoke(category);
    }

    void MoveHighlight(Box tab, double time)
    {
        var row = (Box)tab.Parent!;
        Layout.Now(row);
        selectTab.Box.Grow = selectTab.Box.Grow with { X = tab.Rect.Width };
        selectTab.Box.SlideTo(tab, time);
        if (tabScroll == null) return;

        // A tab that a flick has led to, or that was half hidden, comes into view with a part of its neighbour.
        float view = tabScroll.Box.Rect.Width, reach = tab.Rect.Width * 1.1f;
        var left = Math.Clamp(-row.OffsetMin.X, tab.Shift.X + reach - view, tab.Shift.X - reach);
        var shift = -Math.Clamp(left, 0, Math.Max(0, row.Rect.Width - view));
        Tween.Kill(row);
        tabScroll.Velocity = default;
        row.TweenShiftX(shift, 2 * time).Ease(Ease.OutQuart);
    }
}
