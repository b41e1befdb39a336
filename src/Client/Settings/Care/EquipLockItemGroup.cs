/*
 * Connects the toggles of one accessory kind with the shared EquipLocks, which holds the state.
 * Setup builds the rows; from then on each toggle writes to EquipLocks and ShowLocks redraws
 * everything from it.
 */
namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto;

/// <summary>One kind of accessory: a switch for all of it, and a row for each piece that is worn.</summary>
public sealed class EquipLockItemGroup : Component
{
    [FromTemplate] AllLockType lockType;
    [FromTemplate] Q7Toggle allToggle = null!;
    [FromTemplate] Node allLockIcon = null!;
    [FromTemplate] EquipLockItem rowTemplate = null!;
    [FromTemplate] Node lockItemContent = null!;
    [FromTemplate] Node noItemText = null!;

    readonly List<(EquipLockItem Row, EquipLocks.Worn Item)> lockItems = [];
    EquipLocks locks = null!;

    public void Setup(EquipLocks locks, IReadOnlyList<string> pelorinNames, IReadOnlyList<string> pelorinThumbs)
    {
        this.locks = locks;
        foreach (var (row, _) in lockItems) row.Node.Destroy();
        lockItems.Clear();
        foreach (var item in locks.ItemsOf(lockType))
        {
            var row = rowTemplate.Spawn(lockItemContent);
            // The avatar's index picks its name and thumbnail, so both lists need an entry for
            // each avatar that wears something of this kind.
            row.UpdateData(item.Master, item.Avatar, pelorinNames[item.Avatar], pelorinThumbs[item.Avatar]);
            row.Switched.Subscribe(isOn => SetItem(item, isOn)).AddTo(row);
            lockItems.Add((row, item));
        }
        noItemText.Active = lockItems.Count == 0;
        ShowLocks();
    }

    protected override void OnCreate() => allToggle.Changed.Subscribe(SetKind).AddTo(this);

    void SetKind(bool isOn)
    {
        locks.SetKind(lockType, isOn);
        ShowLocks();
    }

    void SetItem(EquipLocks.Worn item, bool isOn)
    {
        locks.SetItem(item, isOn);
        ShowLocks();
    }

    /// <summary>
    /// One change can move other toggles: unlocking a single item switches the kind off, and
    /// locking the kind locks every row. Setting allToggle silently keeps the first case from
    /// running SetKind as well.
    /// </summary>
    void ShowLocks()
    {
        allLockIcon.Active = locks.ItemTypeLockSettings[lockType];
        allToggle.SetIsOnWithoutNotify(allLockIcon.Active);
        foreach (var (row, item) in lockItems) row.ShowLock(item.IsLocked);
    }
}
