namespace Varnel.Ostrel.Dressup;

/// <summary>The closet of items. The lists of themes and of worn items lie in its grid too, so that they slide with it.</summary>
[Screen(SubLayerType.DressupCloset, LayerType.Back)]
public sealed class DressupClosetLayer : AbstractClosetLayer<DisplayItem, DressupClosetLayout, DressupClosetLayoutItem>
{
    /// <summary>A cell was tapped. Its avatar is 0 unless it belongs to one of the two.</summary>
    public Signal<(int AvorinIndex, string Id)> Selected { get; } = new();

    /// <summary>Shows anew who wears what, and who is being dressed.</summary>
    public void UpdateSelect() => CurrentLayout?.UpdateSelect();

    /// <summary>Slides to a bare wall, or to another list.</summary>
    public void ShowContent(Box? content, int direction)
    {
        UpdateListWithTopOffset([], direction, scrollPositionY: 0, enableBack: false);
        CurrentLayout!.NoItemIcon?.Active = false;
        content?.SetParent(CurrentLayout.Node);
    }

    protected override DressupClosetLayout CreateCloset()
    {
        var layout = base.CreateCloset();
        layout.OnSelectItem = (avorinIndex, id) => Selected.Raise((avorinIndex, id));
        return layout;
    }
}
