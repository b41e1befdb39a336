namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Room;

/// <summary>Opens every screen of the note board and answers what the player does there.</summary>
/// <param name="treeObject">The tree of the player's room, while that is on the screen.</param>
public sealed partial class PeloraNoteHandler(IAppHandlers handlers, InventoryHandler inventoryHandler, TreeObject? treeObject)
    : AbstractHandler(handlers)
{
    static readonly Dictionary<ToastTag, string> Toasts = new()
    {
        [ToastTag.NotePageWateringTemplateInserted] = "水やりのお願い文が入力されました",
        [ToastTag.NotePageHarvestTemplateInserted] = "実りのお知らせが入力されました",
        [ToastTag.NotePageDuplicated] = "ノートが写されました",
        [ToastTag.NotePageFleaMarketTemplateInserted] = "お店の宣伝文が入力されました",
    };

    readonly PeloraNoteModel model = new(handlers.Network, handlers.LocalData);
    readonly Signal<string> profile = new(), visit = new(), blocked = new(), parted = new();
    readonly Signal<Predicate<PeloraNoteData>> removed = new();
    PeloraNoteTreeInfo? currentTreeInfo;

    /// <summary>The code of a player whose profile is asked for.</summary>
    public Observable<string> ProfileSubject => profile;

    /// <summary>The code of a player to visit.</summary>
    public Observable<string> VisitSubject => visit;

    IItemMasterHolder Items => Master.Item;
    string MyCode => UserModel.Account.Mycode;

    /// <summary>Takes a player who is no friend any more out of the friends' pages.</summary>
    public void UpdateOnParting(string mycode) => parted.Raise(mycode);

    /// <summary>Takes a player who was just hidden or blocked out of all that lies open.</summary>
    public void UpdateOnBlock(string mycode)
    {
        blocked.Raise(mycode);
        removed.Raise(entry => entry.MyCode == mycode);
    }

    void OpenProfileLayer(string mycode) => profile.Raise(mycode);

    void CopyText(string text)
    {
        Clipboard.Text = text;
        Service.Header.AddToast(ToastType.Check, "コピーしました", ToastTag.CopyClipboard);
    }

    void ToastByTag(ToastTag tag) =>
        Service.Header.AddToast(ToastType.Check, Toasts.GetValueOrDefault(tag) ?? throw new ArgumentOutOfRangeException(nameof(tag)), tag);

    void OpenItemDetails(ClientItemMst item) =>
        Service.ItemDetail.OpenForGift(item.Id, () => inventoryHandler.OpenPresentForm(new(), [item.Id]), onTapRecycle: null);

    /// <summary>A premium shop's chat shows items before they are on sale.</summary>
    void OpenPremiumOpenItemDetails(ClientItemMst item)
    {
        if (TimeUtility.GetCurrentUnixTimestampMillis() >= item.StartAt) OpenItemDetails(item);
        else Service.ItemDetail.OpenForPreRelease(item.Id);
    }

    /// <summary>Reads the tree in the room, or else asks the server. If that fails, the last reading stays.</summary>
    async Task RefreshTreeInfoAsync()
    {
        if (treeObject.Live() is { } tree) Remember(tree.ItemId, isHarvestable: tree.GetTreeStatus() == TreeAction.Harvest);
        else if (await model.GetCurrentTreeInfoAsync() is { } info) Remember(info.ItemId, info.FruitsInfo?.Harvestable == true);

        void Remember(string treeId, bool isHarvestable) =>
            currentTreeInfo = new(treeId, isHarvestable ? Master.Tree.GetOrDefault(treeId)?.FruitId ?? "" : "", isHarvestable);
    }
}
