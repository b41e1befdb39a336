namespace Varnel.Ostrel.Dressup;

/// <summary>A closet of saved outfits.</summary>
public abstract class AbstractCoordCloset : AbstractClosetLayer<DisplayCoordItem, DressupCoordLayout, DressupCoordLayoutItem>
{
    /// <summary>The id of an outfit that was tapped.</summary>
    public Signal<string> Selected { get; } = new();

    protected override DressupCoordLayout CreateCloset()
    {
        var layout = base.CreateCloset();
        layout.OnSelectItem = Selected.Raise;
        return layout;
    }
}
