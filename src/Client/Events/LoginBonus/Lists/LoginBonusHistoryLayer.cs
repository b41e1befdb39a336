namespace Varnel.Ostrel.Events;

/// <summary>What the boards have brought in this month and the last.</summary>
[Screen(SubLayerType.LoginBonusHistory, LayerType.Middle, LayerStyle.Sheet)]
public sealed class LoginBonusHistoryLayer : AbstractSubLayer
{
    [FromTemplate] LoginBonusHistoryListGroup groupTemplate = null!;
    [FromTemplate] Node content = null!;

    public void Setup(IEnumerable<RewardRecordMonthList> months)
    {
        content.RemoveChildren();
        foreach (var month in months) groupTemplate.Spawn(content).Setup(month.Month, month.RecordList);
    }
}
