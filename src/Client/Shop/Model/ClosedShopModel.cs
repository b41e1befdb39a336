namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>The gacha themes and the stores that have ended, loaded page by page. Both lists share one order and filter.</summary>
public sealed class ClosedShopModel : AbstractHandler
{
    public const int DownloadLimitOnce = 10;

    readonly Action<GrpcClientException> checkMaintenance;
    ItemSortingParameter sortParam;
    Pages gachas = new(), stores = new();

    public ClosedShopModel(IAppHandlers handlers, Action<GrpcClientException> checkMaintenance) : base(handlers)
    {
        this.checkMaintenance = checkMaintenance;
        sortParam = new(Service.Sorting.GetSavedParameter(FilterUsingScene.ClosedGachaList, defaultValue: null))
        {
            SortType = ItemSortType.Release,
        };
    }

    public bool IsValidFilter => sortParam.ReleaseYearFilter.Count > 0 || sortParam.NameFilter != "";

    /// <summary>A copy, which the sorting sheet may change.</summary>
    public ItemSortingParameter GetCurrentSortParam() => new(sortParam);

    /// <summary>Null until the first page has come.</summary>
    public IReadOnlyList<ThemeItem>? GetThemes(MainCategory category) => PagesOf(category).Themes;

    public float GetThemeScrollPosition(MainCategory category) => PagesOf(category).ScrollPosition;

    public void SetThemeScrollPosition(float pos, MainCategory category) => PagesOf(category).ScrollPosition = pos;

    /// <summary>Another order or filter drops both lists.</summary>
    public void SetRequestParam(ItemSortingParameter param)
    {
        if (sortParam.Equals(param)) return;

        sortParam = new(param);
        gachas = new();
        stores = new();
    }

    /// <summary>A page that fails leaves the list as it was.</summary>
    /// <param name="isScroll">Asks for the next page; otherwise a list that is loaded stays as it is.</param>
    public async Task LoadThemeAsync(MainCategory category, bool isScroll)
    {
        var pages = PagesOf(category);
        if (pages.RequestOffset < 0 || !isScroll && pages.Themes is not null) return;

        var request = CreateRequest(pages.RequestOffset);
        if (category == MainCategory.Shop)
        {
            var reply = await Network.ShopCallAsync(
                to => new Proto.Store.Store.StoreClient(to).GetHistoricalLimitedStoreListAsync(request), checkMaintenance);
            if (reply is not null) pages.Append(reply.ShopInfoList.Select(store => new ThemeItem(store)), reply.NextOffset);
        }
        else
        {
            var reply = await Network.ShopCallAsync(
                to => new Proto.Gacha.Gacha.GachaClient(to).HistoricalGachaThemeListAsync(request), checkMaintenance);
            if (reply is not null) pages.Append(reply.ThemeInfoList.Select(theme => new ThemeItem(theme)), reply.NextOffset);
        }
    }

    Pages PagesOf(MainCategory category) => category == MainCategory.Shop ? stores : gachas;

    StoreQueryRequest CreateRequest(int offset) => new()
    {
        ListParam = new() { Offset = offset, Limit = DownloadLimitOnce },
        Order = sortParam.Ascending ? StoreSortOrderType.ReleaseDateAsc : StoreSortOrderType.ReleaseDateDesc,
        ShopName = sortParam.NameFilter,
        ReleaseYears = { sortParam.ReleaseYearFilter },
    };

    sealed class Pages
    {
        public List<ThemeItem>? Themes { get; private set; }
        public float ScrollPosition { get; set; }

        /// <summary>Negative after the last page.</summary>
        public int RequestOffset { get; private set; }

        public void Append(IEnumerable<ThemeItem> page, int nextOffset)
        {
            Themes = [.. (Themes ?? []).Concat(page).DistinctBy(theme => theme.Id)];
            RequestOffset = nextOffset;
        }
    }
}
