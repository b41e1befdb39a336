namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;

/// <summary>A room set with a check box for the group that is being edited.</summary>
public sealed class PotLayoutCoordGroupEditItem : AbstractPotLayoutCoordItem
{
    [FromTemplate] ToggledGraphic checkBoxToggle = null!;
    [FromTemplate] Node frame = null!;

    protected override void UpdateDataInternal(DisplayCoordItem item)
    {
        checkBoxToggle.Set(item.isSelected);
        frame.Active = item.isSelected;
    }
}
