namespace Varnel.Ostrel.Home;

/// <summary>A room set with a check box for the group that is being edited.</summary>
public sealed class PotLayoutCoordGroupEditItem : AbstractPotLayoutCoordItem
{
    [FromTemplate] ToggledGraphic checkBoxToggle = null!;
    [FromTemplate] Node frame = null!;

    protected override void UpdateDataInternal(CoordDisplayItem item)
    {
        checkBoxToggle.Set(item.IsSelected);
        frame.Active = item.IsSelected;
    }
}
