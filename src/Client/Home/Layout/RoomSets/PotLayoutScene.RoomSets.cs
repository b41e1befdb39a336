namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Upload.ImageUpload;
using Varnel.Ostrel.Room;
using static Varnel.Ostrel.Dressup.CoordGroupTexts;

// Room sets: whole layouts that the player keeps on the server, in five groups.
public sealed partial class PotLayoutScene
{
    const string BookFullCode = "PotCodeBookOverMax";
    const int ThumbnailQuality = 100;

    async Task LoadRoomSetsAsync()
    {
        await model.LoadCoordListAsync().WaitAsync(Left);
        ShowRoomSets();
    }

    void ShowRoomSets()
    {
        selector.SideMenu.SetCoordCount(UserModel.Pot.CoordSaveCount.CurrentValue, UserModel.Pot.CoordSaveLimit);
        if (Category == LayoutCategory.COORDBOOK) selector.ForceUpdateList();
    }

    void ToggleDeleteMode()
    {
        model.CoordDeleteMode = !model.CoordDeleteMode;
        ShowRoomSets();
    }

    async Task ApplyCoordinateAsync(string id)
    {
        if (model.FindCoordinate(id) is not { } set) return;

        if (model.IsInCloak(set))
        {
            if (!await AskAsync("クロークに入っているアイテムがあるため\n配置できません。\nクロークから取り出して配置しますか？", "はい", "いいえ")) return;

            await model.RemoveCloakItemInCoord(set).WaitAsync(Left);
        }
        await UpdateTaskAsync(() => ChangeLayoutAsync(set.Coordinate));
    }

    async Task DeleteCoordinateAsync(string id)
    {
        if (model.FindCoordinate(id) is not { } set) return;

        var popup = await OpenAsync<CoordDeletePopup>(LayerType.Middle, SubLayerType.PotCoordDeleteConfirm);
        await popup.AnswerAsync<Unit>(answer => popup.Setup(set.ThumbUrl, setNativeSize: false, () => answer(Unit.Default)));
        if (!await model.DeleteCoordinateAsync(id).WaitAsync(Left)) return;

        Toast(ToastTag.ChangedCoord, "削除しました。");
        ShowRoomSets();
    }

    async Task SaveCoordinateAsync()
    {
        await WhenIdleAsync();

        // The limit is unknown if the list couldn't be loaded. Then the server decides.
        if (UserModel.Pot is { CoordSaveLimit: > 0 } pot && pot.CoordSaveCount.CurrentValue >= pot.CoordSaveLimit)
        {
            await OpenBookFullAsync();
            return;
        }

        using var indicator = await LayerHandler.HoldLoadingAsync();
        var layout = CurrentLayout;
        var address = await AwsUploader.UploadJpegAsync(await RenderThumbnailAsync(layout), UploadKind.PotCoordinate).WaitAsync(Left);
        if (address is null)
        {
            indicator.Dispose();
            await NotifyAsync("エラー", "通信エラーが発生しました。");
        }
        else if (await model.SaveCoordinateAsync(layout, address, error => ReportSaveErrorAsync(error).Forget(Left)).WaitAsync(Left))
        {
            Toast(ToastTag.ChangedCoord, "コーデを保存しました。");
            Service.QuestNotice.CheckProgress();
            ShowRoomSets();
        }
    }

    async Task<byte[]> RenderThumbnailAsync(IReadOnlyList<PotEquipItem> layout)
    {
        using var creator = new PotOverviewTextureCreator(layout, AssetLoader);
        var picture = await creator.ShotAsync().WaitAsync(Left);
        var jpeg = picture.ToJpeg(ThumbnailQuality);
        picture.Destroy();
        return jpeg;
    }

    async Task ReportSaveErrorAsync(GrpcClientException error)
    {
        if (error.StatusMessage == BookFullCode) await OpenBookFullAsync();
        else await (await OpenAsync<PopupLayer>(LayerType.Middle)).NotifyAsync("通信エラー", error.Message);
    }

    Task OpenBookFullAsync() => OpenAsync<MultiButtonPopupLayer>(LayerType.Middle, SubLayerType.DressupCoordLimitError);

    async Task OpenGroupMenuAsync()
    {
        var group = selector.GroupProperty.CurrentValue;
        var menu = await OpenAsync<CoordGroupEditDropDownLayer>();
        menu.Setup(() => OpenGroupNameEditLayerAsync(group).Forget(Left), () => OpenCoordGroupEditLayerAsync(group).Forget(Left));
    }

    async Task OpenGroupNameEditLayerAsync(CoordGroupCategory group)
    {
        var screen = await OpenAsync<CoordGroupRenameLayer>();
        screen.Setup(
            model.GetCoordGroupName(group),
            onReset: () => screen.SetInputText(PotLayoutSceneModel.GetDefaultGroupName(group)),
            save: RenameAsync,
            onClose: () => DiscardAsync(screen, model.IsChangeGroupName(group, screen.EditingGroupName), NameUnsaved).Forget(Left));

        async Task<bool> RenameAsync(string name)
        {
            if (!await model.SaveCoordGroupName(name, group).WaitAsync(Left)) return false;

            Toast(ToastTag.ChangeCoordGroup, NameSaved);
            ShowRoomSets();
            return true;
        }
    }

    async Task OpenCoordGroupEditLayerAsync(CoordGroupCategory group)
    {
        if (UserModel.Pot.CoordSaveList.Count == 0)
        {
            await OpenAsync<MultiButtonPopupLayer>(LayerType.Middle, SubLayerType.DressupNoCoordError);
            return;
        }

        var screen = await OpenAsync<PotCoordGroupEditLayer>();
        model.InitCoordSelectionData(group);
        screen.Show(model.GetCoordItemForEdit(group, needUpdateOrder: true), canConfirm: false);
        screen.Selected.Subscribe(Toggle).AddTo(screen);
        screen.Confirmed.SubscribeFlow(SaveAsync).AddTo(screen);
        screen.CloseRequested.SubscribeFlow(() => DiscardAsync(screen, model.IsChangeSelect(), MembersUnsaved)).AddTo(screen);

        void Toggle(string id)
        {
            model.UpdateCoordGroupData(id);
            screen.Show(model.GetCoordItemForEdit(group, needUpdateOrder: false), model.IsChangeSelect());
        }

        async Task SaveAsync()
        {
            if (!await model.SaveCoordGroupList(group).WaitAsync(Left)) return;

            Toast(ToastTag.ChangeCoordGroup, MembersSaved);
            ShowRoomSets();
            screen.Close();
        }
    }

    /// <summary>Closes an editing screen, after a question if that loses changes.</summary>
    async Task DiscardAsync(AbstractSubLayer screen, bool changed, string warning)
    {
        if (!changed || await AskAsync(warning, yes: Discard, no: KeepEditing)) screen.Close();
    }

    async Task<bool> AskAsync(string body, string yes, string no) =>
        await (await OpenAsync<PopupLayer>(LayerType.Middle)).ConfirmLossAsync(body, yes, no);
}
