namespace Varnel.Ostrel.Dressup;

/// <summary>Tabs with a sliding highlight. Each is named after its category; any other name stands for None.</summary>
public abstract class DressupCategorySelectLayer<T> : AbstractSubLayer where T : struct, Enum
{
    const double SlideTime = 0.1;

    [FromTemplate] Q7Toggle[] toggles = [];
    [FromTemplate] Image selectTab = null!;

    /// <summary>Lies on the highlight, and shows in its place where a tab has another row above it. At first it is clear.</summary>
    [FromTemplate] Image? selectMoreTab = null;

    [FromTemplate] Color badgeColorGray = new Rgba(138, 138, 138);

    Action<T>? onChangeCategory;

    public override bool IgnoreBack => true;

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
        Layout.Now((Box)tab.Parent!);
        selectTab.Box.Grow = selectTab.Box.Grow with { X = tab.Rect.Width };
        selectTab.Box.SlideTo(tab, time);
        tab.ScrollIntoView(2 * time);
    }
}
