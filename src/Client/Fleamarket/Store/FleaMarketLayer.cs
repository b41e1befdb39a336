/*
 * Draws one store from the model in two steps. Setup does what depends on whose store it is, the
 * owner, the buttons, the mark and the source of the rows, and ends in Show. Show can then be
 * called alone to redraw title, message, interior and shelves, but not before Setup, which gives
 * the shelves the function that they read from. Taps leave as streams, and the favourite mark is
 * also remembered here so that a tap can flip it.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto.EventFleaMarket;

/// <summary>The store itself: its interior, its sign with the owner, its message and its shelves.</summary>
[Screen(SubLayerType.FleaMarketLayer, LayerType.Back)]
public sealed class FleaMarketLayer : AbstractSubLayer
{
    [FromTemplate] Label title = null!;
    [FromTemplate] Label storeMessage = null!;
    [FromTemplate] Node storeMessageParent = null!;
    [FromTemplate] FriendMedal friendRank = null!;
    [FromTemplate] Q7RawImage[] pelorinThumbs = [];
    [FromTemplate] Q7Button profileBtn = null!, favouriteBtn = null!, noteBtn = null!;
    [FromTemplate] ToggledGraphic favouriteBtnToggleState = null!;
    [FromTemplate] FleaMarketLineupLayout layout = null!;
    [FromTemplate] Q7RawImage background = null!, header = null!, footer = null!;

    /// <summary>They take the interior's colour.</summary>
    [FromTemplate] Image[] gradations = [];

    readonly Signal<bool> favouriteChanged = new();
    bool isFavourite;

    /// <summary>The sign. The scene lends it to the header.</summary>
    [FromTemplate] public Box TitleHeader { get; private set; } = null!;

    public override bool IgnoreBack => true;
    public Observable<FleaMarketItemInfo> ItemSelected => layout.ItemSelected;
    public Observable<Unit> ProfileClicked => profileBtn.Clicked;
    public Observable<Unit> NoteClicked => noteBtn.Clicked;

    /// <summary>The player has flipped the mark.</summary>
    public Observable<bool> FavouriteChanged => favouriteChanged;

    public void Setup(FleaMarketModel model)
    {
        var owner = model.StoreInfo.User;
        friendRank.Follow(owner.Mycode);
        // All thumbnails are set or none: with fewer avatars than places the images stay as they
        // are. Zip ends with the shorter list, so surplus avatars are ignored.
        if (owner.AvorinInfos.Count >= pelorinThumbs.Length)
            foreach (var (thumb, avatar) in pelorinThumbs.Zip(owner.AvorinInfos))
                thumb.SetTextureAsync(avatar.ThumbUrl, setNativeSize: false);
        // One assignment for two properties: at the own store the profile button is only disabled,
        // while the favourite button disappears.
        profileBtn.Interactable = favouriteBtn.Node.Active = !model.IsMyStore;
        noteBtn.Node.Active = model.IsMyStore;
        SetFavouriteUI(model.StoreInfo.Favorite);
        // Hands over the method and not its rows, so a redrawn shelf reads the model's state of
        // that moment.
        layout.Setup(model.GetItemData);
        Show(model);
    }

    /// <summary>Draws all that can change during a stay.</summary>
    public void Show(FleaMarketModel model)
    {
        // A message of nothing but blanks counts as none: its parent node is switched off and the
        // label falls back to the greeting.
        var hasMessage = !string.IsNullOrWhiteSpace(model.StoreInfo.StoreMessage);
        title.Text = model.StoreInfo.Title;
        storeMessageParent.Active = hasMessage;
        storeMessage.Text = hasMessage ? model.StoreInfo.StoreMessage : "いらしゃいませ";
        UpdateInterior(model.GetCurrentInteriorInfo());
        // The shelves follow the event's limit and not the number of listings: a limit of 12 gives
        // (12 + 5 - 1) / 5 = 3 shelves, even in an empty store. Only the own store gets the sign
        // for having no items.
        layout.UpdateRowLayout(model.RowCount, isNoItem: model.IsMyStore && model.ItemCount == 0);
    }

    /// <summary>
    /// Sets field and graphic together and raises nothing, so a caller can put the mark right
    /// without setting off FavouriteChanged.
    /// </summary>
    public void SetFavouriteUI(bool isFavourite) => favouriteBtnToggleState.Set(this.isFavourite = isFavourite);

    public void ResetScroll() => layout.ResetScroll();

    protected override void OnCreate() => favouriteBtn.Clicked.Subscribe(_ =>
    {
        // The mark flips at once, without waiting for an answer. This call also updates the field,
        // so the line below raises the new state: from false, subscribers get true.
        SetFavouriteUI(!isFavourite);
        favouriteChanged.Raise(isFavourite);
    }).AddTo(this);

    void UpdateInterior(FleaMarketInteriorDetail detail)
    {
        foreach (var gradation in gradations) gradation.Color = detail.Gradation.ToColor();
        background.SetTextureAsync(detail.BackgroundUrl, setNativeSize: false);
        header.SetTextureAsync(detail.HeaderUrl, setNativeSize: true);
        footer.SetTextureAsync(detail.FooterUrl, setNativeSize: true);
    }
}
