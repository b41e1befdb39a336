namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;
using static CoordGroupTexts;

/// <summary>Shows the outfit book, and lets the player name its groups and choose their members.</summary>
public sealed class DressupCoordHandler(IAppHandlers app, IDressupCoordModel model, DressupFooterHandler footerHandler)
    : AbstractHandler(app)
{
    /// <summary>It stays open, and is hidden while another tab is shown.</summary>
    public DressupCoordView CoordView { get; private set; } = null!;

    DetailCategory Tab => footerHandler.Current.Detail;
    bool IsShown => footerHandler.Current.Main == MainCategory.COORDBOOK;

    public async Task CreateAsync()
    {
        CoordView = await OpenAsync<DressupCoordView>();
        CoordView.SetLightProperty(footerHandler.SideMenu.IsLightObservable);
        CoordView.Hide();
    }

    public void OpenCoordView(int direction, float scrollPositionY) =>
        CoordView.Show(model.GetCoordItem(Tab), direction, scrollPositionY, Tab.IsCoordGroup() ? model.GetGroupName(Tab) : null);

    /// <summary>Shows the book anew where it stands, if it is shown at all.</summary>
    public void Refresh()
    {
        if (IsShown) OpenCoordView(direction: 0, scrollPositionY: 0);
    }

    public void ToggleCoordinateDeleteMode()
    {
        model.ToggleCoordDeleteMode();
        Refresh();
    }

    public async Task OpenEditLayerAsync()
    {
        var group = Tab;
        var menu = await OpenAsync<CoordGroupEditDropDownLayer>();
        menu.Setup(() => EditNameAsync(group).Forget(Gone), () => EditMembersAsync(group).Forget(Gone));
    }

    async Task EditNameAsync(DetailCategory group)
    {
        var layer = await OpenAsync<CoordGroupRenameLayer>();
        layer.Setup(
            model.GetGroupName(group),
            onReset: () => layer.SetInputText(model.GetDefaultGroupName(group)),
            save: name => SaveNameAsync(group, name),
            onClose: () => CloseAsync(layer, model.IsChangeGroupName(group, layer.EditingGroupName), NameUnsaved).Forget(Gone));
    }

    async Task<bool> SaveNameAsync(DetailCategory group, string name)
    {
        if (!await model.SaveCoordGroupName(name, group).WaitAsync(Gone)) return false;

        ShowSaved(NameSaved);
        return true;
    }

    async Task EditMembersAsync(DetailCategory group)
    {
        if (model.GetCoordItem(DetailCategory.CoordAll).Count == 0)
        {
            await OpenAsync<MultiButtonPopupLayer>(LayerType.Middle, SubLayerType.DressupNoCoordError);
            return;
        }

        var layer = await OpenAsync<DressupCoordGroupEditLayer>();
        model.InitCoordSelectionData(group);
        layer.SetLightProperty(footerHandler.SideMenu.IsLightObservable);
        ShowMembers(needUpdateOrder: true);
        layer.Selected.Subscribe(id =>
        {
            model.UpdateCoordGroupData(id);
            ShowMembers(needUpdateOrder: false);
        }).AddTo(layer);
        layer.Confirmed.SubscribeFlow(() => SaveMembersAsync(layer, group)).AddTo(layer);
        layer.CloseRequested.SubscribeFlow(() => CloseAsync(layer, model.IsChangeSelect(), MembersUnsaved)).AddTo(layer);

        void ShowMembers(bool needUpdateOrder)
        {
            layer.CanConfirm = model.IsChangeSelect();
            layer.UpdateList(model.GetCoordItemForEdit(group, needUpdateOrder), direction: 0, scrollPositionY: 0);
        }
    }

    async Task SaveMembersAsync(AbstractSubLayer layer, DetailCategory group)
    {
        if (!await model.SaveCoordGroupList(group).WaitAsync(Gone)) return;

        ShowSaved(MembersSaved);
        layer.Close();
    }

    void ShowSaved(string message)
    {
        Service.Header.AddToast(ToastType.Check, message, ToastTag.ChangeCoordGroup);
        Refresh();
    }

    async Task CloseAsync(AbstractSubLayer layer, bool isChanged, string warning)
    {
        if (!isChanged || await (await OpenAsync<PopupLayer>(LayerType.Middle)).ConfirmLossAsync(warning, Discard, KeepEditing))
            layer.Close();
    }
}
