/*
 * Turns an item and its occasion into one spawned ItemGetLayerChild. The play methods choose look,
 * jingle and style and meet in Present, which resets the screen, picks one of three templates and
 * starts a copy of it. When the copy reports its end, the base class begins to accept the tap that
 * runs onFinish. The option methods only switch nodes. Items need a master, which callers check
 * beforehand.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Presents one received item, the grander the rarer it is. A decoration for the occasion is switched on after the play.</summary>
[Screen(SubLayerType.ItemGet, LayerType.Front, LayerStyle.Popup)]
public sealed class ItemGetLayer : ItemPresentationLayer
{
    [FromTemplate] ItemGetLayerChild templateN = null!;
    [FromTemplate] ItemGetLayerChild templateR = null!;
    [FromTemplate] ItemGetLayerChild templateSR = null!;
    [FromTemplate] Node moreCurtain = null!;
    [FromTemplate] Node decorations = null!;
    [FromTemplate] Node getObject = null!;
    [FromTemplate] Node luckyObject = null!;
    [FromTemplate] Node invitationObject = null!;
    [FromTemplate] Node reproductBonusObject = null!;
    [FromTemplate] Node challengeClearObject = null!;
    [FromTemplate] Node presentItemObject = null!;
    [FromTemplate] Q7Button closeButton = null!;

    ItemGetLayerChild? presentation;

    protected override LayerTransitionType InTransitionType => LayerTransitionType.NONE;

    public void Play(UserItemData item, Action? onFinish, bool notClose = false) =>
        PlayByRarity(item, ItemGetStyle.Letter, notClose, onFinish);

    public void PlayNotClose(UserItemData item, Action? onFinish) => Play(item, onFinish, notClose: true);

    public void PlayForGift(UserItemData item, Action? onFinish, bool notClose = false) =>
        PlayByRarity(item, ItemGetStyle.Gift, notClose, onFinish);

    /// <summary>
    /// The look is super rare whatever the item is, while the jingle follows the item's own rarity.
    /// </summary>
    public void PlayForInvitation(UserItemData item, Action? onFinish, bool notClose = false) =>
        Present(item, look: ItemRarity.SuperRare, jingle: item.Master!.Rarity, ItemGetStyle.None, notClose, onFinish);

    /// <summary>The prize's rank counts as its rarity. The screen stays open.</summary>
    public void PlayForEventTicketLottery(int rank, bool showStar, UserItemData item, Action? onFinish) =>
        Present(item, (ItemRarity)rank, (ItemRarity)rank, ItemGetStyle.Prize | (showStar ? ItemGetStyle.Star : 0), notClose: true, onFinish);

    /// <summary>Only the close button ends this one.</summary>
    public void PlayForCloseButton(UserItemData item, Action? onFinish)
    {
        // The base class gets no callback, because the button's handler runs onFinish itself. The
        // button is switched on after the play, since Present hides it.
        PlayForGift(item, onFinish: null);
        closeButton.Node.Active = true;
        // Drops the handler of an earlier call, so that one click doesn't run two callbacks.
        closeButton.Clicked.Clear();
        closeButton.Clicked.Subscribe(_ =>
        {
            Close();
            onFinish?.Invoke();
        }).AddTo(this);
    }

    public void SetGetOption(bool get) => Decorate(getObject, get);
    public void SetLuckyOption(bool showLucky) => Decorate(luckyObject, showLucky);
    public void SetInvitationOption(bool showInvitation) => Decorate(invitationObject, showInvitation);
    public void SetReproductBonusOption(bool showBonus) => Decorate(reproductBonusObject, showBonus);
    public void SetChallengeClearOption(bool showChallengeClear) => Decorate(challengeClearObject, showChallengeClear);
    public void SetPresentItemOption(bool showPresentItem) => Decorate(presentItemObject, showPresentItem);

    /// <summary>
    /// The curtain follows the last call: switching one decoration off hides the curtain even while
    /// another is shown.
    /// </summary>
    void Decorate(Node decoration, bool shown) => decoration.Active = moreCurtain.Active = shown;

    void PlayByRarity(UserItemData item, ItemGetStyle style, bool notClose, Action? onFinish) =>
        Present(item, item.Master!.Rarity, item.Master.Rarity, style, notClose, onFinish);

    void Present(UserItemData item, ItemRarity look, ItemRarity jingle, ItemGetStyle style, bool notClose, Action? onFinish)
    {
        var type = item.Master!.Type;
        var isPrecious = type.IsZoridoShopFunctionType() || type.IsPeloraTreeTicket();
        // A precious type whose jingle would be the normal one gets the super rare jingle instead.
        // The template below still goes by look, so such an item can play templateN to the grand
        // jingle.
        Begin(Presentable(jingle) == ItemRarity.Normal && isPrecious ? ItemRarity.SuperRare : Presentable(jingle), notClose, onFinish);
        foreach (var decoration in decorations.Children) Decorate(decoration, shown: false);
        closeButton.Node.Active = false;

        var template = Presentable(look) switch
        {
            ItemRarity.SuperRare => templateSR,
            ItemRarity.Rare => templateR,
            _ => templateN,
        };
        // Each play gets a fresh copy, so nothing of the previous item's card or timeline is left
        // over.
        presentation?.Node.Destroy();
        presentation = template.Spawn(template.Node.Parent);
        // The button is looked at when the timeline ends, not now, because PlayForCloseButton
        // shows it only after this method has returned. While it is visible the tap stays off and
        // OnBack does nothing.
        presentation.Setup(item, style, onEnd: () => AwaitTap(!closeButton.Node.Active));
    }
}
