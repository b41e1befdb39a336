namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

// The four buttons of the filter bar. Each choice changes the list's filter and reloads it.
partial class PeloraNoteHandler
{
    void RegisterFilterEvent(IPeloraNoteLayer noteLayer, IPeloraNoteFilter bar)
    {
        var screen = noteLayer.ScreenObject;
        Answer(bar.SelectSearchObservable, screen, () => OpenSearchLayer(noteLayer, bar.FilterData));
        Answer(bar.SelectSortTypeObservable, screen, () => OpenSelectSortTypeLayer(noteLayer, bar.FilterData));
        Answer(bar.SelectRangeTypeObservable, screen, () => OpenSelectFilterTypeLayer(noteLayer, bar.FilterData));
        Answer(bar.SelectCategoryObservable, screen, () => OpenSelectCategoryLayerBySearch(noteLayer, bar.FilterData));
    }

    async Task OpenSearchLayer(IPeloraNoteLayer noteLayer, PeloraNoteFilterData filter)
    {
        var search = await ReopenAsync<PeloraNoteSearchFilterLayer>();
        Answer(search.SelectItemSubject, search, () => OpenInventoryInternal(SearchFilters, onPick: itemIds =>
        {
            foreach (var item in itemIds.Select(Items.GetOrDefault).OfType<ClientItemMst>()) search.Live()?.SetItem(item);
        }));
        search.SearchKeywordSubject.Subscribe(keyword => SearchAsync(keyword, item: null, PeloraNoteExchangeItemType.All).Forget(Gone))
            .AddTo(search);
        search.SearchItemSubject.Subscribe(wanted => SearchAsync(keyword: "", wanted.Item, wanted.Side).Forget(Gone)).AddTo(search);
        search.Setup(filter);

        async Task SearchAsync(string keyword, ClientItemMst? item, PeloraNoteExchangeItemType side)
        {
            filter.SearchKeyword.Value = keyword;
            filter.SearchItemMaster.Value = item;
            filter.ExchangeItemType.Value = side;
            search.Close();
            if (await ReloadAsync(noteLayer) is { ContainsNgWord: true })
                await OpenNgWordPopup(PeloraNoteNgWordPopupLayer.Mode.SearchedWithConcealmentWord);
        }
    }

    async Task OpenSelectSortTypeLayer(IPeloraNoteLayer noteLayer, PeloraNoteFilterData filter)
    {
        filter.SortType.Value = await (await ReopenAsync<PeloraNoteSortLayer>()).ChangeAsync(filter.SortType.Value);
        model.SetNoteSortType(filter.SortType.Value, PeloraNoteModel.IsMultipleNote(noteLayer));
        Reload(noteLayer);
    }

    async Task OpenSelectFilterTypeLayer(IPeloraNoteLayer noteLayer, PeloraNoteFilterData filter)
    {
        if (filter.FilterType.Value is not { } present) return;

        var range = (PeloraNoteFilterType)await DropDownAsync(
            (int)present, PeloraNoteDefine.FilterTypeDictionary, "表示範囲", "表示したい範囲を選択してください", mustChange: true);
        filter.FilterType.Value = range;
        noteLayer.NoteList.Option = await model.GetMultipleNoteListOption(UserModel.Notice, range);
        Reload(noteLayer);
    }

    async Task OpenSelectCategoryLayerBySearch(IPeloraNoteLayer noteLayer, PeloraNoteFilterData filter)
    {
        filter.Category.Value = await OpenSelectCategoryLayer("表示したいカテゴリを選択してください", filter.Category.Value, isUseDefault: true);
        Reload(noteLayer);
    }
}
