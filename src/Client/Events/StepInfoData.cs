namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

/// <summary>One step of the watering event, as its list shows it.</summary>
public sealed class StepInfoData(StepInfo info, IReadOnlyList<WateringEventItemData> itemList)
{
    public int Step => info.Step;
    public long WaterCount => info.WaterCount;
    public WaterStepStatus Status => info.Status;
    public bool IsExtra => info.IsExtra;
    public IReadOnlyList<WateringEventItemData> ItemList => itemList;
}
