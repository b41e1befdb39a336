/*
 * Shows the search page with one of two fields, the profile field or the general search bar, as
 * the model's list type demands. Setup gives both the same text and hides one; what is entered in
 * either comes out of one stream, which doesn't tell the field.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>Looks for players by name or code, or by the words of their profiles.</summary>
[Screen(SubLayerType.FriendSearch, LayerType.Middle, LayerStyle.Page)]
public sealed class FriendSearchLayer : AbstractFriendListLayer
{
    [FromTemplate] Q7Button friendListButton = null!;
    [FromTemplate] EnteredText profileSearchText = null!;
    [FromTemplate] FriendSearch friendSearchBar = null!;
    [FromTemplate] Box noticeBar = null!;

    public Observable<string> SearchObservable => profileSearchText.Entered.Merge(friendSearchBar.Searched);
    public Observable<Unit> SearchTypeObservable => friendSearchBar.SearchTypeClicked;
    public Observable<Unit> OpenFriendListObservable => friendListButton.Clicked;

    public void Setup(FriendModel model, Action<int, FriendActionType> action)
    {
        var byProfile = model.CurrentListType == FriendListType.ProfileSearch;
        profileSearchText.Node.Active = byProfile;
        profileSearchText.Show(model.SearchText);
        friendSearchBar.Node.Active = !byProfile;
        friendSearchBar.Show(model.SearchText);
        // Needs a search text, so the recommendations that an empty profile search brings are
        // shown without the notice.
        noticeBar.Active = byProfile && model.CurrentDataCount != 0 && model.SearchText != "";
        ShowList(model, action);
    }

    public override void UpdateList(int itemCount)
    {
        base.UpdateList(itemCount);
        // This only hides the notice; the next Setup decides whether it shows again.
        if (itemCount == 0) noticeBar.Active = false;
    }

    public void ShowSearchType(string title) => friendSearchBar.SetupSearchTypeText(title);
}
