/*
 * Lets the player put a gift or an offer together in one screen with two views, editing and
 * confirming, which ShowConfirmForm switches. Setup has to come first, since the other methods
 * read the Model that it stores. From then on each change of the model's items or prices redraws
 * the list, the total and the send button. The taps that lead elsewhere are only passed on as
 * observables, and the caller acts on them.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Friends;

/// <summary>Where a gift or a proposal is put together. Its confirm form adds the message and the prices.</summary>
[Screen(SubLayerType.PresentLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class PresentLayer : HeaderPage
{
    [FromTemplate] ScrollView scrollView = null!;
    [FromTemplate] PlayerPlate friend = null!;
    [FromTemplate] Node noFriendObject = null!;
    [FromTemplate] Q7Button friendProfileButton = null!;
    [FromTemplate] Q7Button friendSelectButton = null!;
    [FromTemplate] Q7Button friendChangeButton = null!;
    [FromTemplate] Q7Button noteIntersectionButton = null!;
    [FromTemplate] PresentMessage messageGroup = null!;
    [FromTemplate] Label needVozi = null!;
    [FromTemplate] Q7Button backButton = null!;
    [FromTemplate] Q7Button presentButton = null!;
    [FromTemplate] Q7Button exchangeButton = null!;
    [FromTemplate] Q7Button sendButton = null!;
    [FromTemplate] Node[] editParts = [];
    [FromTemplate] Node[] confirmParts = [];

    readonly Signal<Unit> closeRequested = new();
    /// <summary>
    /// Holds the subscription to the current model. Assigning a new one disposes the old, so after
    /// another Setup the former model no longer redraws the screen.
    /// </summary>
    readonly SerialDisposable following = new();
    /// <summary>
    /// The friend for whom the message was typed, or null before the first UpdateFriend.
    /// </summary>
    string? addressee;
    bool isConfirm;

    [FromTemplate] public PresentItemList Items { get; private set; } = null!;

    public PresentModel Model { get; private set; } = null!;
    public string Message => messageGroup.Text;

    public Observable<Unit> ProfileClicked => friendProfileButton.Clicked;
    public Observable<Unit> SelectFriendClicked => friendSelectButton.Clicked.Merge(friendChangeButton.Clicked);
    public Observable<Unit> NotesClicked => noteIntersectionButton.Clicked;
    public Observable<Unit> PresentClicked => presentButton.Clicked;
    public Observable<Unit> ExchangeClicked => exchangeButton.Clicked;
    public Observable<Unit> SendClicked => sendButton.Clicked;

    /// <summary>The screen doesn't close by itself.</summary>
    public Observable<Unit> CloseRequested => closeRequested;

    /// <summary>Replaces all that it has shown, but for a message to the same friend, and ends in the edit view.</summary>
    public void Setup(PresentModel model, bool isNoteReleased)
    {
        Model = model;
        following.Disposable = model.ItemsChanged.Merge(model.PricesChanged).Subscribe(_ => UpdateItems());
        UpdateFriend(isNoteReleased);
        ShowConfirmForm(isConfirm: false);
    }

    public void UpdateFriend(bool isNoteReleased)
    {
        friend.Node.Active = Model.HasFriend;
        friend.Show(Model.Friend);
        noFriendObject.Active = !Model.HasFriend;
        noteIntersectionButton.Node.Active = Model.HasFriend && isNoteReleased;
        // Choosing the same friend again keeps the message, while going from friend A to friend B
        // empties it, so that B doesn't get words meant for A.
        if (addressee != Model.Friend.MyCode) messageGroup.Clear();
        addressee = Model.Friend.MyCode;
    }

    public void ShowConfirmForm(bool isConfirm)
    {
        this.isConfirm = isConfirm;
        foreach (var part in editParts) part.Active = !isConfirm;
        foreach (var part in confirmParts) part.Active = isConfirm;
        scrollView.Normalized = new(0, 1);
        UpdateItems();
    }

    /// <summary>The player's own words make room while the gift is being sent. They stay as typed.</summary>
    public void ShowMessageField(bool isShown) => messageGroup.ShowField(isShown);

    protected override Task OnOpen()
    {
        following.AddTo(this);
        // The button takes the same way as the back key, so both return from the confirm view
        // before they ask to close.
        backButton.Clicked.Subscribe(_ => OnBack(BackReason.BackKey)).AddTo(this);
        messageGroup.Changed.Subscribe(_ => UpdateSendButton()).AddTo(this);
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason)
    {
        if (!IsStill) return;

        if (isConfirm) ShowConfirmForm(isConfirm: false);
        else closeRequested.Raise(Unit.Default);
    }

    void UpdateItems()
    {
        // The rows get their prices only in the confirm view, but the total below follows the
        // model in both.
        Items.Show(Model.Items, isConfirm ? Model.Prices : [], isEditable: !isConfirm);
        needVozi.Text = $"{Model.TotalPrice}";
        UpdateSendButton();
    }

    /// <summary>
    /// Runs after model changes and message changes alike, since either can decide it: without
    /// prices even a valid message can't be sent.
    /// </summary>
    void UpdateSendButton() => sendButton.Interactable = Model.Prices.Count > 0 && messageGroup.IsValid;
}
