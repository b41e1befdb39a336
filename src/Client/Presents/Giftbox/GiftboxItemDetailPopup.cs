/*
 * Fills a sheet for one gift and reports what the player taps. Setup keeps the code and name that
 * ProfileTapped and NameCopied read later, lets ShowItem draw the item, fills in the sender and
 * message, and ties the lock mark to isLocked. OnOpen wires the OK button and binds the lock
 * subscription to the popup's life. IsUserPresent chooses between the two looks.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>One gift in full. What a player has sent shows only its picture, and leaves the room to the sender.</summary>
[Screen(SubLayerType.GiftboxItemDetail, LayerType.Middle, LayerStyle.Sheet)]
public sealed class GiftboxItemDetailPopup : AbstractSubLayer
{
    [FromTemplate] Q7Button okButton = null!;
    [FromTemplate] Q7Button profileButton = null!;
    [FromTemplate] Q7Button itemNameCopyButton = null!;
    [FromTemplate] Node bgItem = null!;
    [FromTemplate] Node bgVozi = null!;
    [FromTemplate] Q7Image itemThumb = null!;
    [FromTemplate] Node itemLockIcon = null!;
    [FromTemplate] Q7Image rareIcon = null!;
    [FromTemplate] Q7Image[] attributeIcons = [];
    [FromTemplate] Q7Image itemTypeIcon = null!;
    [FromTemplate] Label itemNameText = null!;
    [FromTemplate] Label cntText = null!;

    /// <summary>The marks, the name and the count.</summary>
    [FromTemplate] Node[] itemParts = [];
    [FromTemplate] Q7RawImage thumbnail1 = null!;
    [FromTemplate] Q7RawImage thumbnail2 = null!;
    [FromTemplate] Label userNameText = null!;
    [FromTemplate] Label timeText = null!;
    [FromTemplate] Label messageText = null!;
    [FromTemplate] ItemRaritySpriteHolder rarityIcons = null!;
    [FromTemplate] ItemAttributeSpriteHolder attributeTypeIcons = null!;
    [FromTemplate] ItemTypeSpriteHolder itemTypeIcons = null!;

    /// <summary>
    /// Holds one subscription at a time: a second Setup disposes the first, so an earlier gift
    /// can't switch the mark.
    /// </summary>
    readonly SerialDisposable lockState = new();
    readonly Signal<Unit> accepted = new();
    string mycode = "", itemName = "";

    /// <summary>The player wants to receive the gift. The popup closes by itself.</summary>
    public Observable<Unit> Accepted => accepted;

    /// <summary>
    /// The code is read at the tap, so a listener may subscribe before Setup has run. A gift
    /// without a code raises nothing.
    /// </summary>
    public Observable<string> ProfileTapped => profileButton.Clicked.Select(_ => mycode).Where(code => code != "");
    public Observable<string> NameCopied => itemNameCopyButton.Clicked.Select(_ => itemName).Where(name => name != "");

    public void Setup(ClientItemMst master, GiftboxItem gift, Observable<bool>? isLocked)
    {
        mycode = gift.Mycode;
        itemName = master.Name;
        ShowItem(master, gift);

        profileButton.Node.Active = gift.IsUserPresent && gift.Nickname != "";
        thumbnail1.SetTextureAsync(gift.ThumbUrl1, setNativeSize: false);
        thumbnail2.SetTextureAsync(gift.ThumbUrl2, setNativeSize: false);
        // A player's gift is headed by the nickname, any other by its title; an empty result hides
        // the label below.
        userNameText.Text = gift.IsUserPresent ? gift.Nickname : gift.Title;
        userNameText.Node.Active = userNameText.Text != "";
        timeText.Text = $"贈られた日時：{TimeExtention.Local(gift.DeliveryTime).FormatTimeYYYYMD_HHMM()}";
        messageText.Text = gift.Text;

        // Reset first, because without isLocked nothing else would take away the mark of an
        // earlier gift.
        itemLockIcon.Active = false;
        lockState.Disposable = isLocked?.Subscribe(locked => itemLockIcon.Active = locked && !gift.IsUserPresent);
    }

    protected override Task OnOpen()
    {
        lockState.AddTo(this);
        okButton.Clicked.Subscribe(_ =>
        {
            // Raised before Close, so listeners hear of it before the closing starts.
            accepted.Raise(Unit.Default);
            Close();
        }).AddTo(this);
        return base.OnOpen();
    }

    void ShowItem(ClientItemMst master, GiftboxItem gift)
    {
        var isMoney = master.Category == ItemCategory.CurrencyVozi;
        bgVozi.Active = isMoney && !gift.IsUserPresent;
        // One background is on at a time. Money sent by a player gets the item background, since
        // bgVozi is off for players' gifts.
        bgItem.Active = !bgVozi.Active;
        itemThumb.ShowLarge(master);
        foreach (var part in itemParts) part.Active = !gift.IsUserPresent;

        rarityIcons.Show(rareIcon, master.Rarity);
        attributeTypeIcons.Show(attributeIcons, master.Attributes);
        itemTypeIcons.Show(itemTypeIcon, master.Type);
        cntText.Text = master.ToDetailCountString(gift.Qty, includeName: false);
        cntText.Node.Active = !isMoney;
        // Reads the count label, so it must come after that text is set. Money shows its amount in
        // place of a name.
        itemNameText.Text = isMoney ? cntText.Text : master.Name;
    }
}
