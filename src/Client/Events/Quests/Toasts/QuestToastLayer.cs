/*
 * Shows one quest's progress as a toast. Setup works out the old count and passes both counts to
 * SetProgress, which draws the old state at once and then, if the count has risen, lets the gauge
 * grow to the new one. SetIcon picks the icon by category.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

/// <summary>A quest's title over a gauge that grows from the old count to the new one.</summary>
[Screen(SubLayerType.QuestToastLayer, LayerType.Front, LayerStyle.Toast)]
public sealed class QuestToastLayer : ToastLayer
{
    const double GrowDelay = 0.5, GrowSeconds = 0.3;

    [FromTemplate] Box gaugeFrame = null!;
    [FromTemplate] Box gaugeImage = null!;
    [FromTemplate] Label gaugeText = null!;
    [FromTemplate] Animator maxAnimator = null!;
    [FromTemplate] Node medalParent = null!;
    [FromTemplate] MedalInfo[] medals = [];
    [FromTemplate] Label levelText = null!;
    [FromTemplate] Node normalIconObj = null!;
    [FromTemplate] Node specialIconObj = null!;

    public override bool IsReplaceable => false;

    protected override float ToastHeaderOffset => 40;

    public void Setup(QuestToastData data)
    {
        var quest = data.Master;
        Setup(quest.Title.ReplaceLineEndings(""), data.DisplayTime, ToastTag.None);
        // Diff is the latest gain, so a progress of 5 with a Diff of 2 runs from 3 to 5.
        SetProgress(data.Progress.Progress - data.Progress.Diff, data.Progress.Progress, quest.TaskCount, quest.Level, quest.MedalType);
        SetIcon(quest.Category);
    }

    public void SetProgress(int before, int after, int total, int level, QuestMedalType medalType)
    {
        medalParent.Active = medalType != QuestMedalType.None;
        levelText.Text = level.ToString();
        foreach (var medal in medals) medal.Picture.Active = medal.Type == medalType;

        gaugeText.Text = $"{before}/{total}";
        gaugeImage.Grow = FillSize(before, total);
        // A count that hasn't risen leaves the gauge and text as just drawn, without a tween.
        if (before >= after) return;

        // The text changes only when the gauge has finished growing, 0.8 seconds after the start,
        // and the "max" trigger fires then if the new count equals the total.
        gaugeImage.TweenGrow(FillSize(after, total), GrowSeconds).Delay(GrowDelay).OnDone(() =>
        {
            gaugeText.Text = $"{after}/{total}";
            if (after == total) maxAnimator.Trigger("max");
        });
    }

    public void SetIcon(QuestCategory category)
    {
        specialIconObj.Active = category == QuestCategory.Special;
        normalIconObj.Active = category != QuestCategory.Special;
    }

    /// <summary>
    /// Only the width scales: 3 of 5 in a frame 200 wide gives 120. The clamp keeps 7 of 5 within
    /// the frame, and a total of 0 counts as 1.
    /// </summary>
    Vector2 FillSize(int count, int total) => gaugeFrame.Rect.Size * new Vector2(Math.Clamp((float)count / Math.Max(total, 1), 0, 1), 1);

    public sealed class MedalInfo
    {
        [FromTemplate] public QuestMedalType Type { get; private set; }
        [FromTemplate] public Node Picture { get; private set; } = null!;
    }
}
