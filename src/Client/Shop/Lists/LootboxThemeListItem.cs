/*
 * Fills one row of a theme list and keeps it up to date. LootboxThemeListLayout calls Initilize
 * with itself, and UpdateData then binds the row to the theme at an index of the layout's Source.
 * A row can be bound again to another theme, so UpdateData sets each mark anew and replaces the
 * subscriptions of the theme before. What depends on the time goes through ShowTimes, which runs
 * at the end of UpdateData and then every second.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;

/// <summary>A theme's banner with its term, and marks for whatever is special about it now.</summary>
public sealed class LootboxThemeListItem : Component, IListItem
{
    const int FreeRate = 100;

    /// <summary>
    /// Themes of these kinds can be waited for before they start; one such kind among a theme's
    /// types is enough.
    /// </summary>
    static readonly ThemeIconType[] WaitableKinds =
    [
        ThemeIconType.LuckyBag, ThemeIconType.LuckyBagQuenlow, ThemeIconType.LuckyBagChoice, ThemeIconType.BrandStore,
        ThemeIconType.BrandStoreCart, ThemeIconType.BrandStoreSingle,
    ];

    [FromTemplate] Q7Button button = null!, waitButton = null!;
    [FromTemplate] Q7RawImage rawImage = null!;
    [FromTemplate] Label titleLabel = null!, periodLabel = null!;
    [FromTemplate] Node discountRoot = null!, discountRate = null!, freeRoot = null!, discountTitle = null!;
    [FromTemplate] Label discountRateLabel = null!, discountTitleLabel = null!;
    [FromTemplate] Node ratioChange = null!, allNotDuplicate = null!, anyNotDuplicate = null!, lastDay = null!;
    [FromTemplate] Label ratioChangeTimeLabel = null!;
    [FromTemplate] Node zurarOvevIcon = null!, exclusiveTicketObj = null!;
    [FromTemplate] ThemeKindIcon categoryItemTemplate = null!;
    [FromTemplate] InvitationMark limitLabel = null!;
    [FromTemplate] Node presentIconHolder = null!;
    [FromTemplate] Q7Image presentItem = null!;
    [FromTemplate] Label presentDateText = null!;
    [FromTemplate] Node waitObject = null!, waitActiveSprite = null!;
    [FromTemplate] Label countdownLabel = null!, waitCountLabel = null!, waitButtonText = null!;

    /// <summary>
    /// Grows to the largest number of kinds this row has shown and doesn't shrink; ShowTimes relies
    /// on it having at least one icon per type.
    /// </summary>
    readonly List<ThemeKindIcon> currentCategoryItems = [];
    LootboxThemeListLayout list = null!;
    /// <summary>
    /// Null until the first UpdateData; ShowTimes does nothing until then.
    /// </summary>
    ThemeItem? currentInfo;
    SerialDisposable? waiting;

    public static bool ShouldShowWaitButton(ThemeItem theme) => theme.Types.Any(type => WaitableKinds.Contains(type.Icon));

    /// <summary>
    /// The first case that fits decides: an awaited theme gives its opening time, one without a
    /// real end gives nothing, an open one gives its end, and the rest give their dates from start
    /// to end.
    /// </summary>
    public static string PeriodOf(ThemeItem theme)
    {
        if (IsAwaited(theme)) return theme.StartDate.ToLocal().FormatTimeYYYYMD_HHMM() + "開店";
        if (theme.EndDate == DateTime.MinValue || theme.EndDate.IsEndless()) return "";

        return theme.IsOpen
            ? theme.EndDate.ToLocal().FormatTimeYYYYMD_HHMM() + "まで"
            : $"{theme.StartDate.ToLocal().FormatTimeYYYYMD()}～{theme.EndDate.ToLocal().FormatTimeYYYYMD()}";
    }

    public void Initilize(LootboxThemeListLayout list)
    {
        this.list = list;
        // Source and theme are read at the click, not captured here, so a row that was bound anew
        // acts on the theme it shows now.
        button.Clicked.Subscribe(_ => list.Source!.OnSelectTheme(currentInfo!)).AddTo(this);
        waitButton.Clicked.Subscribe(_ => list.Source!.OnTapWait?.Invoke(currentInfo!.Id)).AddTo(this);
        TimeUtility.GetSecondsUpdateObservable().Subscribe(_ => ShowTimes()).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        var theme = currentInfo = list.Source!.Infos[index];
        Name = $"theme-{theme.Id}";
        titleLabel.Text = theme.Name;
        rawImage.SetTextureAsync(theme.Thumbnail, setNativeSize: false);
        exclusiveTicketObj.Active = theme.ExclusiveTicketId != "";
        allNotDuplicate.Active = theme is { IsOpen: true, AllNotDuplicate: true };
        anyNotDuplicate.Active = theme is { IsOpen: true, AnyNotDuplicate: true };
        lastDay.Active = theme is { IsOpen: true, IsLastDay: true };
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // Both ends of the term count, in Unix milliseconds.
        zurarOvevIcon.Active = theme.ZurarOvevMarkDisplayTerm is { } festival && festival.StartTime <= now && now <= festival.EndTime;
        periodLabel.Text = PeriodOf(theme);
        ShowKinds(theme);
        ShowDiscount(theme);
        limitLabel.Show(theme.InvitationId, theme.IsLocked);
        ShowPresent(theme);
        FollowWaiting(theme);
        // Comes last, because it needs the icons from ShowKinds and the state of waitObject from
        // FollowWaiting.
        ShowTimes();
        return true;
    }

    static bool IsAwaited(ThemeItem theme) => !theme.HasStarted && ShouldShowWaitButton(theme);

    /// <summary>The first kind stands last, at the row's right edge.</summary>
    void ShowKinds(ThemeItem theme)
    {
        while (currentCategoryItems.Count < theme.Types.Count)
        {
            var added = categoryItemTemplate.Clone(categoryItemTemplate.Node.Parent);
            // Each clone goes in front of those before it, so the icon at list index 0 ends up
            // behind the later ones.
            added.Node.Index = 0;
            currentCategoryItems.Add(added);
        }

        // Goes through all icons, not just the theme's types: with three icons and one type, the
        // last two get the default kind in place of what an earlier theme left there.
        foreach (var (index, icon) in currentCategoryItems.Index()) icon.Show(theme.Types.ElementAtOrDefault(index).Icon);
    }

    /// <summary>
    /// While the theme is open, a rate of 30 shows the number 30, and a rate of 100 shows the free
    /// mark in its place. A rate of 0 hides discountRoot.
    /// </summary>
    void ShowDiscount(ThemeItem theme)
    {
        discountRoot.Active = theme is { IsOpen: true, FirstDiscountRate: > 0 };
        freeRoot.Active = theme.FirstDiscountRate >= FreeRate;
        discountRate.Active = !freeRoot.Active;
        discountRateLabel.Text = $"{theme.FirstDiscountRate}";
        discountTitle.Active = theme.DiscountLabel != "";
        discountTitleLabel.Text = theme.DiscountLabel;
    }

    void ShowPresent(ThemeItem theme)
    {
        presentIconHolder.Active = list.Source!.IsPresentView && theme.PresentItemId != "";
        if (!presentIconHolder.Active) return;

        presentItem.SetItemThumbnailAsync(IconSize.S, theme.PresentItemId, setNativeSize: false, variant: "");
        presentDateText.Text = TimeExtention.FormatTimeUntilMonthDateDay(theme.PresentEndDate);
    }

    void FollowWaiting(ThemeItem theme)
    {
        // Ends the subscriptions for the former theme, whose count would otherwise go on writing
        // into this row's label.
        waiting?.Disposable = null;
        waitObject.Active = IsAwaited(theme);
        if (!waitObject.Active) return;

        (waiting ??= new SerialDisposable().AddTo(this)).Disposable = Disposable.Combine(
            theme.WaitCount.Subscribe(count => waitCountLabel.Text = $"{count}"),
            list.Source!.PremiumWaitId.Subscribe(id =>
            {
                // The waited id is common to the list, so when the player picks another store,
                // this row falls back to its normal text by itself.
                waitActiveSprite.Active = id == theme.Id;
                waitButtonText.Text = id == theme.Id ? "待機中" : "このお店の開店を待つ";
            }));
    }

    /// <summary>All that follows the clock.</summary>
    void ShowTimes()
    {
        if (currentInfo is not { } theme) return;

        // A theme that isn't open counts as having no raised ratio, whatever its terms say.
        var raised = theme.IsOpen ? new[] { theme.AllUserRatioChangeTerm, theme.IndividualUserRatioChangeTerm }.Running() : null;
        ratioChange.Active = raised is not null;
        if (raised is not null) ratioChangeTimeLabel.Text = TimeExtention.FormatTimeUntil(raised.EndTime);
        for (var i = 0; i < theme.Types.Count; i++) currentCategoryItems[i].IsRatioUp = theme.Types[i].Terms?.Running() is not null;
        if (!waitObject.Active) return;

        var left = theme.StartDate - TimeUtility.CurrentUtc;
        countdownLabel.Text =
            TimeExtention.FormatTimeUntilDHMS(left, flag: FormatTimeFlag.OmitUnderMessage | FormatTimeFlag.OmitHead) + "後に開店";
        // At zero the wait is over: FollowWaiting hides the countdown once the theme has started,
        // and the period changes from the opening time to the term. If HasStarted is still false,
        // the next second tries again.
        if (left > TimeSpan.Zero) return;

        FollowWaiting(theme);
        periodLabel.Text = PeriodOf(theme);
    }
}
