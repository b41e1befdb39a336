namespace Varnel.Ostrel.Inventory;

/// <summary>One of the inventory's three lists, with a picture for when it is empty.</summary>
public abstract class AbstractInventoryLayout : LayoutGroupScrollRect
{
    [FromTemplate] Node noItemIcon = null!;

    int count;

    /// <summary>Shows other elements, from the top.</summary>
    public void UpdateList(int count)
    {
        ScrollRect.Content.Shift = ScrollRect.Content.Shift with { Y = 0 };
        UpdateListElement(count);
    }

    /// <summary>Shows the elements anew where they are; without a count, as many as before.</summary>
    public void UpdateListElement(int? newCount = null)
    {
        count = newCount ?? count;
        noItemIcon.Active = count == 0;
        ScrollRect.Velocity = Vector2.Zero;
        LayoutGroup.ForceUpdate(count);
    }
}
