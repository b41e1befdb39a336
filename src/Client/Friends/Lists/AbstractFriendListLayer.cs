/*
 * Base of the pages that list players, joining the rows, the tabs and the close button. Derived
 * pages call ShowList to fill it from the model, and the handler calls UpdateList when only the
 * number of rows has changed. Taps travel the other way, as observables that the handler
 * subscribes to.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>A page with a list of players and tabs below it. It loads nothing itself.</summary>
public abstract class AbstractFriendListLayer : AbstractSubLayer
{
    [FromTemplate] FriendListLayout listLayout = null!;
    [FromTemplate] FriendListFooter friendListFooter = null!;
    [FromTemplate] Q7Button closeButton = null!;

    /// <summary>The list that the page shows, or has last asked for.</summary>
    public FriendListType CurrentType => friendListFooter.CurrentType;

    public Observable<FriendListType> ChangeCategoryObservable => friendListFooter.Chosen;
    public Observable<Unit> MoreLoadObservable => listLayout.MoreLoadObservable;
    public Observable<Unit> RandomVisitObservable => listLayout.RandomVisitObservable;
    public Observable<Unit> OpenNoteObservable => listLayout.OpenNoteObservable;
    public Observable<Unit> ReloadObservable => listLayout.ReloadObservable;

    protected override bool MutesAvatars => true;

    protected bool HasTabs => friendListFooter.Node.Active;

    public virtual void UpdateList(int itemCount) => listLayout.UpdateSource(itemCount);

    protected override void OnCreate() => closeButton.Clicked.Subscribe(_ => Leave()).AddTo(this);

    protected override Task OnOpen()
    {
        listLayout.SetOffsetPadding((int)SafeAreaSize.Top, (int)SafeAreaSize.Bottom);
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason)
    {
        // Going back takes the same way out as the close button, but is ignored while the page
        // isn't still.
        if (IsStill) Leave();
    }

    /// <summary>
    /// An override changes what both the close button and going back do.
    /// </summary>
    protected virtual void Leave() => Close();

    /// <summary>Shows the model's list from its first row.</summary>
    protected void ShowList(FriendModel model, Action<int, FriendActionType> action, float paddingTop = 0, Func<bool>? mayVisit = null)
    {
        // A filter counts as a search too, even with no search text.
        var isSearch = model.SearchText != "" || model.IsFiltering;
        listLayout.Setup(model.CurrentDataCount, model.CurrentListType, paddingTop, isSearch, model.GetData, action, mayVisit,
            model.GetTreeName, model.IsMissing);
        // Brings CurrentType in line with the model; RefreshList in the handler skips a page whose
        // type differs from the model's.
        friendListFooter.Setup(model.CurrentListType);
    }
}
