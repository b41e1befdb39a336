/*
 * Shows the quests of the chosen category and asks for new ones without loading them itself. Setup
 * or a tapped tab moves the marker and raises TabSelected; the listener answers with UpdateList,
 * or with KeepList when no rows came. Until then the old rows stay under the new tab. UpdateList
 * also sets a timer that raises TabSelected again when the quests end, and a tick each second
 * renews the time left in the memo.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

/// <summary>The quests of one category, over the tabs that choose it.</summary>
[Screen(SubLayerType.QuestList, LayerType.Middle, LayerStyle.Page)]
public sealed class QuestListLayer : HeaderPage
{
    const float TabsHeight = 80;
    const double MarkerSeconds = 0.1;
    const long RetryMilliseconds = 5000;

    [FromTemplate] QuestListLayout listLayout = null!;
    [FromTemplate] Node emptyMessage = null!;
    [FromTemplate] Node emptyMessageSpecial = null!;
    [FromTemplate] Node memoObject = null!;
    [FromTemplate] Label memoText = null!;
    [FromTemplate] Box selectTab = null!;
    [FromTemplate] QuestTabInfo[] questTabs = [];
    [FromTemplate] Node tabParent = null!;
    [FromTemplate] Box footerBackground = null!;
    [FromTemplate] Box listParent = null!;
    [FromTemplate] Node openingSpecialObj = null!;

    readonly Signal<QuestCategory> tabSelected = new();

    /// <summary>
    /// Holds the one renewal that is pending. Assigning another disposes of it, so each UpdateList
    /// replaces the wait of the one before.
    /// </summary>
    readonly SerialDisposable renewal = new();

    /// <summary>When the first shown quest ends; 0 without any.</summary>
    long questEndTime;

    public QuestCategory CurrentCategory { get; private set; } = QuestCategory.Daily;

    /// <summary>Asks for the category's rows.</summary>
    public Observable<QuestCategory> TabSelected => tabSelected;

    public Observable<QuestClaim> ClaimClicked => listLayout.ClaimClicked;
    public Observable<Reward> RewardClicked => listLayout.RewardClicked;
    public Observable<QuestData> HintClicked => listLayout.HintClicked;

    public Func<string, ItemType> GetItemType { set => listLayout.GetItemType = value; }

    /// <param name="useMission">Without missions there are only the daily quests, and no tabs.</param>
    public void Setup(QuestCategory category, bool useMission, bool isExistSpecial)
    {
        openingSpecialObj.Active = isExistSpecial;
        // The active tabParent also tells that the space has not been given away yet; without this
        // check a second Setup would move the boxes by another 80.
        if (!useMission && tabParent.Active)
        {
            tabParent.Active = false;
            // The footer's upper edge and the list's lower edge both go down by the height of the
            // tabs, so the list gains that room.
            footerBackground.OffsetMax -= new Vector2(0, TabsHeight);
            listParent.OffsetMin -= new Vector2(0, TabsHeight);
        }
        Select(useMission ? category : QuestCategory.Daily, markerSeconds: 0);
    }

    public void UpdateList(QuestCategory category, IReadOnlyList<QuestData> quests)
    {
        ShowTab(category, MarkerSeconds);
        listLayout.UpdateSource(category, quests);
        emptyMessageSpecial.Active = quests.Count == 0 && category == QuestCategory.Special;
        emptyMessage.Active = quests.Count == 0 && category != QuestCategory.Special;
        memoObject.Active = category == QuestCategory.Daily;
        // The first quest that is not the banner stands for the whole list. With banners only, or
        // no rows, the time is 0: no renewal, and no time left in the memo.
        questEndTime = quests.FirstOrDefault(quest => !quest.IsVesk)?.Progress.EndTime ?? 0;
        // Rows that have already ended came late over midnight, or the clock was corrected.
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // With an end at 90000 and the clock at 100000, the next request waits until 105000.
        // Taking the past end itself would ask again at once, and over and over while such rows
        // keep coming.
        var renewTime = questEndTime > now ? questEndTime : now + RetryMilliseconds;
        // Null also stops the renewal left by the previous rows. The category is read when the
        // time comes, so the request is for the tab chosen by then.
        renewal.Disposable = questEndTime == 0 ? null : TimeUtility.GetReachedObservable(renewTime)
            .Subscribe(_ => tabSelected.Raise(CurrentCategory));
        UpdateCategoryMemo();
    }

    /// <summary>No rows have come: the tab returns to those that are shown, so that the other can be tapped again. A bare list closes.</summary>
    public void KeepList()
    {
        if (listLayout.Category is { } shown) ShowTab(shown, MarkerSeconds);
        else Close();
    }

    public void SetTutorialMode(bool tutorial) => listLayout.SetTutorialMode(tutorial);

    /// <summary>The topmost row; null in an empty list.</summary>
    public Node? GetFirstItem() => listLayout.Rows.MaxBy(row => row.Node.WorldPosition.Y)?.Node;

    protected override Task OnOpen()
    {
        renewal.AddTo(this);
        foreach (var info in questTabs)
        {
            // A tab that goes off is ignored, as is the one already chosen.
            info.Tab.Changed.Where(on => on && info.Category != CurrentCategory)
                .Subscribe(_ => Select(info.Category, MarkerSeconds)).AddTo(this);
        }
        TimeUtility.GetSecondsUpdateObservable().Where(_ => memoObject.Active).Subscribe(_ => UpdateCategoryMemo()).AddTo(this);
        return base.OnOpen();
    }

    void Select(QuestCategory category, double markerSeconds)
    {
        ShowTab(category, markerSeconds);
        tabSelected.Raise(category);
    }

    void ShowTab(QuestCategory category, double markerSeconds)
    {
        // Set before any rows have come, so it can differ from listLayout.Category until
        // UpdateList or KeepList brings the two together.
        CurrentCategory = category;
        foreach (var info in questTabs) info.Bg.Active = info.Category == category;
        // For a category without a tab the marker stays where it is.
        if (Array.Find(questTabs, info => info.Category == category)?.Tab is not { } tab) return;

        // Quietly: only a finger on the tab is heard.
        tab.SetIsOnWithoutNotify(true);
        selectTab.SlideTo(tab.Box, markerSeconds);
        selectTab.TweenWidth(tab.Box.Rect.Width, markerSeconds).Ease(Ease.OutQuart);
    }

    void UpdateCategoryMemo()
    {
        // Once the end has passed, or without one, the text stands without the brackets.
        var isRunning = questEndTime > TimeUtility.GetCurrentUnixTimestampMillis();
        memoText.Text = "毎日00:00に更新" + (isRunning ? $"（{TimeExtention.FormatTimeUntil(questEndTime)}）" : "");
    }

    public sealed class QuestTabInfo
    {
        [FromTemplate] public QuestCategory Category { get; private set; }
        [FromTemplate] public Q7Toggle Tab { get; private set; } = null!;
        [FromTemplate] public Node Bg { get; private set; } = null!;
    }
}
