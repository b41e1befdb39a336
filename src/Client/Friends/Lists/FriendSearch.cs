/*
 * Joins a text field with a button that names the kind of search, and reports entered texts and
 * taps on the button separately.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>A search field with a button for what it searches by.</summary>
public sealed class FriendSearch : Component
{
    [FromTemplate] Q7Button searchTypeButton = null!;
    [FromTemplate] Label searchTypeText = null!;
    [FromTemplate] EnteredText searchInputField = null!;
    [FromTemplate] Label placeholder = null!;

    public Observable<string> Searched => searchInputField.Entered;
    public Observable<Unit> SearchTypeClicked => searchTypeButton.Clicked;

    public void Show(string searchText) => searchInputField.Show(searchText);

    public void SetupSearchTypeText(string text)
    {
        searchTypeText.Text = text;
        // The hint is made from the button's title: "名前でさがす" gives "名前で検索".
        placeholder.Text = text.Replace("でさがす", "") + "で検索";
        searchInputField.Forget();
    }
}
