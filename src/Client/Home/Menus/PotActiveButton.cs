/*
 * Fills one banner from the server's data and keeps its countdowns and its shine up to date. Setup
 * draws the fixed parts once, then ShowTimes refreshes the rest each second, but only if something
 * on the banner can change with time. Setup is meant to run once for each spawned view, since a
 * second run would add a second timer.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ActiveMenu;

/// <summary>One banner. It shines while its gacha has better odds.</summary>
public sealed class PotActiveButton : Component
{
    [FromTemplate] Q7RawImage icon = null!;
    [FromTemplate] Q7RawImage puton = null!;
    [FromTemplate] Label nameLabel = null!;
    [FromTemplate] Node levelTag = null!;
    [FromTemplate] Label levelLabel = null!;
    [FromTemplate] Node timeRow = null!;
    [FromTemplate] Label timeLabel = null!;
    [FromTemplate] Node newBadge = null!;
    [FromTemplate] Node lastBadge = null!;
    [FromTemplate] Node ratioChangeIcon = null!;
    [FromTemplate] Label ratioChangeTimeLabel = null!;
    [FromTemplate] Shine iconShiny = null!;

    [FromTemplate] public Q7Button Button { get; private set; } = null!;

    public void Setup(ActiveMenuList banner)
    {
        icon.SetTextureAsync(banner.ThumbUrl, setNativeSize: false);
        puton.Node.Active = banner.PutOnTopUrl != "";
        puton.SetTextureAsync(banner.PutOnTopUrl, setNativeSize: false);
        nameLabel.Text = banner.ButtonLabel;
        levelTag.Active = banner.LevelLabel != "";
        levelLabel.Text = banner.LevelLabel;
        newBadge.Active = banner.IsNew;
        lastBadge.Active = banner.IsLastDay;

        Term?[] terms = [banner.AllRatioChangeTerm, banner.IndividualRatioChangeTerm];
        // Runs before the check below, which reads the row's state that this call sets. It also
        // fills the times at once, without a second's wait.
        ShowTimes();
        // A term that hasn't begun counts too, so that the shine can start while the banner is on
        // screen.
        if (timeRow.Active || terms.Any(term => term != null))
            TimeUtility.GetSecondsUpdateObservable().Subscribe(_ => ShowTimes()).AddTo(this);

        void ShowTimes()
        {
            timeLabel.Text = banner.IsViewEndTime ? TimeExtention.FormatTimeUntil(banner.EndDate) : "";
            timeRow.Active = timeLabel.Text != "";
            UpdateRatioChange(terms);
        }
    }

    void UpdateRatioChange(Term?[] terms)
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // The first running term wins. If the term for all has 2 hours left and the individual one
        // 5, the label counts down the 2, and turns to the individual term when the first has
        // ended.
        var running = terms.FirstOrDefault(term => term != null && TimeExtention.IsBetween(now, term.StartTime, term.EndTime));
        ratioChangeIcon.Active = running != null;
        iconShiny.Enabled = running != null;
        if (running != null) ratioChangeTimeLabel.Text = " " + TimeExtention.FormatTimeUntil(running.EndTime);
    }
}
