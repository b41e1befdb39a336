/*
 * Shows one store of a shared list, which holds either favourites or visited stores. Initialize
 * binds the buttons and keeps the list; UpdateData then selects the store that their handlers
 * report. Since the handlers read the store field when tapped, a row can be given another store
 * without subscribing again.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto.EventFleaMarket;

/// <summary>A favourite or visited store, with its owner.</summary>
public sealed class FleaMarketItemHistoryStoreItem : Component, IListItem
{
    const float TextWidth = 280;

    [FromTemplate] Q7Button profileButton = null!, dropDownButton = null!, visitButton = null!;
    [FromTemplate] Q7RawImage thumbnail1 = null!, thumbnail2 = null!;
    [FromTemplate] Label nickname = null!, storeTitleText = null!, welcomeMessage = null!;
    [FromTemplate] FriendMedal friendIcon = null!;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] FriendTagItem friendTag = null!;
    [FromTemplate] LoginStatus loginStatus = null!;
    [FromTemplate] Node favouriteStoreIcon = null!;

    FleaMarketItemHistoryLayout list = null!;
    IReadOnlyList<FleaMarketStoreInfo> source = [];
    FleaMarketStoreInfo store = null!;

    public void Initialize(FleaMarketItemHistoryLayout list, IReadOnlyList<FleaMarketStoreInfo> source)
    {
        // Kept because UpdateData asks it for ShowsFavourites, which UpdateLayout sets before it
        // updates the rows.
        this.list = list;
        this.source = source;
        dropDownButton.Clicked.Subscribe(_ => list.DropDownTapped.Raise(store)).AddTo(this);
        visitButton.Clicked.Subscribe(_ => list.VisitTapped.Raise(store)).AddTo(this);
        profileButton.Clicked.Subscribe(_ => list.ProfileTapped.Raise(store.User.Mycode)).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        // Past the end the row reports false and keeps its former store. With 3 stores, index 3
        // stops here.
        if (index >= source.Count) return false;

        store = source[index];
        var owner = store.User;
        nickname.Text = owner.Nickname;
        storeTitleText.SetTextLimitLengthByWidth(store.Title, TextWidth);
        welcomeMessage.SetTextLimitLengthByWidth(store.WelcomeMessage, TextWidth);
        // Hides the parent as well, so that no empty frame remains around a missing message.
        welcomeMessage.Node.Parent!.Active = store.WelcomeMessage != "";
        badgeThumb.ShowBadge(owner.FruitBadgeId);
        thumbnail1.SetTextureAsync(owner.AvorinInfos.ThumbOf(0), setNativeSize: false);
        thumbnail2.SetTextureAsync(owner.AvorinInfos.ThumbOf(1), setNativeSize: false);
        loginStatus.Show(store.LoginTime);
        friendIcon.Follow(owner.Mycode);
        friendTag.Follow(owner.Mycode);
        // A store open for purchases still cannot be visited from here while it lists nothing.
        visitButton.Interactable = store is { Purchasable: true, DisplayList.Count: > 0 };
        favouriteStoreIcon.Active = store.Favorite;
        // Favourites can also turn up among the visited stores. There they show the icon, but not
        // the menu.
        dropDownButton.Node.Active = store.Favorite && list.ShowsFavourites;
        return true;
    }
}
