/*
 * Lists the candidates for a mention as the filter narrows and orders them. The search field and
 * the sort sheet only change the filter; the subscription in Setup then rebuilds the result and
 * sets up the list anew.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Friends;

/// <summary>The players of a thread, of whom a comment mentions one.</summary>
[Screen(SubLayerType.PeloraNoteSelectMentionUserLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class PeloraNoteSelectMentionUserLayer : AbstractSubLayer
{
    [FromTemplate] FriendListLayout listLayout = null!;
    [FromTemplate] EnteredText searchNameInput = null!;
    [FromTemplate] Q7Button sortButton = null!;
    [FromTemplate] Label sortText = null!;

    /// <summary>
    /// A field, because the list's callbacks look players up by index after Setup has returned.
    /// </summary>
    List<MentionUserInfo> shown = [];

    public Observable<Unit> OpenSortSubject => sortButton.Clicked;

    /// <summary>The list follows the filter, whose name the search field sets.</summary>
    public void Setup(List<MentionUserInfo> candidates, PeloraNoteMentionFilterData filter, Action<FriendUserInfo, FriendActionType> action)
    {
        searchNameInput.Entered.Subscribe(name => filter.Name.Value = name).AddTo(this);
        filter.SortType.Subscribe(order => sortText.Text = order.ToDisplay()).AddTo(this);
        // Runs when either the name or the order changes; the order is dropped here because the
        // model reads it from the filter.
        filter.Name.CombineLatest(filter.SortType, (name, _) => name).Subscribe(name =>
        {
            shown = PeloraNoteModel.ApplyFilterMentionUserInfos(candidates, filter);
            // A row past the end gets null instead of an exception.
            listLayout.Setup(
                shown.Count, FriendListType.PeloraNoteMention, paddingTop: 0, isSearch: name != "",
                index => shown.ElementAtOrDefault(index)?.FriendLayoutData,
                (index, type) => action(shown[index].FriendLayoutData.User, type));
        }).AddTo(this);
    }
}
