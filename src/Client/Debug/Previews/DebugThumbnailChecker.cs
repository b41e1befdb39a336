/*
 * Adds a menu page of toggles, one per presentation, and shows a given item in the chosen one. The
 * toggles write keys into a set, and TryOpen reads that set when it is handed an item. Its result
 * tells the caller whether a presentation took the item.
 */
namespace Varnel.Ostrel.Develop;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.Master;

/// <summary>Shows items in the presentation that a page of the menu chooses, to check their pictures.</summary>
public sealed class DebugThumbnailChecker(
    LayerHandler layerHandler, ItemGetAnimationService getAnimationService, ItemDetailService detailService)
{
    readonly HashSet<string> chosen = [];

    /// <summary>Of several that are chosen the first counts.</summary>
    (string Key, string Title, Action<ClientItemMst> Show)[] Modes =>
    [
        ("Drop", "ドロップ", AddItemGet),
        ("Bivar", "2個ゲット", AddItemBivarGet),
        ("Popup", "ポップアップ", AddItemPopup),
        ("Detail", "アイテム詳細", AddItemDetail),
    ];

    /// <summary>
    /// The set outlives the page, so the toggles are built from it and show earlier choices again.
    /// </summary>
    public void RegistMenu(DebugDialog dialog) => dialog.Main.AddButton("CheckThumb", "サムネマン >", () =>
    {
        var page = dialog.CreateSubContent("サムネマン");
        foreach (var (key, title, _) in Modes)
            page.AddToggle(key, title, chosen.Contains(key), on => _ = on ? chosen.Add(key) : chosen.Remove(key));
    });

    /// <summary>False if no presentation is chosen.</summary>
    public bool TryOpen(ClientItemMst item)
    {
        // The order of Modes decides, not the order of choosing: with Popup and Bivar on, Bivar
        // plays. With none on, the default tuple has a null Show, and the result is false.
        var show = Modes.FirstOrDefault(mode => chosen.Contains(mode.Key)).Show;
        show?.Invoke(item);
        return show != null;
    }

    public void AddItemGet(ClientItemMst item) => getAnimationService.PlayGet(new UserItemData(item, amount: 2), onFinish: null);

    /// <summary>
    /// Two entries of one each, unlike AddItemGet, which passes a single entry with amount 2.
    /// </summary>
    public void AddItemBivarGet(ClientItemMst item) =>
        getAnimationService.PlayBivar([new(item, amount: 1), new(item, amount: 1)], onFinish: null);

    public void AddItemPopup(ClientItemMst item) => AddItemPopupAsync(item).Forget();

    public void AddItemDetail(ClientItemMst item) => detailService.Open(item.Id, allowGotoShop: false);

    /// <summary>
    /// Opens the layer itself, since no service here plays the popup.
    /// </summary>
    async Task AddItemPopupAsync(ClientItemMst item) =>
        (await layerHandler.OpenAsync<ItemPopupLayer>(LayerType.Front)).Setup("test", new(item, amount: 1), onFinish: null);
}
