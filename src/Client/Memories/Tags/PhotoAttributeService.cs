/*
 * Runs an editing session on a copy of a PhotoAttribute and writes the copy back only on
 * confirmation. Both public open methods go through EditAsync, where a null saveComment means a
 * search and anything else a comment. EditAsync loads the pickup tags, opens a
 * PhotoAttributeInput, connects its observables to the steps here, and waits until it closes.
 * Those steps fill the draft or the editor's lists. The tags come from the one TagModel that the
 * service holds, so its lists last from one session to the next.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Lets the player edit an attribute. It changes only if they confirm.</summary>
/// <param name="inventory">Needed to search by an item.</param>
public sealed class PhotoAttributeService(IAppHandlers handlers, InventoryHandler? inventory) : AbstractHandler(handlers)
{
    readonly TagModel tagModel = new(handlers.Network);

    PhotoAttributeInput? commentInput;

    /// <summary>The editor, while it is open.</summary>
    public Node? CommentInputRoot => commentInput.Live()?.Node;

    /// <summary>Answers whether it was saved.</summary>
    /// <param name="save">False keeps the editor open, with what was typed.</param>
    public Task<bool> OpenCommentEditorAsync(PhotoAttribute attribute, Func<PhotoAttribute, Task<bool>> save) =>
        EditAsync(attribute, async edited => await ValidateCommentAsync(edited.Comment) && await save(edited));

    /// <summary>Answers whether the player has confirmed.</summary>
    public Task<bool> OpenSearchEditorAsync(PhotoAttribute attribute) => EditAsync(attribute, saveComment: null);

    async Task<bool> EditAsync(PhotoAttribute attribute, Func<PhotoAttribute, Task<bool>>? saveComment)
    {
        using var stay = saveComment == null ? null : Network.StayOnLostConnection();
        // A failed load falls back on the list held from before, which may be null; the editor
        // then shows no pickup tags.
        var pickupTags = await tagModel.LoadPickupTagAsync() ?? tagModel.PickupList;
        // Checked after the wait, since another editor, for a comment or a search, may have opened
        // during it.
        if (CommentInputRoot != null) return false;

        var draft = new PhotoAttribute(attribute);
        var settings = Master.Setting.Memories!;
        var editor = commentInput = await OpenAsync<PhotoAttributeInput>();
        if (saveComment == null) editor.SetupSearch(draft, pickupTags, settings.TagLessCount);
        else editor.SetupComment(draft, settings.WordCountLimit, pickupTags);

        var isConfirmed = false;
        editor.ConfirmObservable.SubscribeFlow(ConfirmAsync).AddTo(editor);
        const string Question = "変更したコメントが\n保存されていません\nこのまま戻ると\n変更内容が破棄されます";
        // Only a comment that differs from the attribute's brings the question; a search, or a
        // change of the tag alone, closes without it.
        var mayLeaveAsync = AskBeforeLoss(editor, () => saveComment != null && draft.Comment != attribute.Comment ? new(Question) : null);
        editor.CloseRequestObservable.SubscribeFlow(async () =>
        {
            if (await mayLeaveAsync()) editor.Close();
        }).AddTo(editor);
        editor.SelectItemObservable.SubscribeFlow(() => SelectItemAsync(draft)).AddTo(editor);
        editor.SearchTagObservable.Subscribe(key => SearchTagAsync(editor, key).Forget(Gone)).AddTo(editor);
        editor.OpenMoreOfficialTabObservable.SubscribeFlow(() => OpenMoreOfficialTagListAsync(editor)).AddTo(editor);

        await editor.WaitClosingAsync(Gone);
        return isConfirmed;

        async Task ConfirmAsync()
        {
            // A copy is saved, so that what is typed during the save changes neither the data
            // handed over nor what is kept afterwards.
            var confirmed = new PhotoAttribute(draft);
            if (saveComment != null && !await saveComment(confirmed)) return;
            if (editor.Live() is not { IsClosing: false }) return;

            attribute.CopyFrom(confirmed);
            // Must be set before Close, which ends the wait in EditAsync that leads to the return
            // of this value.
            isConfirmed = true;
            editor.Close();
        }
    }

    /// <summary>A call that fails has told the player already, and says nothing about the comment.</summary>
    async Task<bool> ValidateCommentAsync(string comment)
    {
        var reply = await Network.TryCallAsync(to => new Profile.ProfileClient(to).CheckTextAsync(new() { Text = comment }));
        if (reply is { Ok: false }) await NotifyAsync("エラー", "不適切な文言が含まれています", layer: LayerType.Middle, face: PopupFace.Worried);
        return reply is { Ok: true };
    }

    async Task SearchTagAsync(PhotoAttributeInput editor, string key)
    {
        var found = await tagModel.SearchTagAsync(key);
        // The editor may have gone during the call. A failed search gives null, which brings the
        // pickup tags back.
        editor.Live()?.ChangeSearchMode(found);
    }

    async Task OpenMoreOfficialTagListAsync(PhotoAttributeInput editor)
    {
        // Each opening asks for one more page. If that fails, the pages held are listed; if there
        // are none, no list opens.
        if ((await tagModel.LoadOldOfficialTagAsync() ?? tagModel.OldOfficialList) is not { } tags) return;

        var list = await OpenAsync<PhotoTagListLayer>();
        list.UpdateSource(tags.List);
        list.SelectObservable.Subscribe(editor.SelectTag).AddTo(list);
        list.MoreObservable.Subscribe(_ => LoadMoreAsync().Forget(Gone)).AddTo(list);

        async Task LoadMoreAsync()
        {
            // The load extends the same TagList that tags refers to, so tags.List already holds
            // the new page here.
            if (await tagModel.LoadOldOfficialTagAsync() != null) list.Live()?.UpdateSource(tags.List);
        }
    }

    async Task SelectItemAsync(PhotoAttribute draft)
    {
        if (inventory == null) return;

        var sorting = new ItemSortingParameter([ItemCategory.Fashion, ItemCategory.PelorinPerfume])
        {
            WhereFilterUsed = FilterUsingScene.AlbumSearch,
        };
        var themeSorting = new ItemSortingParameter(sorting) { WhereFilterUsed = FilterUsingScene.AlbumSearchTheme };
        await inventory.OpenInventorySelectMode(
            (_, ids) => Choose(ids),
            new() { Sorting = new(sorting, themeSorting, IsSaved: true), ItemCategoryFilterForTheme = SubCategory.FASHION_ALL });
        inventory.DisableTabs(InventoryCategory.POT, InventoryCategory.FRUIT);

        void Choose(List<string> ids)
        {
            LayerHandler.RemoveLayerAsync(LayerType.Middle, SubLayerType.InventoryLayer).Forget(Gone);
            // Only a single id known to the item master changes the draft; no id, or two, leaves
            // the item as it was.
            if (ids is [var id] && Master.Item.GetOrDefault(id) is { } item) draft.Item.Value = item;
        }
    }
}
