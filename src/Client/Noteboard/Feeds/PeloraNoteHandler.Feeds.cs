/*
 * Opens the feed, one player's note and the exchanges with a player. Each public method starts an
 * async flow without waiting for it. A flow reloads the categories, builds a filter from the model
 * and requests the first entries; the feed and the single note also have gates to pass first. Only
 * when a reply has come does it open the screen, subscribe to its buttons and set up the screen,
 * then its list. A closed gate, a failed reload or a null reply ends the flow before that screen
 * is opened.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;

// The feeds, one player's note, and the exchanges with a player.
partial class PeloraNoteHandler
{
    /// <summary>Opens a feed. A category or item that isn't known is left out of the search.</summary>
    public void OpenMultiNoteLayer(
        PeloraNoteFilterType filterType, string categoryName = "", string searchItemId = "", string searchText = "") =>
        OpenFeedAsync(filterType, categoryName, searchItemId, searchText).Forget(Gone);

    public void OpenSingleNoteLayer(string mycode) => OpenNoteAsync(mycode).Forget(Gone);

    public void OpenIntersectionNote(string mycode) => OpenExchangesAsync(mycode).Forget(Gone);

    async Task OpenFeedAsync(PeloraNoteFilterType filterType, string categoryName, string searchItemId, string searchText)
    {
        // The gate comes first, so a player who doesn't pass it causes no request. The reload
        // comes before the category name is looked up below.
        if (!PassLevelGate() || !await model.ReloadCategoryList()) return;

        var filter = model.CreateMultipleNoteFilter(filterType);
        filter.SearchKeyword.Value = searchText;
        filter.SearchItemMaster.Value = Items.GetOrDefault(searchItemId);
        if (model.GetCategoryInfoByName(categoryName) is { } category) filter.Category.Value = category;
        // The request is made from the filter, so the keyword, item and category must be in it by
        // now.
        var request = PeloraNoteModel.CreateEveryoneNoteRequestParam(filter, filterType, offset: 0);
        if (await model.GetEveryoneNoteAsync(request) is not { } reply) return;

        var feed = await ReopenAsync<PeloraNoteMultiLayer>();
        feed.OpenAttentionObservable.SubscribeFlow(OpenAttentionLayer).AddTo(feed);
        feed.SwitchMyselfNoteObservable.Subscribe(_ => Switch(feed, () => OpenSingleNoteLayer(MyCode))).AddTo(feed);
        feed.Setup(filter);
        SetupList(feed, model.CreateBatch(Items, reply), model.GetMultipleNoteListOption(filterType));

        await RemoveFriendBadgeAsync(feed);
        if (model.IsNeedOpenAttention()) await OpenAttentionLayer();
        // A failed load has returned long before this, so the notice about clips stays until a
        // feed has really been opened.
        await UserModel.Notice.RemoveAsync(NoticeType.PeloraNoteClip);
    }

    async Task OpenNoteAsync(string mycode)
    {
        var isMine = mycode == MyCode;
        // && binds tighter than ||: the player's own note needs both gates, another player's only
        // the level gate. If the mission gate stops the player, the level gate isn't asked.
        if (isMine && !PassMissionGate() || !PassLevelGate()) return;

        await RefreshTreeInfoAsync();
        if (!await model.ReloadCategoryList()) return;

        var filter = model.CreateSingleNoteFilter(mycode);
        if (await model.GetNoteAsync(PeloraNoteModel.CreateNoteRequestParam(filter, offset: 0)) is not { } reply) return;

        // The reply doesn't say whose it is.
        Relation.With(mycode).Rank.Value = reply.FriendPointRank;
        var note = await ReopenAsync<PeloraNoteSingleLayer>();
        note.CreateNoteObservable.Subscribe(_ => OnCreateNote(note)).AddTo(note);
        note.SwitchMyselfNoteObservable.Subscribe(_ => Switch(note, () => OpenMultiNoteLayer(PeloraNoteFilterType.All))).AddTo(note);
        note.SwitchIntersectionNoteSubject.Subscribe(partner => Switch(note, () => OpenIntersectionNote(partner))).AddTo(note);
        note.Setup(reply, isMine, filter);
        if (isMine)
        {
            // The counts are brought up to date first, because the next line takes MyNoteListData
            // as present. Both follow note.Setup, which hides the page counter that
            // SetMyNoteDataList shows again.
            model.UpdateMyselfNoteListData(MyCode, reply);
            note.SetMyNoteDataList(model.MyNoteListData!);
        }
        SetupList(note, model.CreateBatch(Items, reply), new()
        {
            ShowOtherButtonType = PeloraNoteOptionButtonType.ShowAll,
            IsShowLock = isMine,
            IsShowPin = true,
            IsShowClip = true,
            IgnoreSelectItem = true,
        });

        // Only reached once the player's own note has loaded; reading another's note leaves this
        // notice alone.
        if (isMine) await UserModel.Notice.RemoveAsync(NoticeType.PeloraNoteSelf);
    }

    void OnCreateNote(PeloraNoteSingleLayer note)
    {
        // The limit is tested at each tap, not when the note opens. At the limit a popup takes the
        // place of the editor.
        if (model.IsMaxPage()) OpenPopup(PeloraNoteCommonPopupType.NoteMax).Forget(Gone);
        else OpenCreateLayer(note);
    }

    async Task OpenExchangesAsync(string mycode)
    {
        if (!await model.ReloadCategoryList()) return;

        var filter = model.CreateSingleNoteFilter(mycode);
        // Uses the same filter and request as a single note, but a different call, whose reply
        // also brings the nickname for the title.
        if (await model.GetNoteWithPartnerAsync(PeloraNoteModel.CreateNoteRequestParam(filter, offset: 0)) is not { } reply) return;

        var exchanges = await ReopenAsync<PeloraNoteIntersectionLayer>();
        exchanges.Setup(reply.Nickname, filter);
        // The batch's reload offset is replaced by -1, the value that a list holds before its
        // first Setup; its other values stay as the model made them.
        SetupList(exchanges, model.CreateBatch(Items, reply) with { ReloadOffset = -1 }, new()
        {
            ShowOtherButtonType = PeloraNoteOptionButtonType.ShowAll,
            IsShowOwner = true,
            IsShowLock = true,
            IsShowClip = true,
            IgnoreSelectItem = true,
        });
    }

    /// <summary>The missions must have come to writing pages.</summary>
    bool PassMissionGate() => Service.Tutorial.PassMission(QuestTask.PeloranotePost);

    bool PassLevelGate() => Service.Tutorial.PassLevel(UserModel.Tutorial.IsOpenNote);

    async Task OpenAttentionLayer()
    {
        // The time is set before the page opens, so it counts even if opening fails.
        model.UpdateOpenAttentionTime();
        var page = await OpenAsync<WebViewPopup>(LayerType.Middle);
        page.Setup(MyCode, UserModel.Account.EncMycode, PeloraNoteDefine.AttentionUrl, "ルール・注意事項", cleanCache: false);
    }
}
