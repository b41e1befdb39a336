/*
 * Opens the search screen and the sheets and popups in which the player chooses how a list is
 * searched, sorted or filtered. A choice is written to the shared model first, and rows are loaded
 * again through ChangeCategory only where it alters the current list. The search screen takes the
 * place of the list screen, so the two hand over through the fields listLayer and searchLayer,
 * which their closing handlers check.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

// Searching, sorting, and the switch for automatic blocking.
partial class FriendHandler
{
    const string AutoBlockOffQuestion = "自動ブロックを解除します\n\n自動ブロックを解除すると\n自動ブロックによってブロックしていた\n相手のブロックが解除されます";

    const string AutoBlockOnQuestion = "現在あなたをブロックしている相手と\n今後あなたをブロックした相手を\n自動でブロックします\n\n"
        + "相手がブロックを解除しても\n自動ブロックは継続されます\n\n自動ブロックした相手は\nブロックリストには表示されず\n人数にもカウントされません";

    async Task OpenSearchAsync(FriendListType type)
    {
        if (!Service.Tutorial.PassMission(QuestTask.FriendRequest)) return;

        model.Clear();
        await model.LoadListAsync(type);
        if (IsGivenUp()) return;

        // Kept in a local, since DropList clears the field. With the field cleared first, the
        // closing handler of the old list finds that it is no longer the current one and doesn't
        // reload a screen behind the search.
        var list = listLayer;
        model.ResetFilterTemporaryCache();
        DropList();
        var layer = await OpenAsync<FriendSearchLayer>();
        list?.GiveWay(layer);
        // An open search screen can be returned again. Wiring it twice would run each of its
        // handlers twice.
        if (layer != searchLayer) Wire(searchLayer = layer);
        SetupFront();
        openedList.Raise(Unit.Default);
    }

    void Wire(FriendSearchLayer layer)
    {
        WireList(layer);
        model.SearchTypeTitle.Subscribe(layer.ShowSearchType).AddTo(layer);
        layer.OpenFriendListObservable.SubscribeFlow(() => OpenListAsync(FriendListType.Friend)).AddTo(layer);
        layer.SearchObservable.Subscribe(UpdateSearchText).AddTo(layer);
        layer.SearchTypeObservable.SubscribeFlow(OpenSelectSearchTypeAsync).AddTo(layer);
        // OpenListAsync clears searchLayer before a list replaces this screen, so this runs only
        // when the search is closed for itself.
        layer.Closing.Where(_ => layer == searchLayer).Subscribe(_ =>
        {
            searchLayer = null;
            ReturnToFront();
        }).AddTo(layer);
    }

    /// <summary>The choice holds from the next search on.</summary>
    async Task OpenSelectSearchTypeAsync()
    {
        var menu = await OpenAsync<DropDownMenuLayer>();
        // The menu works with the numbers that key SearchTextList, hence the casts in both
        // directions.
        var chosen = await menu.AnswerAsync<int>(answer => menu.Setup((int)model.SearchType.Value, FriendDefines.SearchTextList, answer));
        model.SearchType.Value = (FriendSearchType)chosen;
        menu.Close();
    }

    async Task OpenFriendSortingLayerAsync()
    {
        var type = model.CurrentListType;
        var isTree = type == FriendListType.Tree;
        var sheet = await OpenAsync<FriendSortingLayer>();
        // Null or an empty list marks what the current list doesn't offer. Tree gets a filter but
        // no order, tags or keyword; FriendTagFilter gets an order and a keyword but no tags or
        // filter.
        sheet.Setup(
            order: isTree ? null : model.OrderParam.Value,
            tags: isTree || FriendDefines.IsTagOrderDisabled(type) ? [] : tagModel.GetChoices(),
            filter: FriendDefines.IsFilterDisabled(type) ? null : model.GetCurrentFilterStatus(),
            keyword: FriendDefines.TakesKeyword(type) ? model.GetCurrentFilterStatus().CoordeTreeFilterText : null,
            model.IsFilterSaved,
            UserModel.Account);
        sheet.Applied.Subscribe(_ => OnApplySortingLayer(sheet)).AddTo(sheet);
    }

    void OnApplySortingLayer(FriendSortingLayer sheet)
    {
        // The sheet may have no order to give, and then the model's order stays.
        var order = sheet.GetOrderParam() ?? model.OrderParam.Value;
        var filter = sheet.GetFilterParam();
        // Must be compared before the model is written below, or nothing would ever count as
        // changed. An unchanged choice still passes on whether to save the filter, but loads no
        // rows.
        var isChanged = !order.Equals(model.OrderParam.Value) || !filter.Equals(model.FilterParam.Value);
        model.OrderParam.Value = order;
        model.UpdateFilter(filter, sheet.GetIsSaveFilter());
        if (isChanged) ChangeCategory(model.CurrentListType);
        sheet.Close();
    }

    async Task OpenAutoLockDownPopupAsync()
    {
        var isOn = model.IsAutoLockDown;
        var popup = await OpenAsync<PopupLayer>();
        popup.SetupBodyLayout(top: 60, bottom: 60);
        popup.SetupLineSpacing(-32);
        // The task is kept and awaited further down, so that the button colour can be set while
        // the question is still open.
        var answer = isOn
            ? popup.ConfirmAsync(title: "", AutoBlockOffQuestion, "自動ブロック解除", "キャンセル")
            : popup.ConfirmLossAsync(AutoBlockOnQuestion, "自動ブロックする", "キャンセル");
        if (isOn) popup.SetSelectButtonColor(PopupLayer.SelectButtonType.RedGreen);
        if (!await answer) return;

        await model.SetAutoLockDownAsync(!isOn);
        // Reads the state back from the model instead of assuming the requested one. The list may
        // have closed during the call.
        listLayer?.SetAutoBlockToggle(model.IsAutoLockDown);
    }
}
