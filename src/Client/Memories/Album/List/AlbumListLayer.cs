/*
 * Joins the grid, the headers and the footer into one screen and hands the player's taps out as
 * observables, leaving it to the subscribers to act on them. Call Setup first; then, for a
 * category, set the tab, call SetUserInfo and last UpdateCategory, which measures the header and
 * footer that the others have put in place. UpdateList alone swaps the photos within the same
 * category. During the tutorial, isTutorial and offeredId decide which photo taps get out.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Settings;

/// <summary>A list of photos, under the header that fits it and over the album's tabs.</summary>
[Screen(SubLayerType.AlbumListLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class AlbumListLayer : AbstractSubLayer
{
    [FromTemplate] AlbumListLayout list = null!;
    [FromTemplate] AlbumListFooter footer = null!;
    [FromTemplate] Box userHeader = null!, searchHeader = null!, photoSettingHeader = null!;
    [FromTemplate] AlbumUserInfoLayout userInfo = null!;
    [FromTemplate] Label countLabel = null!, totalLabel = null!;
    [FromTemplate] AlbumSearchInput searchInput = null!;
    [FromTemplate] Q7Button photoSettingButton = null!, noticeButton = null!;
    [FromTemplate] Node noItemObject = null!, photoSettingNotification = null!;
    [FromTemplate] Label noItemHint = null!;

    readonly SerialDisposable capacityWatch = new();

    bool isTutorial;

    /// <summary>The one photo that the guide lets the player open.</summary>
    string offeredId = "";

    public Observable<string> SelectPhotoObservable => list.PhotoSelected.Where(id => !isTutorial || id == offeredId);
    public Observable<(string PhotoId, ReactionType Type)> SimpleReactionObservable => Free(list.ReactionSelected);

    /// <summary>True asks for the list anew, false for its next page.</summary>
    public Observable<bool> ListReloadObservable => list.ListReloadObservable;

    /// <summary>
    /// Not filtered by Free: in the tutorial the tabs themselves are disabled, and the offered
    /// Search tab has to get through.
    /// </summary>
    public Observable<AlbumMainCategory> CategoryChangeObservable => footer.CategoryObservable;
    public Observable<Unit> OpenReactionHistoryObservable => Free(footer.HistoryObservable);
    public Observable<bool> DeleteModeObservable => footer.DeleteModeObservable;
    public Observable<Unit> RunDeleteObservable => footer.RunDeleteObservable;
    public Observable<Unit> SearchObservable => Free(searchInput.SearchObservable);
    public Observable<Unit> SelectPhotoSettingObservable => Free(photoSettingButton.Clicked.Merge(noticeButton.Clicked));

    protected override bool MutesAvatars => true;

    /// <summary>
    /// Call it once, since each call subscribes again to the toggles, the notices and the delete
    /// state.
    /// </summary>
    public void Setup(PhotoAttribute search, Observable<AlbumDeleteMode> deleteMode, Observable<int> deleteCount, IUserNoticeModel notices)
    {
        capacityWatch.AddTo(this);
        searchInput.Setup(search).AddTo(this);
        footer.Setup(notices);
        deleteMode.Subscribe(footer.UpdateDeleteMode).AddTo(this);
        deleteCount.Subscribe(footer.UpdateDeletePhotoCount).AddTo(this);
        footer.ResetPositionObservable.Subscribe(_ => list.ResetPosition(scroll: true)).AddTo(this);
    }

    /// <summary>Shows a category's tab as chosen, and reports nothing.</summary>
    public void SelectTab(AlbumMainCategory category) => footer.Reset(category);

    /// <summary>As if the player had chosen it.</summary>
    public void ForceSelectCategory(AlbumMainCategory category) => footer.ForceSelectCategory(category);

    /// <param name="isKeptOutOfPhotos">Offers the settings where the photos of the player's avatars would be.</param>
    public void UpdateCategory(AlbumMainCategory category, IReadOnlyList<AlbumLayoutItemData> photos, bool isKeptOutOfPhotos)
    {
        var offersSettings = category == AlbumMainCategory.MyPelorin && isKeptOutOfPhotos;
        // This can only hide the user header, not show it. SetUserInfo is what turns it on, so it
        // has to run before this when an album with a known owner is opened.
        userHeader.Active &= category.IsAlbum();
        searchHeader.Active = category.IsBrowsing();
        // For a player kept out of photos, MyPelorin with 3 photos gets the settings header above
        // them, and with 0 photos the notification in place of the hint.
        photoSettingHeader.Active = offersSettings && photos.Count > 0;
        photoSettingNotification.Active = offersSettings && photos.Count == 0;
        noItemHint.Node.Active = !photoSettingNotification.Active;
        noItemHint.Text = category switch
        {
            AlbumMainCategory.MyPelorin => "みんなが保存した、あなたのペロリンの\nフォトがここにならびます",
            _ when category.IsBrowsing() => "ほかのアイテムやテーマタグで\nさがしてみましょう",
            _ => "アルバムに保存されたフォトが\nここにならびます",
        };

        var header = Array.Find([userHeader, searchHeader, photoSettingHeader], box => box.Active);
        // SetPadding lays the grid out with no elements, so UpdateList has to follow it. The first
        // active header gives the space at the top, or 0 if none is active.
        list.SetPadding(header?.Rect.Height ?? 0, footer.Height);
        UpdateList(photos);
    }

    public void UpdateList(IReadOnlyList<AlbumLayoutItemData> photos)
    {
        list.UpdateList(photos);
        noItemObject.Active = photos.Count == 0;
    }

    /// <param name="capacity">Only the own album tells it.</param>
    public void SetUserInfo(AlbumUserInfo? owner, ReadOnlyReactiveProperty<int>? capacity)
    {
        userHeader.Active = owner?.Info != null;
        if (owner?.Info == null) return;

        userInfo.Setup(owner.Info, onSelectUser: null);
        countLabel.Text = $"{owner.PhotoCount}";
        totalLabel.Node.Active = capacity is { CurrentValue: not 0 };
        // Assigning ends the previous subscription, so an earlier capacity no longer writes into
        // the label; null leaves none running.
        capacityWatch.Disposable = capacity?.Subscribe(total => totalLabel.Text = $"/{total}");
    }

    public void ResetListPosition() => list.ResetPosition(scroll: false);

    /// <summary>While on, nothing answers but what the guide offers.</summary>
    public void SetTutorialMode(bool tutorial)
    {
        isTutorial = tutorial;
        // Drops the offered photo whichever way the mode switches, so OfferFirstPhoto and
        // OfferSearchTab come after this call.
        offeredId = "";
        list.CanScroll = !tutorial;
        footer.SetButtonEnable(!tutorial);
    }

    public Node OfferSearchTab() => footer.OfferSearch();

    /// <summary>Null if the list is empty.</summary>
    public Node? OfferFirstPhoto()
    {
        // This also opens the filter in SelectPhotoObservable for that photo. The node returned is
        // null as well if no cell found in the grid holds it at the moment.
        offeredId = list.Source.FirstOrDefault()?.PhotoId ?? "";
        return list.CellOf(offeredId);
    }

    protected override void OnBack(BackReason reason)
    {
        if (!isTutorial) base.OnBack(reason);
    }

    /// <summary>
    /// The flag is read at each tap, not at subscription, so subscriptions made before the tutorial
    /// are held back as well.
    /// </summary>
    Observable<T> Free<T>(Observable<T> taps) => taps.Where(_ => !isTutorial);
}
