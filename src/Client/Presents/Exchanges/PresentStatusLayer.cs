/*
 * Shows what both sides offer in an exchange, and lets its status decide on the buttons, the arrow
 * and the notes. Setup fills the screen and subscribes to two things: changes of the model, which
 * redraw the player's own offer through UpdateOffer, and the start of a new day, which runs
 * ShowStatus again. ViewOf picks the parts for a status, and ShowStatus applies them. Taps are
 * only passed on as observables.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;

/// <summary>Both offers of an exchange, with the buttons that its status allows. Without a status it previews a proposal.</summary>
[Screen(SubLayerType.PresentStatusLayer, LayerType.Middle)]
public sealed class PresentStatusLayer : HeaderPage
{
    const string WillReturn = "※成立しなかった場合、アイテム・zuは戻ってきます";
    const string Returned = "※送ったアイテム・zuはギフトに返却されます";

    [FromTemplate] Image statusBar = null!;
    [FromTemplate] Label statusText = null!;
    [FromTemplate] Label dateTime = null!;
    [FromTemplate] Label headerCommentText = null!;
    [FromTemplate] Label attention = null!;
    [FromTemplate] PlayerPlate friend = null!;
    [FromTemplate] PlayerPlate me = null!;
    [FromTemplate] Node friendItemTitle = null!;
    [FromTemplate] Node myItemTitle = null!;
    [FromTemplate] Node arrowMyToFriend = null!;
    [FromTemplate] Node arrowExchange = null!;
    [FromTemplate] Node total = null!;
    [FromTemplate] Label needVozi = null!;
    [FromTemplate] Node buttons = null!;
    [FromTemplate] Q7Button friendProfileButton = null!;
    [FromTemplate] Q7Button noteIntersectionButton = null!;
    [FromTemplate] Q7Button sendButton = null!;
    [FromTemplate] Q7Button acceptButton = null!;
    [FromTemplate] Q7Button rejectButton = null!;
    [FromTemplate] Q7Button cancelButton = null!;
    [FromTemplate] Q7Button giftButton = null!;

    PresentStatusData? data;
    /// <summary>
    /// The prices on display, which can be older than the model's while new ones are awaited.
    /// </summary>
    IReadOnlyList<PriceInfo> prices = [];

    [FromTemplate] public PresentItemList MyItems { get; private set; } = null!;
    [FromTemplate] public PresentItemList FriendItems { get; private set; } = null!;

    public Observable<Unit> ProfileClicked => friendProfileButton.Clicked;
    public Observable<Unit> NotesClicked => noteIntersectionButton.Clicked;
    public Observable<Unit> SendClicked => sendButton.Clicked;
    public Observable<Unit> AcceptClicked => acceptButton.Clicked;
    public Observable<Unit> RejectClicked => rejectButton.Clicked;
    public Observable<Unit> CancelClicked => cancelButton.Clicked;
    public Observable<Unit> GiftBoxClicked => giftButton.Clicked;

    public PresentModel? Model => data?.Model;

    /// <summary>
    /// None covers two cases: Setup hasn't run yet, or the screen previews a proposal.
    /// </summary>
    GiftboxExchangeStatus Status => data?.Model.Exchange.Status ?? GiftboxExchangeStatus.None;

    /// <summary>A preview comes and goes without motion, like a second view of the gift screen.</summary>
    protected override LayerTransitionType OutTransitionType =>
        Status == GiftboxExchangeStatus.None ? LayerTransitionType.NONE : LayerTransitionType.BOTTOM_OUT;

    /// <summary>Once for each screen.</summary>
    public void Setup(PresentStatusData data, bool isNoteReleased, bool hasGiftBox)
    {
        // Has to be stored first, as Status and UpdateOffer read it.
        this.data = data;
        var limit = data.Model.Exchange.LimitTime;
        // A limit of 0 means no deadline, and the whole row is hidden with the text set below.
        dateTime.Node.Parent!.Active = limit > 0;
        dateTime.Text = $"{TimeExtention.Local(limit).FormatTimeYYYYMD_HHMM()}まで";
        noteIntersectionButton.Node.Active = isNoteReleased;
        friend.Show(data.Model.Friend);
        me.Show(data.MyInfo);
        FriendItems.Show(data.FriendItems, prices: [], isEditable: false);
        friendItemTitle.Active = FriendItems.Node.Active;
        // This subscription and the one for the new day last as long as the layer, so a second
        // Setup would add to them rather than replace them.
        data.Model.ItemsChanged.Merge(data.Model.PricesChanged).Subscribe(_ => UpdateOffer()).AddTo(this);
        UpdateOffer();
        ShowStatus(data, hasGiftBox);
        // Withdrawals are counted by the day.
        TimeUtility.GetNewDayObservable().Subscribe(_ => ShowStatus(data with { CancelCount = 0 }, hasGiftBox)).AddTo(this);
        if (Status != GiftboxExchangeStatus.None) Transition(LayerTransitionType.BOTTOM_IN);
    }

    /// <summary>The last prices stay until the next ones come, but the offer can be sent only with its own.</summary>
    void UpdateOffer()
    {
        var model = data!.Model;
        // Say two items cost 150 together and the model's prices go empty as a third is added: 150
        // stays on display, but sending is off until the new prices arrive. With no items left the
        // empty prices are taken, and the total is 0.
        if (model.Prices.Count > 0 || model.Items.Count == 0) prices = model.Prices;
        // The player's items can be changed only while answering a received proposal.
        MyItems.Show(model.Items, prices, isEditable: Status == GiftboxExchangeStatus.Received);
        myItemTitle.Active = MyItems.Node.Active;
        needVozi.Text = $"{prices.Sum(row => row.Price)}";
        sendButton.Interactable = model.Prices.Count > 0;
    }

    View ViewOf(PresentStatusData data)
    {
        // With a limit of 3, two withdrawals read 2/3 in the normal colour, and a third turns it
        // to 3/3 in the failed one.
        var count = $"<color={(data.CanCancel ? "exchange-count" : "exchange-failed")}>{data.CancelCount}/{data.CancelLimit}</color>";
        var allowance = $"※贈り合いをやめられるのは、1日{data.CancelLimit}回までです（{count}）";
        // Sending serves both the preview, where it proposes, and Received, where it answers.
        // Withdrawing is offered while the friend is to move, accepting only once the friend has
        // answered. After an end by the player's own hand, the gift button appears only if they
        // had put items in. A status not listed gets no buttons and no arrow.
        return Status switch
        {
            GiftboxExchangeStatus.None => new([sendButton], arrowMyToFriend, Comment: "この内容で贈り合いを申し込みます"),
            GiftboxExchangeStatus.Proposed => new([cancelButton], arrowMyToFriend, allowance),
            GiftboxExchangeStatus.Received => new([sendButton, rejectButton], arrowExchange, WillReturn),
            GiftboxExchangeStatus.Accepted => new([cancelButton], arrowExchange, $"{WillReturn}\n※交換のやり取りは24時間有効です\n{allowance}"),
            GiftboxExchangeStatus.Answered => new([acceptButton, rejectButton], arrowExchange),
            GiftboxExchangeStatus.Executed =>
                new([giftButton], arrowExchange, "※成立したアイテムはギフトに届いています", "ペローラノートでお礼を伝えてみましょう"),
            GiftboxExchangeStatus.RejectedByPeer or GiftboxExchangeStatus.CancelledByPeer => new([giftButton], arrowExchange, Returned),
            GiftboxExchangeStatus.RejectedBySelf or GiftboxExchangeStatus.CancelledBySelf =>
                data.Model.Items.Count > 0 ? new([giftButton], arrowMyToFriend, Returned) : new([], arrowMyToFriend),
            _ => new([], Arrow: null),
        };
    }

    /// <summary>
    /// Takes the data as a parameter, because the new day passes a copy with the count at 0 while
    /// the field keeps the old count. Read the count from the parameter here.
    /// </summary>
    void ShowStatus(PresentStatusData data, bool hasGiftBox)
    {
        var view = ViewOf(data);
        cancelButton.Interactable = data.CanCancel;
        statusBar.Node.Active = Status != GiftboxExchangeStatus.None;
        statusBar.Color = Status.StatusColor();
        statusText.Text = Status.StatusText();
        headerCommentText.Text = view.Comment;
        headerCommentText.Node.Active = view.Comment != "";
        attention.Text = view.Attention;
        attention.Node.Active = view.Attention != "";
        // An arrow of null matches neither node, so both are hidden.
        arrowExchange.Active = view.Arrow == arrowExchange;
        arrowMyToFriend.Active = view.Arrow == arrowMyToFriend;

        // Without a gift box its button is dropped, which leaves Executed with no buttons at all,
        // though its note stays.
        var shown = view.Buttons.Where(button => hasGiftBox || button != giftButton).Select(button => button.Node).ToList();
        // Goes through the children of the row, so a new button must be placed directly in it to
        // be switched here.
        foreach (var button in buttons.Children) button.Active = shown.Contains(button);
        buttons.Active = shown.Count > 0;
        // The total belongs to sending, and must follow the loop that has just set the send
        // button's state.
        total.Active = sendButton.Node.Active;
        // The area goes only when it has neither buttons nor a note, as after the player has
        // refused without offering items.
        buttons.Parent!.Active = buttons.Active || attention.Node.Active;
    }

    /// <summary>
    /// What a status puts on the screen. An empty text hides its label.
    /// </summary>
    sealed record View(Q7Button[] Buttons, Node? Arrow, string Attention = "", string Comment = "");
}
