/*
 * Fills one widget of the watering event from a step's data. Setup sets frames, stamp, count,
 * label and rewards for a row of the list. SetCurrentStep runs Setup itself and then rewords the
 * label for the panel, so it needs no Setup before it.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>A step of the watering event with its goal and rewards: a row of the list, or the panel of the present step.</summary>
public sealed class WateringEventLayerItem : Component
{
    const long Myriad = 10_000;

    [FromTemplate] Node stampObject = null!;
    [FromTemplate] Label clearCount = null!;
    [FromTemplate] Label stepLabelText = null!;
    [FromTemplate] Node achieveText = null!;
    [FromTemplate] RewardItem rewardPrefab = null!;
    [FromTemplate] Node frameDoing = null!, frameClear = null!, frameExtra = null!;

    /// <summary>In Japanese units: 123,456,789 reads 1億2345万6789回.</summary>
    public static string GetCountText(long count)
    {
        var myriads = count / Myriad;
        // A group of zero is dropped with its unit: 100,000,005 holds 10,000 myriads, which gives
        // 1億, nothing for 万 and then 5, and reads 1億5回.
        return Group(myriads / Myriad, Unit("億")) + Group(myriads % Myriad, Unit("万")) + Group(count % Myriad, "") + Unit("回");

        static string Group(long digits, string unit) => digits == 0 ? "" : $"{digits}{unit}";
        static string Unit(string text) => $"<size=20>{text}</size>";
    }

    public void Setup(StepInfoData info, Action<WateringEventItemData> onClickReward)
    {
        var isClear = info.Status == WaterStepStatus.Clear;
        // Exactly one of the three frames is on. An extra step keeps its own frame even when it is
        // cleared; then the stamp alone tells.
        frameExtra.Active = info.IsExtra;
        frameDoing.Active = !info.IsExtra && !isClear;
        frameClear.Active = !info.IsExtra && isClear;
        stampObject.Active = isClear;
        clearCount.Text = GetCountText(info.WaterCount);
        stepLabelText.Text = info.IsExtra ? "ExtraBonus" : $"Step{info.Step}";

        foreach (var (widget, reward) in rewardPrefab.Repeat(info.ItemList))
        {
            widget.Setup(reward.ItemId, IconSize.S);
            widget.SetRarity(reward.Rarity);
            widget.SetAmount(reward.Amount);
            widget.SetButtonAction(() => onClickReward(reward));
        }
    }

    public void SetCurrentStep(StepInfoData info, Action<WateringEventItemData> onClickReward, bool eventEnded)
    {
        Setup(info, onClickReward);
        achieveText.Active = !eventEnded;
        // Setup has just written the label anew, so these additions can't pile up. Step 3 reads
        // 今はStep3 while the event runs; afterwards Step3クリア報酬 if cleared, else plain Step3.
        if (!eventEnded) stepLabelText.Text = $"今は{stepLabelText.Text}";
        else if (info.Status == WaterStepStatus.Clear) stepLabelText.Text += "クリア報酬";
    }
}
