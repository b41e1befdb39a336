namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;

/// <summary>A room set that a tap applies, or deletes while it shows its mark.</summary>
public sealed class PotLayoutCoordItem : AbstractPotLayoutCoordItem
{
    [FromTemplate] Node deleteObject = null!;

    protected override void UpdateDataInternal(DisplayCoordItem item) => deleteObject.Active = item.deleteMode;
}
