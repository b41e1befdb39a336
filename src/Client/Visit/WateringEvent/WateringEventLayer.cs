/*
 * Shows the event's current step, the totals of all players and the list of steps. Setup fills the
 * page from WateringEventData, and UpdateCount then receives newer totals from the handler. If a
 * step was reached since the player last looked, Setup also starts PlayAnimationAsync, which
 * blocks scrolling while the old picture gives way to the new. Clicks on rewards and on the help
 * button leave as observables for the handler to answer.
 */
namespace Varnel.Ostrel.Visit;

using System.Globalization;
using Varnel.Ostrel.Events;

/// <summary>The page of the watering event: the picture of its step, the totals, and all steps with their rewards.</summary>
[Screen(SubLayerType.WateringEventLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class WateringEventLayer : AbstractSubLayer
{
    const string ClearFlag = "isClear", WaitState = "Wait", ClearState = "Clear";
    /// <summary>
    /// ClearDelay is in seconds and gives the player a moment with the old state before the
    /// animation begins.
    /// </summary>
    const double ClearDelay = 0.5, PulseTime = 0.15;
    const float PulseScale = 1.2f;

    [FromTemplate] Image backgroundImage = null!;
    [FromTemplate] Q7Button howToPlayButton = null!;
    [FromTemplate] ScrollView scrollRect = null!;
    [FromTemplate] Label wateringTotalCount = null!, totalEntryCount = null!, myWaterCount = null!;
    [FromTemplate] Label eventEndTime = null!, noticeText = null!;
    [FromTemplate] Q7RawImage currentStepLabel = null!, stepBackgroundImage = null!, beforeImage = null!, currentImage = null!;
    [FromTemplate] WateringEventLayerItem currentItem = null!;
    [FromTemplate] WateringEventLayerItem itemTemplate = null!;
    [FromTemplate] Animator clearAnimation = null!;
    [FromTemplate] Node effect = null!;

    readonly Signal<WateringEventItemData> rewardClicked = new();

    public Observable<WateringEventItemData> RewardClicked => rewardClicked;
    public Observable<Unit> HowToPlayClicked => howToPlayButton.Clicked;

    protected override bool MutesAvatars => true;

    /// <summary>
    /// Groups by thousands independently of the device's culture: 1234567 becomes 1,234,567, and 0
    /// still shows as 0.
    /// </summary>
    public static string GetThousandCommaText(long count) => count.ToString("#,0", CultureInfo.InvariantCulture);

    /// <param name="end">In local time.</param>
    public static string GetDeadlineText(DateTime end) =>
        string.Create(CultureInfo.InvariantCulture, $"{end:M月dd日}({end.Weekday()}){end:HH: mm}まで");

    public void Setup(WateringEventData data)
    {
        var page = data.Page;
        backgroundImage.Color = page.BackgroundColor.ToColor();
        stepBackgroundImage.SetTextureAsync(page.BackgroundImageUrl, setNativeSize: false);
        currentStepLabel.SetTextureAsync(page.BoardImageUrl, setNativeSize: false);
        currentImage.SetTextureAsync(page.CurrentStepImageUrl, setNativeSize: false);
        // If a step has been gained, the new picture starts fully transparent so that it does not
        // give away the result before the animation.
        currentImage.Color = Color.White with { A = data.HasAdvanced ? 0 : 1 };
        beforeImage.Node.Active = false;

        myWaterCount.Text = GetThousandCommaText(page.MyWaterCount);
        noticeText.Text = page.NoticeText;
        // The deadline shown is the end of the count, not of the event. Between the two the page
        // can still be opened but says that the event has ended.
        eventEndTime.Text =
            data.IsCounting ? GetDeadlineText(TimeExtention.Local(page.CountEndTime)) : "イベントは終了しました";
        UpdateCount(page.TotalWaterCount, page.TotalEntryCount);

        // No featured step leaves currentItem untouched. Here eventEnded means that the count is
        // over, not that IsOver holds.
        if (data.FeaturedStep is { } featured) currentItem.SetCurrentStep(featured, rewardClicked.Raise, eventEnded: !data.IsCounting);
        foreach (var (row, step) in itemTemplate.Repeat(data.ListedSteps)) row.Setup(step, rewardClicked.Raise);
        if (data.HasAdvanced) PlayAnimationAsync(page.WatchedStepImageUrl).Forget(Gone);
    }

    /// <summary>
    /// Setup calls this with the totals of the page, and the handler with each later update.
    /// </summary>
    public void UpdateCount(long wateringTotal, long entryTotal)
    {
        UpdateCountLabel(wateringTotalCount, GetThousandCommaText(wateringTotal));
        UpdateCountLabel(totalEntryCount, GetThousandCommaText(entryTotal));
    }

    protected override Task OnOpen()
    {
        // The animator stays off until PlayAnimationAsync needs it, so it does not drive the
        // pictures of a page without a new step.
        clearAnimation.Enabled = false;
        return base.OnOpen();
    }

    /// <summary>A number that changes gives a pulse.</summary>
    static void UpdateCountLabel(Label label, string text)
    {
        // An empty label gets its first number without a pulse. After that the formatted texts are
        // compared: 1,200 to 1,201 pulses, 1,200 to 1,200 does not.
        var pulses = label.Text != "" && label.Text != text;
        label.Text = text;
        if (pulses) label.Node.Pulse(PulseScale, PulseTime, Ease.InQuart);
    }

    /// <summary>The picture that the player last saw turns into the present one.</summary>
    async Task PlayAnimationAsync(string watchedImageUrl)
    {
        beforeImage.Color = Color.White;
        beforeImage.SetTextureAsync(watchedImageUrl, setNativeSize: false);
        // Scrolling stays off until the animation is over. If the layer goes away first, Gone
        // cancels the wait and the rest is skipped.
        scrollRect.Enabled = false;
        await Wait.Seconds(ClearDelay, Gone);

        // The animator has to be enabled before it can play. It starts from the waiting state, and
        // the flag then lets it move on to the clear state.
        clearAnimation.Enabled = true;
        clearAnimation.Play(WaitState);
        clearAnimation.Set(ClearFlag, true);
        effect.Active = true;
        // The name alone would match as soon as the clear state begins; a progress of 1 means that
        // it has played through once.
        await Wait.Until(() => clearAnimation.Now() is { Name: ClearState, Progress: >= 1 }, Gone);

        scrollRect.Enabled = true;
        effect.Active = false;
        clearAnimation.Enabled = false;
        beforeImage.Node.Active = false;
    }
}
