/*
 * Keeps one outfit book view open and fills it from the model for the group that the footer's
 * current tab selects. CreateAsync must finish first, since it makes the view and the group editor
 * that the other methods use. A toggled delete mode leads to Refresh, which the group editor also
 * gets as a callback.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;
using static CoordGroupCategory;

/// <summary>Shows the outfit book.</summary>
public sealed class DressupCoordHandler(IAppHandlers app, IDressupCoordModel model, DressupFooterHandler footerHandler)
    : AbstractHandler(app)
{
    CoordGroupEditor<DressupCoordGroupEditLayer> groupEditor = null!;

    /// <summary>It stays open, and is hidden while another tab is shown.</summary>
    public DressupCoordView CoordView { get; private set; } = null!;

    /// <summary>
    /// Adds 1 to undo the model's IndexOf, so index 0 becomes the category with value 1.
    /// </summary>
    CoordGroupCategory Group => (CoordGroupCategory)(footerHandler.Current.Detail.ToCoordGroupIndex() + 1);
    bool IsShown => footerHandler.Current.Main == MainCategory.COORDBOOK;

    public async Task CreateAsync()
    {
        groupEditor = new CoordGroupEditor<DressupCoordGroupEditLayer>(Handlers, model, OpenMembersAsync, Refresh).AddTo(this);
        CoordView = await OpenAsync<DressupCoordView>();
        CoordView.SetLightProperty(footerHandler.SideMenu.IsLightObservable);
        // Hiding also builds the first, empty grid, so a later call with direction 0 has one to
        // refill.
        CoordView.Hide();
    }

    public void OpenCoordView(int direction, float scrollPositionY) =>
        CoordView.Show(model.GetCoordItem(Group), direction, scrollPositionY, Group == CoordGroup_All ? null : model.GetGroupName(Group));

    /// <summary>Shows the book anew where it stands, if it is shown at all.</summary>
    public void Refresh()
    {
        if (IsShown) OpenCoordView(direction: 0, scrollPositionY: 0);
    }

    public void ToggleCoordinateDeleteMode()
    {
        // The flag is copied into the entries when a list is made, so the cells show it only after
        // the refresh.
        model.ToggleCoordDeleteMode();
        Refresh();
    }

    public Task OpenEditLayerAsync() => groupEditor.EditAsync(Group);

    async Task<DressupCoordGroupEditLayer> OpenMembersAsync()
    {
        var layer = await OpenAsync<DressupCoordGroupEditLayer>();
        layer.SetLightProperty(footerHandler.SideMenu.IsLightObservable);
        return layer;
    }
}
