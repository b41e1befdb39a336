/*
 * Runs the two flows for editing a group, each in a layer of its own that EditAsync's menu leads
 * to. The rename flow keeps the edited name in its layer, while the member flow keeps the
 * selection in the model. Both ask before unsaved edits are lost, and both report a successful
 * save through ShowSaved, which also has the book shown anew.
 */
namespace Varnel.Ostrel.Dressup;

/// <summary>Lets the player name a group of saved outfits or rooms, and choose its members.</summary>
/// <param name="openMembersAsync">Opens the screen for choosing members.</param>
/// <param name="onSaved">Shows the book anew.</param>
public sealed class CoordGroupEditor<TMembers>(
    IAppHandlers app, IDressupCoordModel model, Func<Task<TMembers>> openMembersAsync, Action onSaved)
    : AbstractHandler(app) where TMembers : AbstractSubLayer, ICoordGroupEditLayer
{
    public async Task EditAsync(CoordGroupCategory group)
    {
        var menu = await OpenAsync<CoordGroupEditDropDownLayer>();
        // The flows are started, not awaited, so the menu can close at once while they go on.
        menu.Setup(() => OpenGroupNameEditLayerAsync(group).Forget(Gone), () => OpenCoordGroupEditLayerAsync(group).Forget(Gone));
    }

    async Task OpenGroupNameEditLayerAsync(CoordGroupCategory group)
    {
        const string warning = "編集したコーデグループの名前が保存されていません\nこのまま戻ると編集内容が破棄されます";
        var layer = await OpenAsync<CoordGroupRenameLayer>();
        // Evaluated when the player wants to leave, so it compares the text of that moment. Null
        // means that there is nothing to lose.
        var mayLeaveAsync = AskBeforeLoss(layer, () => model.IsChangeGroupName(group, layer.EditingGroupName) ? LossOf(warning) : null);
        // Reset only puts the default name into the field; it is stored when the player confirms.
        layer.Setup(
            model.GetGroupName(group),
            onReset: () => layer.SetInputText(model.GetDefaultGroupName(group)),
            save: name => SaveNameAsync(group, name),
            onClose: () => CloseAsync(layer, mayLeaveAsync).Forget(Gone));
    }

    /// <summary>
    /// The result tells the layer whether to close. False leaves it open with the typed name.
    /// </summary>
    async Task<bool> SaveNameAsync(CoordGroupCategory group, string name)
    {
        if (!await model.SaveCoordGroupName(name, group).WaitAsync(Gone)) return false;

        ShowSaved("コーデグループの名前を変更しました");
        return true;
    }

    async Task OpenCoordGroupEditLayerAsync(CoordGroupCategory group)
    {
        // Asks about the whole book, not this group: an empty group can still be filled, but
        // without any saved entry there is nothing to choose from.
        if (model.GetCoordItem(CoordGroupCategory.CoordGroup_All).Count == 0)
        {
            await OpenAsync<MultiButtonPopupLayer>(LayerType.Middle, SubLayerType.DressupNoCoordError);
            return;
        }

        const string warning = "選択したコーデがあります\nこのまま戻ると編集内容は\n破棄されます";
        var layer = await openMembersAsync();
        // Has to run before ShowMembers and the taps, which work on the selection begun here and
        // don't name the group again.
        model.InitCoordSelectionData(group);
        ShowMembers();
        // A tap changes the model first and then shows the list again, so the marks and the
        // confirm button follow the selection. Undoing every change disables confirming again.
        layer.Selected.Subscribe(id =>
        {
            model.UpdateCoordGroupData(id);
            ShowMembers();
        }).AddTo(layer);
        layer.Confirmed.SubscribeFlow(() => SaveMembersAsync(layer)).AddTo(layer);
        var mayLeaveAsync = AskBeforeLoss(layer, () => model.IsChangeSelect() ? LossOf(warning) : null);
        layer.CloseRequested.SubscribeFlow(() => CloseAsync(layer, mayLeaveAsync)).AddTo(layer);

        void ShowMembers() => layer.Show(model.GetCoordItemForEdit(), canConfirm: model.IsChangeSelect());
    }

    async Task SaveMembersAsync(AbstractSubLayer layer)
    {
        // After a failed save the layer stays open, and the player can try again.
        if (!await model.SaveCoordGroupList().WaitAsync(Gone)) return;

        ShowSaved("登録するコーデを編集しました");
        // Closes directly rather than through CloseAsync, so the player isn't asked about losing
        // what was just saved.
        layer.Close();
    }

    void ShowSaved(string message)
    {
        Service.Header.AddToast(ToastType.Check, message, ToastTag.ChangeCoordGroup);
        onSaved();
    }

    static Loss LossOf(string warning) => new(warning, Yes: "破棄する", Layer: LayerType.Middle);

    static async Task CloseAsync(AbstractSubLayer layer, Func<Task<bool>> mayLeaveAsync)
    {
        if (await mayLeaveAsync()) layer.Close();
    }
}
