/*
 * Answers the filter bar's buttons for search, order, range and category. Each opens its chooser
 * and writes the choice into the list's PeloraNoteFilterData before ReloadAsync runs, because the
 * reload is handed the layer and no filter of its own. A null from ReloadAsync means that no new
 * entries were shown, and the former values are put back; FilterAsync does this for one part,
 * SearchAsync for three together.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

// The four buttons of the filter bar. Each choice changes the list's filter, and reloads the list.
partial class PeloraNoteHandler
{
    /// <summary>
    /// The filter data is read from the bar at each tap, not once here. The subscriptions end with
    /// the screen.
    /// </summary>
    void RegisterFilterEvent(IPeloraNoteLayer noteLayer, IPeloraNoteFilter bar)
    {
        var screen = noteLayer.ScreenObject;
        bar.SelectSearchObservable.SubscribeFlow(() => OpenSearchLayer(noteLayer, bar.FilterData)).AddTo(screen);
        bar.SelectSortTypeObservable.SubscribeFlow(() => OpenSelectSortTypeLayer(noteLayer, bar.FilterData)).AddTo(screen);
        bar.SelectRangeTypeObservable.SubscribeFlow(() => OpenSelectFilterTypeLayer(noteLayer, bar.FilterData)).AddTo(screen);
        bar.SelectCategoryObservable.SubscribeFlow(() => OpenSelectCategoryLayerBySearch(noteLayer, bar.FilterData)).AddTo(screen);
    }

    async Task OpenSearchLayer(IPeloraNoteLayer noteLayer, PeloraNoteFilterData filter)
    {
        var search = await ReopenAsync<PeloraNoteSearchFilterLayer>();
        search.SelectItemSubject.SubscribeFlow(() => OpenInventoryInternal(SearchFilters, onPick: itemIds =>
        {
            // Ids unknown to the item master drop out. Of several items the last one stays, as
            // each SetItem replaces the one before. The search may have been closed while the
            // inventory was open.
            foreach (var item in itemIds.Select(Items.GetOrDefault).OfType<ClientItemMst>()) search.Live()?.SetItem(item);
        })).AddTo(search);
        search.SearchKeywordSubject.SubscribeFlow(keyword => SearchAsync(keyword, item: null, PeloraNoteExchangeItemType.All))
            .AddTo(search);
        search.SearchItemSubject.SubscribeFlow(wanted => SearchAsync(keyword: "", wanted.Item, wanted.Side)).AddTo(search);
        search.Setup(filter);

        async Task SearchAsync(string keyword, ClientItemMst? item, PeloraNoteExchangeItemType side)
        {
            // The three change as one: searching for a keyword clears item and side, and searching
            // for an item clears the keyword.
            var before = (filter.SearchKeyword.Value, filter.SearchItemMaster.Value, filter.ExchangeItemType.Value);
            Fill((keyword, item, side));
            search.Close();
            if (await ReloadAsync(noteLayer) is not { } batch) Fill(before);
            else if (batch.ContainsNgWord) await OpenNgWordPopup(PeloraNoteNgWordPopupLayer.Mode.SearchedWithConcealmentWord);
        }

        void Fill((string Keyword, ClientItemMst? Item, PeloraNoteExchangeItemType Side) wanted)
        {
            filter.SearchKeyword.Value = wanted.Keyword;
            filter.SearchItemMaster.Value = wanted.Item;
            filter.ExchangeItemType.Value = wanted.Side;
        }
    }

    async Task OpenSelectSortTypeLayer(IPeloraNoteLayer noteLayer, PeloraNoteFilterData filter)
    {
        var order = await (await ReopenAsync<PeloraNoteSortLayer>()).ChangeAsync(filter.SortType.Value);
        model.SetNoteSortType(order, PeloraNoteModel.IsMultipleNote(noteLayer));
        await FilterAsync(noteLayer, filter.SortType, order);
    }

    async Task OpenSelectFilterTypeLayer(IPeloraNoteLayer noteLayer, PeloraNoteFilterData filter)
    {
        // A list without a range has nothing to change.
        if (filter.FilterType.Value is not { } present) return;

        var range = (PeloraNoteFilterType)await DropDownAsync(
            (int)present, PeloraNoteDefine.FilterTypeDictionary, "表示範囲", "表示したい範囲を選択してください", mustChange: true);
        // The option is built for the new range, but only once its pages have come, so a failed
        // reload leaves the look as it was.
        await FilterAsync(noteLayer, filter.FilterType, range, () => model.GetMultipleNoteListOption(range));
    }

    async Task OpenSelectCategoryLayerBySearch(IPeloraNoteLayer noteLayer, PeloraNoteFilterData filter)
    {
        var category = await OpenSelectCategoryLayer("表示したいカテゴリを選択してください", filter.Category.Value, isUseDefault: true);
        await FilterAsync(noteLayer, filter.Category, category);
    }

    /// <summary>Changes a part of a list's filter. If the pages for it don't come, the list keeps those that it has, and their filter.</summary>
    /// <inheritdoc cref="ReloadAsync" path="/param[@name='getOption']"/>
    async Task FilterAsync<T>(
        IPeloraNoteLayer noteLayer, ReactiveProperty<T> part, T wanted, Func<PeloraNoteListOption>? getOption = null)
    {
        // With Friend chosen over All, the part becomes Friend, and goes back to All if the reload
        // gives null.
        var before = part.Value;
        part.Value = wanted;
        if (await ReloadAsync(noteLayer, getOption) == null) part.Value = before;
    }
}
