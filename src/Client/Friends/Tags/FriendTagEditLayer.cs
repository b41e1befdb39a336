/*
 * Edits a tag's name above a list of friends, each of whom can be marked. Setup shows the given
 * edit and hands the rows to the base class, with the callback that runs on their buttons. The
 * layer stores no changes itself: name, search, sort, apply and close all go out as observables
 * for the caller to act on.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>A tag's name, and the friends to mark with it. It only asks to be closed, since changes may be lost.</summary>
[Screen(SubLayerType.FriendTagEdit, LayerType.Middle, LayerStyle.Page)]
public sealed class FriendTagEditLayer : AbstractFriendListLayer
{
    [FromTemplate] EnteredText tagNameInput = null!;
    [FromTemplate] Image tagImage = null!;
    [FromTemplate] FriendTagColorHolder friendTagSprites = null!;
    [FromTemplate] FriendSort friendSort = null!;
    [FromTemplate] Q7Button applyButton = null!;

    readonly Signal<Unit> closeRequested = new();

    public Observable<Unit> SortOrderObservable => friendSort.SelectSortOrderObservable;
    public Observable<string> SearchTextObservable => friendSort.SearchTextObservable;
    public Observable<string> EditTagNameObservable => tagNameInput.Entered;
    public Observable<Unit> CloseRequestObservable => closeRequested;
    public Observable<Unit> ApplyObservable => applyButton.Clicked;

    public void Setup(FriendModel model, EditTagParam edit, Action<int, FriendActionType> action, IFriendOrderTypeFinder finder)
    {
        tagImage.Color = friendTagSprites.Get(edit.Target).First;
        tagNameInput.Show(edit.TagName);
        // Sets the state for the name that the page opens with; the subscription in OnCreate takes
        // over as the player types.
        applyButton.Interactable = edit.TagName != "";
        // The filter is turned off here, so the bar shows the icon without one; the order is still
        // followed live.
        friendSort.Setup(model.SearchText, isFiltering: false, isFilterDisabled: true, model.OrderParam, finder);
        ShowList(model, action);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // A name made only of spaces counts as empty and keeps the button disabled.
        tagNameInput.Input.Changed.Select(name => !string.IsNullOrWhiteSpace(name)).SubscribeToInteractable(applyButton);
    }

    /// <summary>
    /// Replaces the base class's way of leaving with a signal, so the listener decides whether the
    /// page closes.
    /// </summary>
    protected override void Leave() => closeRequested.Raise(Unit.Default);
}
