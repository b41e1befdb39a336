/*
 * Pairs each status with the toggle under the node of the same name, so a new member needs its
 * node.
 */
namespace Varnel.Ostrel.Items;

public sealed class SortingLockStatusSelector() : SortingFilterSelector<LockStatus>(ItemFilterType.LockStatus)
{
    protected override IEnumerable<(LockStatus, Q7Toggle)> FindChoices() =>
        Enum.GetValues<LockStatus>().Select(status => (status, Toggle(status.ToString())));
}
