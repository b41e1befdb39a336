namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

// The list of tags and their editor. Changes are collected until the player applies them; the owner saves them.
partial class FriendHandler
{
    const string GoOn = "編集をつづける";

    readonly Signal<EditTagParam> changeTag = new();
    FriendTagEditLayer? tagEditLayer;
    EditTagParam? editTagParam;

    /// <summary>A copy of each edit that is applied.</summary>
    public Observable<EditTagParam> ChangeTagObservable => changeTag;

    /// <summary>The editor has changes that aren't applied yet.</summary>
    bool IsTagEdited => editTagParam is { } edit && (edit.ChangeList.Count > 0 || edit.TagName != tagModel.NameOf(edit.Target));

    public void OpenTag() => OpenTagAsync().Forget(Gone);

    /// <summary>An applied edit couldn't be saved. Its marks are still on the screen, so its changes are pending again.</summary>
    public void RestoreTagEdit(EditTagParam unsaved)
    {
        if (editTagParam?.Target != unsaved.Target) return;
        foreach (var (mycode, change) in unsaved.ChangeList) editTagParam.ChangeList.TryAdd(mycode, change);
    }

    /// <summary>The friend has gone, or has got a tag elsewhere. What was pending for them no longer holds.</summary>
    public void ForgetTagChange(string mycode) => editTagParam?.ChangeList.Remove(mycode);

    async Task OpenTagAsync()
    {
        if (await tagModel.LoadListAsync() is not { } tags) return;
        (await OpenAsync<FriendTagLayer>()).Setup(tags, tag => OpenTagEditorAsync(tag).Forget(Gone));
    }

    async Task OpenTagEditorAsync(FriendTagID tag)
    {
        const string Question = "ほかのマークの変更が保存されていません\nこのまま進むと\n変更内容が破棄されます";
        if (editTagParam?.Target != tag && IsTagEdited && !await ConfirmLossAsync(Question, "内容を破棄", GoOn)) return;

        model.Clear();
        model.FilterTag = tag;
        await model.LoadListAsync(FriendListType.FriendTagFilter);
        if (IsGivenUp()) return;

        var layer = await OpenAsync<FriendTagEditLayer>();
        if (editTagParam?.Target != tag) editTagParam = new(tag, tagModel.NameOf(tag));
        if (layer != tagEditLayer) Wire(tagEditLayer = layer);
        SetupFront();
    }

    void Wire(FriendTagEditLayer layer)
    {
        const string Question = "変更が保存されていません\nこのまま戻ると\n変更内容が破棄されます";
        var mayLeaveAsync = AskBeforeLoss(layer, () => IsTagEdited ? new(Question, No: GoOn) : null);
        WireList(layer);
        layer.SearchTextObservable.Subscribe(UpdateSearchText).AddTo(layer);
        layer.SortOrderObservable.SubscribeFlow(OpenFriendSortingLayerAsync).AddTo(layer);
        layer.EditTagNameObservable.Subscribe(name => editTagParam?.TagName = name).AddTo(layer);
        layer.CloseRequestObservable.SubscribeFlow(async () =>
        {
            if (await mayLeaveAsync()) layer.Close();
        }).AddTo(layer);
        layer.ApplyObservable.Subscribe(_ => ApplyTagEdit()).AddTo(layer);
        Network.StayOnLostConnection().AddTo(layer);
        layer.Closing.Where(_ => layer == tagEditLayer).Subscribe(_ =>
        {
            editTagParam = null;
            tagEditLayer = null;
            ReturnToFront();
        }).AddTo(layer);
    }

    void SetupTagEditor()
    {
        if (editTagParam == null) return;
        model.UpdateTagSelect(editTagParam.ChangeList);
        tagEditLayer?.Setup(model, editTagParam, SelectedAction, UserModel.Account);
    }

    /// <summary>Taking a mark back leaves the friend with the tag that they had.</summary>
    void SelectedTag(LayoutData row)
    {
        if (editTagParam is not { } edit) return;
        var stored = row.User.Relation.Tag.Value;
        var isMarked = row.TagSelect.Value = !row.TagSelect.Value;
        if (isMarked == (stored == edit.Target)) edit.ChangeList.Remove(row.User.MyCode);
        else edit.ChangeList[row.User.MyCode] = new(row.User.MyCode, stored, isMarked ? edit.Target : FriendTagID.TagNone);
    }

    void ApplyTagEdit()
    {
        if (!IsTagEdited) return;
        var applied = new EditTagParam(editTagParam!);
        editTagParam!.ChangeList.Clear();
        changeTag.Raise(applied);
    }
}
