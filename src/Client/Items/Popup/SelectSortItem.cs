namespace Varnel.Ostrel.Items;

/// <summary>A key to sort by, with a toggle for each direction. All directions of all keys form one group.</summary>
public sealed class SelectSortItem : Component
{
    const float DisabledAlpha = 0.3f;

    [FromTemplate] public ItemSortType SortType { get; private set; }
    [FromTemplate] Q7Toggle ascending = null!;
    [FromTemplate] Q7Toggle descending = null!;

    public bool Selected => ascending.On || descending.On;
    public bool Ascending => ascending.On;
    public bool IsInteractable => ascending.Interactable;

    public void Select(bool ascending) => (ascending ? this.ascending : descending).SetIsOnWithoutNotify(true);

    public void SetInteractable(bool enable)
    {
        ascending.Interactable = descending.Interactable = enable;
        Node.Get<Group>()!.Alpha = enable ? 1 : DisabledAlpha;
    }
}
