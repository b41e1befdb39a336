/*
 * Shows a list's current search text, filter state and order, and passes the player's input on as
 * observables. It sorts and filters nothing itself: whoever calls Setup listens to the observables
 * and supplies the order, which the bar then follows until the next Setup.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto.Friend;

/// <summary>The bar below a list: a field that narrows it by name, and a button that shows its order and leads to the others.</summary>
public sealed class FriendSort : Component
{
    [FromTemplate] EnteredText searchInputField = null!;
    [FromTemplate] Q7Button sortSelectButton = null!;
    [FromTemplate] Image sortIcon = null!;
    [FromTemplate] Sprite withFilter = null!;
    [FromTemplate] Sprite withoutFilter = null!;
    [FromTemplate] FriendTagItem sortTagItem = null!;
    [FromTemplate] Label sortTypeText = null!;
    [FromTemplate] Node filterOn = null!;

    public Observable<Unit> SelectSortOrderObservable => sortSelectButton.Clicked;
    public Observable<string> SearchTextObservable => searchInputField.Entered;

    /// <summary>
    /// Holds a single subscription and disposes of the old one when a new one is set, so calling
    /// Setup again doesn't leave the bar following two orders.
    /// </summary>
    SerialDisposable Following => field ??= new SerialDisposable().AddTo(this);

    public void Setup(
        string searchText, bool isFiltering, bool isFilterDisabled, Observable<FriendOrderParam> order, IFriendOrderTypeFinder finder)
    {
        searchInputField.Show(searchText);
        sortIcon.Sprite = isFilterDisabled ? withoutFilter : withFilter;
        filterOn.Active = isFiltering;
        Following.Disposable = order.Subscribe(current =>
        {
            var isByTag = finder.TryGetFriendTagBy(current.Type, out var tag);
            finder.TryGetFriendOrderNameBy(current.Type, out var name);
            sortTagItem.Setup(tag);
            // An order by tag is shown by the chip alone, so the text is hidden; other orders show
            // their name.
            sortTypeText.Node.Active = !isByTag;
            sortTypeText.Text = name;
        });
    }
}
