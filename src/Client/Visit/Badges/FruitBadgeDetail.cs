/*
 * Shows one tree's fruit, its badge and the buttons for them, and passes taps on as observables
 * for the caller to answer. Setup stores the two rows and draws what the modes share; OfferBadge,
 * OfferGift or OfferSelection must follow it, since they read those rows to choose a button. The
 * pair can run again on an open sheet when counts change. SetBadge replaces both rows once a badge
 * has been made, and UpdateChangeBadgeButton then sets the button for wearing it. OnBack is held
 * while that badge springs into place.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>One tree's fruit and badge. After <see cref="Setup"/>, one of the three offers shows the button that fits the book.</summary>
[Screen(SubLayerType.FruitBadgeDetail, LayerType.Middle, LayerStyle.Sheet)]
public sealed class FruitBadgeDetail : AbstractSubLayer
{
    /// <summary>
    /// The sheet is 62 higher in another's book, where profileRoot takes the place of
    /// searchContent.
    /// </summary>
    const float UserHeight = 1170, OtherHeight = 1232;
    const float NameRise = 18.5f, NewBadgeScale = 1.2f;
    const double NewBadgeTime = 1.5;

    /// <summary>One fruit always stays with its owner.</summary>
    const int FruitToGive = 2;

    [FromTemplate] Color notMadeColor, madeColor;
    [FromTemplate] Q7Image fruitThumbImage = null!, fruitMiniThumbImage = null!;
    [FromTemplate] Label fruitItemName = null!, fruitAmountLabel = null!;
    [FromTemplate] WishGraphic wishGraphic = null!;
    [FromTemplate] Q7Image badgeThumbImage = null!;
    [FromTemplate] Node badgeBackground = null!, getLabelObj = null!;
    [FromTemplate] Label needFruitAmountLabel = null!, badgeItemNumber = null!, badgeItemName = null!;
    [FromTemplate] Node friendNeedFruitParent = null!, friendNeedFruitNumParent = null!, friendNeedFruitFull = null!;
    [FromTemplate] Label friendNeedFruitNum = null!;
    [FromTemplate] Node searchContent = null!, profileRoot = null!, profileNotHaveBadge = null!, selectModeDisableHint = null!, footer = null!;
    [FromTemplate] Q7Image profileFruitImage = null!, profileBadgeImage = null!;
    [FromTemplate] Label profileFruitAmountLabel = null!, profileBadgeHasLabel = null!;
    [FromTemplate] Q7Button fruitButton = null!, wishlistButton = null!, friendButton = null!, noteButton = null!;
    [FromTemplate] Q7Button createBadgeButton = null!, changeBadgeButton = null!;
    [FromTemplate] Q7Button presentFruitButton = null!, selectModeSelectButton = null!;

    /// <summary>
    /// Whether the badge is made or fruit is lacking is read from shown, what can be given away
    /// from own. In the player's own book both hold the player's counts.
    /// </summary>
    FruitItemData shown, own;

    public Observable<Unit> FruitClicked => fruitButton.Clicked;
    public Observable<Unit> WishClicked => wishlistButton.Clicked;
    public Observable<Unit> FriendClicked => friendButton.Clicked;
    public Observable<Unit> NoteClicked => noteButton.Clicked;
    public Observable<Unit> CreateClicked => createBadgeButton.Clicked;
    public Observable<Unit> ChangeBadgeClicked => changeBadgeButton.Clicked;
    public Observable<Unit> PresentClicked => presentFruitButton.Clicked;
    public Observable<Unit> SelectClicked => selectModeSelectButton.Clicked;

    /// <summary>
    /// Counts the player's fruit, not that of the book's owner. With 2, one can go and one stays;
    /// with 1, nothing can be given.
    /// </summary>
    bool CanGive => own.HavingFruitAmount >= FruitToGive;
    bool IsBadgeArriving => Tween.Runs(badgeThumbImage.Node);

    /// <param name="shown">With the counts of the book's owner.</param>
    /// <param name="own">With those of the player.</param>
    public void Setup(string fruitName, string badgeName, FruitItemData shown, FruitItemData own)
    {
        this.shown = shown;
        this.own = own;
        var tree = shown.Tree;
        var isMy = shown.IsMyCollection;

        fruitThumbImage.SetItemThumbnailAsync(ItemCategory.PelorinFruit, IconSize.L, tree.FruitId, setNativeSize: false, variant: "");
        fruitMiniThumbImage.ShowSmall(tree.FruitId, ItemCategory.PelorinFruit);
        fruitItemName.Text = fruitName;
        // The name shifts by 18.5 where the amount label is shown, and goes back to 0 where it is
        // hidden. The value is assigned, not added, so running Setup again doesn't move it
        // further.
        fruitItemName.Box.Shift = fruitItemName.Box.Shift with { Y = isMy ? NameRise : 0 };
        fruitAmountLabel.Node.Active = isMy;
        ShowFruitAmount();

        badgeThumbImage.Node.Active = shown.HasBadge;
        badgeBackground.Active = !shown.HasBadge;
        // The badge's picture is requested only once the badge is made. Until then badgeBackground
        // fills its place.
        if (shown.HasBadge)
            badgeThumbImage.SetItemThumbnailAsync(ItemCategory.Badge, IconSize.L, tree.BadgeId, setNativeSize: false, variant: "");
        needFruitAmountLabel.Text = $"x{tree.NeedFruit}";
        badgeItemNumber.Text = shown.Number;
        badgeItemName.Text = badgeName;

        searchContent.Active = isMy;
        profileRoot.Active = !isMy;
        if (!isMy) ShowOwnState();
        UpdateHeight(isMy);
    }

    /// <summary>In the own book: to make the badge, or to wear it.</summary>
    public void OfferBadge(bool isEquipped)
    {
        // Runs after Setup and again when the player's profile names change, so it must give the
        // same result however often it is called.
        createBadgeButton.Node.Active = !shown.HasBadge;
        // The create button stays in view while fruit is lacking, but takes no taps; getLabelObj
        // appears together with its being usable.
        createBadgeButton.Interactable = getLabelObj.Active = shown.CanCreateBadge;
        // A worn badge grays the button out, as there is nothing left to change. Without a badge
        // the button is left as it was.
        if (shown.HasBadge) UpdateChangeBadgeButton(isEquipped ? ChangeBadgeButtonState.Grayout : ChangeBadgeButtonState.Active);
    }

    /// <summary>In another's book: to give them a fruit that they need.</summary>
    public void OfferGift(bool isFriend)
    {
        // If the owner has no badge, a player with 2 fruits sees the button and one with 1
        // doesn't. Once the owner has the badge, the player's amount no longer matters.
        presentFruitButton.Node.Active = !shown.HasBadge && CanGive;
        // Someone who isn't a friend still sees the button, but can't use it. The caller runs this
        // again when the friendship changes.
        presentFruitButton.Interactable = isFriend;
        footer.Active = presentFruitButton.Node.Active;
    }

    /// <summary>For an exchange: to pick the fruit.</summary>
    public void OfferSelection(bool isSelected)
    {
        // Take an owner without the badge and a fruit not yet picked: with 2 fruits the button
        // works and the hint is hidden; with 1 the button is disabled and the hint shows. A fruit
        // already picked hides the button whatever the amount.
        selectModeSelectButton.Node.Active = !isSelected && !shown.HasBadge;
        selectModeSelectButton.Interactable = CanGive;
        selectModeDisableHint.Active = !CanGive && !shown.HasBadge;
        // The footer has to follow both parts: a picked fruit of which the player has enough
        // leaves neither, and the footer goes too.
        footer.Active = selectModeSelectButton.Node.Active || selectModeDisableHint.Active;
        friendNeedFruitParent.Active = !shown.HasBadge;
        // A lack of 3 shows the number, a lack of 0 shows the full mark instead. Both sit beneath
        // the condition that the owner has no badge yet.
        friendNeedFruitNumParent.Active = shown.LackingFruit > 0;
        friendNeedFruitFull.Active = shown.LackingFruit == 0;
        friendNeedFruitNum.Text = $"{shown.LackingFruit}";
    }

    public void SetWish(WishType wish) => wishGraphic.Set(wish);

    /// <summary>The badge that has just been made springs into its place.</summary>
    public void SetBadge(FruitItemData row, Sprite? badge)
    {
        // A badge is made from the player's own fruit, so one row serves as both.
        shown = own = row;
        ShowFruitAmount();
        // Setup isn't run here, so the parts that belong to an unmade badge are hidden one by one.
        badgeBackground.Active = false;
        getLabelObj.Active = false;
        createBadgeButton.Node.Active = false;

        badgeThumbImage.Sprite = badge;
        // A picture that couldn't be had arrives as null, and the image is then hidden.
        badgeThumbImage.Node.Active = badge != null;
        // Set before the tween starts, so that the badge springs from 1.2 to its normal size over
        // 1.5 seconds.
        badgeThumbImage.Node.Scale = new(NewBadgeScale);
        badgeThumbImage.Node.TweenScale(Vector3.One, NewBadgeTime).Ease(Ease.OutElastic);
        PlaySe(SeType.BadgeSet.ToName());
    }

    /// <summary>
    /// Grayout clears Interactable, Disable clears Enabled, and Active leaves both set. Disable
    /// serves while the player is about to be asked about wearing the badge; ChangeBadgeAsync
    /// replaces it once that is answered.
    /// </summary>
    public void UpdateChangeBadgeButton(ChangeBadgeButtonState state)
    {
        changeBadgeButton.Node.Active = true;
        changeBadgeButton.Interactable = state != ChangeBadgeButtonState.Grayout;
        changeBadgeButton.Enabled = state != ChangeBadgeButtonState.Disable;
    }

    protected override void OnBack(BackReason reason)
    {
        // A back request during the 1.5 seconds of the badge's tween is dropped, not kept for
        // later.
        if (!IsBadgeArriving) base.OnBack(reason);
    }

    void UpdateHeight(bool isMy) => SelfTransform.Grow = SelfTransform.Grow with { Y = isMy ? UserHeight : OtherHeight };

    void ShowFruitAmount() => fruitAmountLabel.Text = $"所持数 :{own.HavingFruitAmount}個";

    /// <summary>
    /// Reads own throughout, so in another's book the player sees what they hold themselves beside
    /// the owner's state above.
    /// </summary>
    void ShowOwnState()
    {
        profileFruitImage.ShowSmall(own.Tree.FruitId, ItemCategory.PelorinFruit);
        profileFruitAmountLabel.Text = $"{own.HavingFruitAmount}個";
        profileBadgeImage.ShowSmall(own.HasBadge ? own.Tree.BadgeId : null, ItemCategory.Badge);
        profileNotHaveBadge.Active = !own.HasBadge;
        profileBadgeHasLabel.Text = own.HasBadge ? "作成済" : "未作成";
        profileBadgeHasLabel.Color = own.HasBadge ? madeColor : notMadeColor;
    }
}
