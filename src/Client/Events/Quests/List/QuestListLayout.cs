/*
 * Builds the rows of a category from the template that suits it and restores how far it was
 * scrolled. UpdateSource stores the quests first, because the rows read Source by index. Rows also
 * raise their taps on this list's signals and ask its GetItemType. The list scrolls only if the
 * content needs it and no tutorial runs, which SetTutorialMode and OnChangeEffectiveScroll both
 * check.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

/// <summary>The rows of one category. It remembers how far each category was scrolled.</summary>
public sealed class QuestListLayout : LayoutGroupScrollRect
{
    const double ReturnSeconds = 0.3;

    [FromTemplate] QuestListLayoutItemDaily templateDaily = null!;
    [FromTemplate] QuestListLayoutItemMission templateMission = null!;
    [FromTemplate] QuestListLayoutItemSpecial templateSpecial = null!;

    readonly Dictionary<QuestCategory, float> scrollPositions = [];
    bool isTutorial;

    /// <summary>Null before the first rows have come.</summary>
    public QuestCategory? Category { get; private set; }

    public IReadOnlyList<QuestData> Source { get; private set; } = [];
    public IReadOnlyList<QuestListLayoutItem> Rows => ScrollRect.Content.Below<QuestListLayoutItem>();

    public Func<string, ItemType> GetItemType { get; set; } = _ => ItemType.None;
    public Signal<QuestClaim> ClaimClicked { get; } = new();
    public Signal<Reward> RewardClicked { get; } = new();
    public Signal<QuestData> HintClicked { get; } = new();

    public void UpdateSource(QuestCategory category, IReadOnlyList<QuestData> quests)
    {
        Source = quests;
        // New rows of the same category keep the template and the saved positions; only the count
        // is passed on.
        if (category == Category)
        {
            LayoutGroup.ForceUpdate(quests.Count);
            return;
        }

        var content = ScrollRect.Content;
        // Read before the rows are replaced, while the content still stands where the player left
        // it.
        if (Category is { } before) scrollPositions[before] = content.Shift.Y;
        Category = category;
        QuestListLayoutItem template = category switch
        {
            QuestCategory.Special => templateSpecial,
            QuestCategory.Mission => templateMission,
            _ => templateDaily,
        };
        Initialize(quests.Count, template, row => row.Initialize(this), clear: true);

        // A running return to the top, or the speed of the last swipe, would move the content away
        // from the position set below.
        Tween.Kill(content);
        ScrollRect.Velocity = Vector2.Zero;
        // Content of 900 in a box of 600 can shift by 300 at most, so a remembered 450 becomes
        // 300. Content shorter than the box gives 0.
        var end = Math.Max(content.Rect.Height - Box.Rect.Height, 0);
        content.Shift = content.Shift with { Y = Math.Clamp(scrollPositions.GetValueOrDefault(category), 0, end) };
    }

    /// <summary>Meanwhile the list neither scrolls nor takes taps.</summary>
    public void SetTutorialMode(bool tutorial)
    {
        isTutorial = tutorial;
        ScrollRect.Enabled = !tutorial && LayoutGroup.EffectiveScroll;
        ScrollRect.Content.Get<Group>()!.TakesHits = !tutorial;
    }

    protected override void OnChangeEffectiveScroll(bool effective)
    {
        ScrollRect.Enabled = effective && !isTutorial;
        if (!effective) ScrollRect.Content.TweenShiftY(0, ReturnSeconds).Ease(Ease.OutQuart);
    }
}
