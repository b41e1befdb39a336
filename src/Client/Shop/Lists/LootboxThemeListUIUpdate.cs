namespace Varnel.Ostrel.Shop;

/// <summary>What the three lists of themes share: tabs, rows, the text for none, and the note on stores that are about to open.</summary>
public sealed class LootboxThemeListUIUpdate : Component
{
    const float NoHeaderHeight = 72, HasHeaderHeight = 144, TabMoveTime = 0.1f;

    static readonly Dictionary<MainCategory, string> NoItemErrorTexts = new()
    {
        [MainCategory.VoziGacha] = "zuガチャはありません",
        [MainCategory.ZoridoGacha] = "zivコレクションはありません",
        [MainCategory.ZoridoShop] = "zivコレクションはありません",
        [MainCategory.Shop] = "スペシャルショップはありません",
    };

    [FromTemplate] LootBoxStatusType lootBoxStatus = LootBoxStatusType.Normal;
    [FromTemplate] LootboxThemeListLayout listLayout = null!;
    [FromTemplate] Node noItemObject = null!;
    [FromTemplate] Label noItemLabel = null!, noItemHint = null!;

    /// <summary>Its toggles are named after their <see cref="MainCategory"/>.</summary>
    [FromTemplate] Box? tabRoot = null;

    [FromTemplate] Box? footer = null, footerTab = null;
    [FromTemplate] Node? premiumInfo = null, premiumInfoIsWaitingHeader = null, premiumInfoNotWaitingHeader = null;
    [FromTemplate] Q7Button? waitCountRefreshBtn = null;

    readonly Dictionary<MainCategory, Q7Toggle> tabs = [];
    Predicate<MainCategory>? onCheckUnlock;
    Action<MainCategory>? onSelectCategory;
    SerialDisposable? waiting;
    float currentPosition;
    Vector2 aboveTabs;

    public MainCategory CurrentCategory { get; private set; }

    /// <param name="onSelectCategory">Hears of the player's choices, not of the default.</param>
    public void Setup(
        MainCategory defaultCategory, MainCategory ignoreCategory, Predicate<MainCategory> checkUnlock,
        Action<MainCategory> onSelectCategory)
    {
        onCheckUnlock = checkUnlock;
        this.onSelectCategory = onSelectCategory;
        foreach (var (category, toggle) in tabs) toggle.Node.Active = category != ignoreCategory;
        Mark(defaultCategory, seconds: 0);
    }

    public void InitTheme(ThemeListUpdateParam param)
    {
        Show(param);
        var isAnnounced = param is { Category: MainCategory.Shop, HasPremiumOpenShop: true };
        TogglePremiumInfoHeader(isAnnounced ? param.PremiumWaitId : null);
        listLayout.Position = currentPosition = param.CurrentPosition;
    }

    /// <summary>Other themes for the same tab, at the same position.</summary>
    /// <param name="infos">Null if they couldn't be loaded.</param>
    public void UpdateTheme(IReadOnlyList<ThemeItem>? infos)
    {
        if (listLayout.Source is { } shown) Show(shown with { Infos = infos ?? [], IsMissing = infos is null });
    }

    /// <param name="waitId">The store that the player waits for; null hides the note.</param>
    public void TogglePremiumInfoHeader(Observable<string>? waitId)
    {
        if (premiumInfo is null) return;

        premiumInfo.Active = waitId is not null;
        listLayout.Box.OffsetMax = listLayout.Box.OffsetMax with { Y = waitId is null ? -NoHeaderHeight : -HasHeaderHeight };
        (waiting ??= new SerialDisposable().AddTo(this)).Disposable = waitId?.Subscribe(id =>
        {
            premiumInfoIsWaitingHeader?.Active = id != "";
            premiumInfoNotWaitingHeader?.Active = id == "";
        });
    }

    /// <summary>The tutorial has no tabs, so its list reaches down to the edge.</summary>
    public void SetTutorialMode(bool tutorial)
    {
        tabRoot?.Active = !tutorial;
        footer?.Active = !tutorial;
        listLayout.Box.OffsetMin = tutorial ? Vector2.Zero : aboveTabs;
    }

    protected override void OnCreate()
    {
        aboveTabs = listLayout.Box.OffsetMin;
        waitCountRefreshBtn?.Clicked.Subscribe(_ => listLayout.Source?.OnRefreshCount?.Invoke()).AddTo(this);
        foreach (var toggle in tabRoot?.Below<Q7Toggle>(sleeping: true) ?? [])
        {
            var category = Enum.Parse<MainCategory>(toggle.Name);
            tabs[category] = toggle;

            // A list that was refused comes with the next tap on its tab.
            toggle.Chosen.Where(_ => category != CurrentCategory || listLayout.Source is { IsMissing: true })
                .Subscribe(_ => SelectCategory(category)).AddTo(this);
        }
    }

    protected override void OnUpdate()
    {
        if (listLayout.Position == currentPosition) return;

        currentPosition = listLayout.Position;
        listLayout.Source?.OnChangePosition?.Invoke(currentPosition);
    }

    void Show(ThemeListUpdateParam param)
    {
        listLayout.UpdateList(param);
        noItemObject.Active = param.Infos.Count == 0;
        noItemHint.Text = param.IsMissing ? "タブをタップすると、もう一度読み込みます" : "";
        noItemLabel.Text = param.IsMissing ? "リストを読み込めませんでした"
            : (lootBoxStatus == LootBoxStatusType.Closed ? "検索条件に一致する" : "開催中の") + NoItemErrorTexts[param.Category];
    }

    /// <summary>A tab that is locked, or tapped along with a button, springs back.</summary>
    void SelectCategory(MainCategory category)
    {
        var isTaken = !Q7Button.AnyProcess && onCheckUnlock?.Invoke(category) != false;
        Mark(isTaken ? category : CurrentCategory, TabMoveTime);
        if (isTaken) onSelectCategory?.Invoke(category);
    }

    void Mark(MainCategory category, float seconds)
    {
        CurrentCategory = category;
        if (tabRoot is null || footerTab is null) return;

        tabs[category].SetIsOnWithoutNotify(true);
        Layout.Now(tabRoot);
        footerTab.SlideTo(tabs[category].Box, seconds);
    }
}
