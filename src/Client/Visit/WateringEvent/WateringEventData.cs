namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;

/// <summary>The page of the watering event as the server has sent it, with its steps made ready to show.</summary>
public sealed class WateringEventData(EventPageReply page, IItemMasterHolder itemMaster)
{
    public EventPageReply Page => page;

    /// <summary>The highest first. Rewards that are no known items are left out.</summary>
    public IReadOnlyList<StepInfoData> StepInfos { get; } =
        [.. page.StepList.OrderByDescending(step => step.Step).Select(step => new StepInfoData(step, [.. RewardsOf(step, itemMaster)]))];

    public bool IsCounting => TimeUtility.GetCurrentUnixTimestampMillis() < page.CountEndTime;
    public bool IsOver => TimeUtility.GetCurrentUnixTimestampMillis() >= page.EventEndTime;

    /// <summary>A step has been reached since the player last looked.</summary>
    public bool HasAdvanced => page.CurrentStep != page.WatchedStep;

    /// <summary>Extra steps are a secret until they are reached.</summary>
    public IEnumerable<StepInfoData> ListedSteps => StepInfos.Where(step => !step.IsExtra || step.Step <= page.CurrentStep);

    /// <summary>The step in progress; once the count has ended, the last that was cleared.</summary>
    public StepInfoData? FeaturedStep => Find(page.CurrentStep) is var current && (IsCounting || current?.Status == WaterStepStatus.Clear)
        ? current
        : Find(Math.Max(1, page.CurrentStep - 1));

    StepInfoData? Find(int number) => StepInfos.FirstOrDefault(step => step.Step == number);

    static IEnumerable<WateringEventItemData> RewardsOf(StepInfo step, IItemMasterHolder itemMaster)
    {
        foreach (var reward in step.ItemList)
            if (itemMaster.TryGet(reward.ItemId, out var item)) yield return new(reward.ItemId, reward.Qty, item.Rarity);
    }
}
