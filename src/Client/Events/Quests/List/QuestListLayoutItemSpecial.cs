/*
 * Shows a special quest's row and keeps its remaining time current. Initialize wires the hint
 * button and the periodic tick, and Show fills the row. Both the tick and Show go through
 * ShowTimeLeft, which reads the QuestData property and not Show's parameter, so the property must
 * already hold the quest when Show runs.
 */
namespace Varnel.Ostrel.Events;

/// <summary>A special quest on its own picture, with the time that is left for it.</summary>
public sealed class QuestListLayoutItemSpecial : QuestListLayoutItem
{
    [FromTemplate] Q7RawImage rawImage = null!;
    [FromTemplate] Label[] texts = [];
    [FromTemplate] Node timeLabelNormal = null!;
    [FromTemplate] Node timeLabelLastFew = null!;
    [FromTemplate] QuestHintIcon hintRoot = null!;

    public override void Initialize(QuestListLayout list)
    {
        base.Initialize(list);
        hintRoot.Clicked.Subscribe(_ => list.HintClicked.Raise(QuestData)).AddTo(this);
        TimeUtility.GetSecondsUpdateObservable().Where(_ => Node.Active).Subscribe(_ => ShowTimeLeft()).AddTo(this);
    }

    protected override bool Show(QuestData quest)
    {
        // EndTime is in Unix milliseconds. A quest past its end is refused before anything in the
        // row has changed.
        if (quest.Progress.EndTime < TimeUtility.GetCurrentUnixTimestampMillis()) return false;

        ShowTimeLeft();
        hintRoot.Show(quest, LookOf(quest.HintButtonType));
        rawImage.SetTextureAsync(quest.Master.BgImgUrl, setNativeSize: false);
        if (quest.Master.TextColor is { } color)
            foreach (var text in texts) text.Color = color.ToColor();
        return true;
    }

    void ShowTimeLeft()
    {
        var left = TimeUtility.ServerTimeToUtcDateTime(QuestData.Progress.EndTime) - TimeUtility.CurrentUtc;
        // Days is the whole-day part: 1 day 3 hours gives 1 and the normal label, 23 hours 59
        // minutes gives 0 and the other one.
        timeLabelNormal.Active = left.Days >= 1;
        timeLabelLastFew.Active = left.Days < 1;
        var shown = timeLabelNormal.Active ? timeLabelNormal : timeLabelLastFew;
        shown.Below<Label>()[0].Text = TimeExtention.FormatTimeUntilDHM(left, hasSpace: true);
    }

    static QuestHintIcon.Look LookOf(QuestHintButtonType hint) => hint switch
    {
        QuestHintButtonType.RandomVisit or QuestHintButtonType.FruitCollection or QuestHintButtonType.Present
            or QuestHintButtonType.Shop or QuestHintButtonType.Gacha => QuestHintIcon.Look.Square,
        QuestHintButtonType.FriendVisit or QuestHintButtonType.ReturnVisit or QuestHintButtonType.Reproduct => QuestHintIcon.Look.Native,
        QuestHintButtonType.PeloraNoteWithSearchText => QuestHintIcon.Look.Fruit,
        _ => QuestHintIcon.Look.None,
    };
}
