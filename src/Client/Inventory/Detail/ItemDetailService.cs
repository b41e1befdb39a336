namespace Varnel.Ostrel.Inventory;

using System.Diagnostics.CodeAnalysis;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>
/// The one way to show an item's detail. An opening returns at once, and shows nothing if the item is unknown or the call fails.
/// A popup that is still open is filled anew.
/// </summary>
public sealed partial class ItemDetailService : AbstractHandler
{
    readonly ItemDetailModel model;
    readonly SoundHandler sound;
    readonly Func<string, Observable<Node?>> loadRoomItem;
    readonly Signal<string> searchNote = new(), searchAlbum = new();

    /// <summary>The handlers of the variant that has filled the popup last.</summary>
    readonly CompositeDisposable variant = [];

    /// <summary>Ends the flows that were begun before the last <see cref="Clear"/>.</summary>
    CancellationTokenSource flows = new();
    ItemDetailLayer? detailLayer;

    public ItemDetailService(IAppHandlers handlers, SoundHandler sound, Func<string, Observable<Node?>> loadRoomItem) : base(handlers)
    {
        this.sound = sound;
        this.loadRoomItem = loadRoomItem;
        model = new(Network, UserModel.OwnItem, UserModel.Wishlist);
    }

    /// <summary>Reports the item to search for. The search is offered only while somebody listens.</summary>
    public Observable<string> SearchNoteObservable => searchNote;

    /// <inheritdoc cref="SearchNoteObservable"/>
    public Observable<string> SearchAlbumObservable => searchAlbum;

    public void Open(string itemId, bool allowGotoShop) => Open(itemId, 0, allowGotoShop);

    /// <param name="currencyAmount">The count shown for currencies, function items and tour points.</param>
    public void Open(string itemId, int currencyAmount, bool allowGotoShop, bool allowSearch = true) =>
        OpenVariant(itemId, currencyAmount, allowGotoShop, allowSearch, ShowPlain);

    /// <summary>Shows a detail that the caller holds already, without asking the server.</summary>
    public void Open(ClientItemMst master, ItemDetail detail)
    {
        Start(ShowHeldAsync(model.UpdateDetailInfo(detail, master, 0, allowGotoShop: true, allowSearch: true)));

        async Task ShowHeldAsync(ItemDetailDisplayInfo info) => ShowPlain(await ShowAsync(info), info);
    }

    public void Close(bool force)
    {
        detailLayer.Live()?.Close(force);
        detailLayer = null;
        model.Clear();
    }

    /// <summary>Closes all its screens at once. What is still loading opens nothing.</summary>
    public void Clear()
    {
        flows.Cancel();
        flows = new();
        variant.Clear();
        CloseScreens();
        Close(force: true);
    }

    public DetailSearch GetSearchType(ClientItemMst master) => DetailSearch.None
        | (IsEnableFindNote(master.Category) ? DetailSearch.Note : 0)
        | (IsEnableFindAlbum(master.Category) ? DetailSearch.Album : 0);

    /// <summary>Whether either avatar wears the item, or a part of it.</summary>
    public bool IsEquipFashion(ClientItemMst master)
    {
        if (master.Category is not (ItemCategory.Fashion or ItemCategory.PelorinPerfume)) return false;

        return UserModel.Fashion.Coordinates.Any(outfit => master.Type == ItemType.Hair
            ? master.SetItemIds.Any(outfit.Wearing.IsEquipped)
            : outfit.Wearing.IsEquipped(master.Id) || outfit.PerfumeId == master.Id);
    }

    /// <summary>Opens the page of a kind, or an address when one is given.</summary>
    public void OpenWebViewPopup(ExternalUrlPage page, string url) => Start(OpenWebViewAsync(page, url));

    protected override void OnDispose()
    {
        flows.Cancel();
        variant.Dispose();
    }

    void Start(Task flow) => flow.Forget(flows.Token);

    void OpenVariant(
        string itemId, int currencyAmount, bool allowGotoShop, bool allowSearch, Action<ItemDetailLayer, ItemDetailDisplayInfo> fill)
    {
        if (Master.Item.GetOrDefault(itemId) is { } master) Start(LoadAsync(master));

        async Task LoadAsync(ClientItemMst master)
        {
            var info = await model.LoadDetailInfoAsync(master, currencyAmount, allowGotoShop, allowSearch).WaitAsync(flows.Token);
            if (info != null) fill(await ShowAsync(info), info);
        }
    }

    async Task<ItemDetailLayer> ShowAsync(ItemDetailDisplayInfo info)
    {
        CloseShopDetail(force: false);
        var layer = await OpenPopupAsync();
        layer.SetupCommon(info.Common);
        return layer;
    }

    async Task<ItemDetailLayer> OpenPopupAsync()
    {
        var layer = await OpenAsync<ItemDetailLayer>();
        variant.Clear();
        onWish = UserModel.Wishlist.ToggleWish;
        if (layer != detailLayer) Wire(layer);
        return detailLayer = layer;
    }

    void ShowPlain(ItemDetailLayer layer, ItemDetailDisplayInfo info)
    {
        ShowFlavor(layer, info, info.AllowSearch ? GetSearchType(info.Common.Master) : DetailSearch.None);
        layer.SetupFooter(DetailFooter.None, isCloseOnSelect: false);
    }

    /// <summary>A fruit shows its tree; anything else where it comes from.</summary>
    void ShowFlavor(ItemDetailLayer layer, ItemDetailDisplayInfo info, DetailSearch search)
    {
        if (TryGetTreeMaster(info.Common.Master, out var tree)) layer.SetupTreeFlavor(tree, search);
        else layer.SetupFlavor(info, search);
    }

    bool IsEnableFindNote(ItemCategory category) =>
        category is ItemCategory.Fashion or ItemCategory.Pot or ItemCategory.PelorinPerfume or ItemCategory.PelorinFruit
        && searchNote.Heard && UserModel.Tutorial.IsOpenNote(out _);

    bool IsEnableFindAlbum(ItemCategory category) =>
        category is ItemCategory.Fashion or ItemCategory.PelorinPerfume && searchAlbum.Heard && UserModel.Tutorial.IsOpenMemories();

    bool TryGetTreeMaster(ClientItemMst fruit, [NotNullWhen(true)] out ClientItemMst? tree)
    {
        var entry = fruit.Category == ItemCategory.PelorinFruit ? Master.Tree.GetFromFruitId(fruit.Id) : null;
        tree = entry == null ? null : Master.Item.GetOrDefault(entry.TreeId);
        return tree != null;
    }

    async Task OpenWebViewAsync(ExternalUrlPage page, string url)
    {
        var web = await OpenAsync<WebViewPopup>(LayerType.Middle);
        var account = UserModel.Account;
        if (url == "") web.Setup(account.Mycode, account.EncMycode, page, cleanCache: false);
        else web.Setup(account.Mycode, account.EncMycode, url, title: "", cleanCache: false);
    }
}
