namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;

// The page editor: opening it, its choices, its stored draft, and posting.
partial class PeloraNoteHandler
{
    const string OkButton = "ok_button", CancelButton = "cancel_button", DraftButton = "draft_button", CloseButton = "close";

    /// <param name="noteLayer">Reloaded after posting.</param>
    /// <param name="overrideDraftData">Without it the editor is empty and offers the stored draft.</param>
    void OpenCreateLayer(IPeloraNoteLayer? noteLayer, PeloraNoteDraftData? overrideDraftData = null) =>
        OpenEditorAsync(noteLayer, overrideDraftData).Forget(Gone);

    async Task OpenEditorAsync(IPeloraNoteLayer? noteLayer, PeloraNoteDraftData? overrideDraftData)
    {
        await RefreshTreeInfoAsync();
        if (!await model.ReloadCategoryList()) return;

        var draft = overrideDraftData ?? new();
        draft.Begin(isPrefilled: overrideDraftData != null);
        var editor = await OpenAsync<PeloraNoteCreateLayer>();
        editor.Attachments.SelectItemSubject.SubscribeFlow(() => OpenInventory(draft)).AddTo(editor);
        editor.SelectTemplateSubject.SubscribeFlow(() => OpenCreateTemplateLayer(draft)).AddTo(editor);
        editor.SelectCategorySubject.SubscribeFlow(() => OpenSelectCategoryLayerByCreate(draft)).AddTo(editor);
        editor.SelectRangeSubject.SubscribeFlow(() => OpenSelectRangeTypeLayer(draft)).AddTo(editor);
        editor.SelectCommentLimitSubject.SubscribeFlow(() => OpenSelectCommentLimitTypeLayer(draft)).AddTo(editor);
        editor.PostSubject.SubscribeFlow(() => draft.IsEditMode
            ? EditPage(editor, noteLayer, draft)
            : CreatePage(editor, noteLayer, draft)).AddTo(editor);
        var isUnanswered = false;
        Network.UnansweredObservable.Subscribe(_ => isUnanswered = true).AddTo(editor);
        editor.PreCloseSubject.SubscribeFlow(async () =>
        {
            if (!await MayCloseAsync(draft, UnsavedWork.GoBack)) return;

            editor.Close();
            if (isUnanswered) ShowPostAsync(noteLayer).Forget(Gone);  // the note may stand there all the same
        }).AddTo(editor);
        editor.AbandonedSubject.Where(_ => draft.IsChanged && CanKeep(draft)).Subscribe(_ => model.SaveDraft(draft)).AddTo(editor);
        // What can be kept as a draft isn't lost with the scene, unless the disk is full.
        Service.Unsaved.Hold(
            () => !editor.IsClosing && draft.IsChanged && (!CanKeep(draft) || Files.IsDiskFull), toLeave => MayCloseAsync(draft, toLeave))
            .AddTo(editor);
        editor.Attachments.SelectItemDetailSubject.Subscribe(OpenItemDetails).AddTo(editor);
        Network.StayOnLostConnection().AddTo(editor);  // the way to the title would take the text with it
        editor.Setup(draft);

        if (!draft.IsPrefilled && model.LoadDraft() is { } stored) await OpenDraftUseLayer(editor, draft, stored);
    }

    /// <summary>Without the new page a list would seem to have lost it, so it closes if it can't be loaded again.</summary>
    async Task ShowPostAsync(IPeloraNoteLayer? noteLayer)
    {
        if (await ReloadAsync(noteLayer) == null) noteLayer?.ScreenObject.Live()?.Close();
    }

    async Task OpenDraftUseLayer(PeloraNoteCreateLayer editor, PeloraNoteDraftData draft, PeloraNoteDraftJsonData stored)
    {
        switch (await AskAboutDraftAsync(SubLayerType.PeloraNoteDraftUsePopupLayer))
        {
            case OkButton: model.ApplyDraftDataFromJson(draft, stored, Items); break;
            case CancelButton: model.DeleteDraft(); break;
            case CloseButton: editor.Close(); break;
        }
    }

    async Task<bool> MayCloseAsync(PeloraNoteDraftData draft, string toLeave)
    {
        const string Question = "ノートの変更が保存されていません\nこのまま戻ると\n変更内容が破棄されます";
        if (!draft.IsChanged) return true;

        return draft.IsEditMode
            ? await ConfirmLossAsync(Question.Replace(UnsavedWork.GoBack, toLeave), "破棄する", "編集を続ける", LayerType.Middle)
            : await OpenCreateDraftConfirmLayer(draft);
    }

    /// <summary>Only new pages are kept as a draft, and only one of them: a stored one that wasn't offered to the player stays.</summary>
    bool CanKeep(PeloraNoteDraftData draft) => !draft.IsEditMode && !(draft.IsPrefilled && model.LoadDraft() != null);

    /// <summary>Keeps or drops what is written. False if the player goes on writing.</summary>
    async Task<bool> OpenCreateDraftConfirmLayer(PeloraNoteDraftData draft)
    {
        switch (await AskAboutDraftAsync(SubLayerType.PeloraNoteDraftPopupLayer))
        {
            case DraftButton:
                const string Question = "まえに保存した下書きは消えます。\nよろしいですか？";
                if (!CanKeep(draft) && !await ConfirmLossAsync(Question, "おきかえる", "キャンセル", LayerType.Middle)) return false;

                if (model.SaveDraft(draft)) return true;

                await NotifyAsync("空き容量不足", DiskSpace.TooLittle, face: PopupFace.Worried);
                return false;
            case CancelButton:
                if (!draft.IsPrefilled) model.DeleteDraft();
                return true;
            default:
                return false;
        }
    }

    /// <summary>The name of the button pressed. The back key counts as the close button.</summary>
    async Task<string> AskAboutDraftAsync(SubLayerType question)
    {
        var popup = await OpenAsync<MultiButtonPopupLayer>(LayerType.Middle, question);
        return await popup.AnswerAsync<string>(answer =>
            popup.Setup(ignoreBack: false, ignoreCurtainBack: true, selectToClose: true, answer, backAction: () => answer(CloseButton)));
    }

    /// <summary>A page that began with a given text leaves the stored draft alone, which it never offered.</summary>
    async Task CreatePage(PeloraNoteCreateLayer editor, IPeloraNoteLayer? noteLayer, PeloraNoteDraftData draft)
    {
        if (await model.CreatePageAsync(draft) == null) return;

        if (!draft.IsPrefilled) model.DeleteDraft();
        editor.Live()?.Close();
        ShowPostAsync(noteLayer).Forget(Gone);
        Service.Header.AddToast(ToastType.Check, "ノートを作成しました");
        Service.QuestNotice.CheckProgress();
    }

    async Task EditPage(PeloraNoteCreateLayer editor, IPeloraNoteLayer? noteLayer, PeloraNoteDraftData draft)
    {
        if (await model.EditPageAsync(draft) == null) return;

        editor.Live()?.Close();
        Reload(noteLayer);
        Service.Header.AddToast(ToastType.Check, "ノートを編集しました");
    }

    async Task OpenSelectCategoryLayerByCreate(PeloraNoteDraftData draft)
    {
        var category = await OpenSelectCategoryLayer("ノートを公開するカテゴリを1つ選択してください", draft.Category.Value, isUseDefault: false);
        draft.Category.Value = category;
        if (!IsExchangeCategory(category.CategoryId)) draft.ClearMarks();
    }

    async Task<CategoryInfo> OpenSelectCategoryLayer(string description, CategoryInfo? selectedCategory, bool isUseDefault)
    {
        var sheet = await ReopenAsync<PeloraNoteCategoryLayer>();
        return await sheet.ChooseAsync(description, model.GetSelectableCategories(isUseDefault), selectedCategory);
    }

    async Task OpenSelectRangeTypeLayer(PeloraNoteDraftData draft)
    {
        var ranges = PeloraNoteDefine.IsReleasedNewRange
            ? PeloraNoteDefine.CreateRangeDictionary
            : PeloraNoteDefine.CreateRangeDictionaryDeprecated;
        draft.Range.Value = (PeloraNoteRangeType)await DropDownAsync((int)draft.Range.Value, ranges, "公開範囲", "誰まで公開するか選択してください");
    }

    async Task OpenSelectCommentLimitTypeLayer(PeloraNoteDraftData draft) =>
        draft.CommentLimit.Value = (PeloraNoteCommentLimitType)await DropDownAsync(
            (int)draft.CommentLimit.Value, PeloraNoteDefine.CreateCommentLimitDictionary,
            "コメント可能範囲", "この投稿にコメントできる範囲を選択してください");

    /// <summary>Ends as cancelled if the menu closes without a choice.</summary>
    /// <param name="mustChange">A tap on the present choice leaves the menu open.</param>
    async Task<int> DropDownAsync(
        int present, OrderedDictionary<int, string> choices, string title, string description, bool mustChange = false)
    {
        var menu = await ReopenAsync<DropDownMenuLayer>();
        var choice = await menu.AnswerAsync<int>(answer => menu.Setup(present, choices, title, description, key =>
        {
            if (key != present || !mustChange) answer(key);
        }));
        menu.Close();
        return choice;
    }
}
