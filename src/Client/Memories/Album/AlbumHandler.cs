/*
 * Opens the album, keeps its screen in step with the model and passes requests for profiles and
 * visits to the outside. The Open methods lead to OpenListAsync, which loads the first page, opens
 * the list layer and lets Listen connect it. Later changes of tab and further pages go through
 * UpdateCategoryAsync. When the model drops photos or the player's names change, ReloadAlbumList
 * redraws from what the model holds. Loads are awaited, so the code looks for a live layer again
 * after them.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Inventory;

/// <summary>The albums of the player and of everybody else.</summary>
public sealed partial class AlbumHandler : AbstractHandler
{
    readonly AlbumModel model;
    readonly ReactionService reactionService;
    readonly PhotoAttributeService attributeService;
    readonly RawImageLoader rawImageLoader;
    readonly AlbumGuide guide;
    /// <summary>
    /// The photo screen and the reaction service raise these; others see them only as the
    /// observables below.
    /// </summary>
    readonly Signal<string> openProfile = new(), visit = new();

    /// <summary>
    /// Neither layer field is set back to null when its screen closes, so read them through Live().
    /// </summary>
    AlbumListLayer? albumListLayer;
    AlbumPhotoLayer? albumPhotoLayer;

    public AlbumHandler(IAppHandlers handlers, InventoryHandler inventory, RawImageLoader rawImageLoader) : base(handlers)
    {
        this.rawImageLoader = rawImageLoader;
        guide = new AlbumGuide(handlers).AddTo(this);
        model = new(UserModel, LocalData, Network, Service.Sorting);
        attributeService = new PhotoAttributeService(handlers, inventory).AddTo(this);
        // Needs the finished model, so it is built after it.
        reactionService = new ReactionService(handlers, model, OpenPhoto, openProfile.Raise, visit.Raise).AddTo(this);
        // Skips the first value, so that only later changes of the names cause a redraw.
        UserModel.Account.NameInfo.Skip(1).Subscribe(UpdateOwnNames).AddTo(this);
        model.PhotoLost.Subscribe(_ => albumPhotoLayer.Live()?.Close()).AddTo(this);
        // The model raises this after it has replaced its list, so the redraw already lacks the
        // dropped photos.
        model.Dropped.Subscribe(_ =>
        {
            ReloadAlbumList();
            reactionService.ReloadHistory();
        }).AddTo(this);
    }

    public Observable<string> OpenProfileObservable => openProfile;
    public Observable<string> VisitiObservable => visit;

    string OwnMycode => UserModel.Account.Mycode;

    /// <param name="searchItemId">Narrows <see cref="AlbumMainCategory.Trend"/> to the photos in which this item is worn.</param>
    public void Open(AlbumMainCategory category, string searchItemId = "") => OpenListAsync(category, OwnMycode, searchItemId).Forget(Gone);

    /// <param name="onClose">Runs when the player has left the album, or if it couldn't be opened.</param>
    public void OpenForEdit(Action onClose) => EditAsync(onClose).Forget(Gone);

    public void OpenForSearch(string searchItemId) => Open(AlbumMainCategory.Trend, searchItemId);

    /// <summary>
    /// The player's own code opens Edit, which offers deletion; other codes open Other, which
    /// doesn't.
    /// </summary>
    public void OpenForMycode(string mycode) =>
        OpenListAsync(mycode == OwnMycode ? AlbumMainCategory.Edit : AlbumMainCategory.Other, mycode, searchItemId: "").Forget(Gone);

    /// <summary>Takes a player who was just blocked out of all that is shown.</summary>
    public void UpdateOnBlock(string mycode)
    {
        // Only the blocked player's own album closes. Other lists stay open and lose the photos
        // through DeletePhoto below, which raises Dropped. An open photo closes whoever it is by.
        if (model.CurrentCategory == AlbumMainCategory.Other && model.CurrentMycode == mycode) albumListLayer.Live()?.Close();
        albumPhotoLayer.Live()?.Close();
        reactionService.CloseListLayer();
        model.DeletePhoto(mycode);
    }

    public void UpdateOnParting(string mycode) => model.DropFriend(mycode);

    void UpdateOwnNames(UserNameInfo names)
    {
        // Comes first, because the two redraws below read the names from the model.
        model.UpdateOwnNames(names);
        ReloadAlbumList();
        if (model.CurrentPhotoData is { } photo) albumPhotoLayer.Live()?.ShowUsers(photo, OnSelectItem, openProfile.Raise);
    }

    async Task EditAsync(Action onClose)
    {
        try
        {
            await OpenListAsync(AlbumMainCategory.Edit, OwnMycode, searchItemId: "");
            // If no album is open, there is nothing to wait for and onClose runs at once.
            if (albumListLayer.Live() is { } album) await album.WaitClosingAsync(Gone);
        }
        finally
        {
            onClose();
        }
    }

    /// <summary>The first page comes before the screen, which so opens complete.</summary>
    async Task OpenListAsync(AlbumMainCategory category, string mycode, string searchItemId)
    {
        if (!Service.Tutorial.PassMemories()) return;
        // The item has to be set before LoadAsync, which builds the request from it. An empty id
        // leaves the filter as it is, which SelectPhotoTagAsync relies on for its tag; an id that
        // the master data doesn't know clears the item.
        if (category == AlbumMainCategory.Trend && searchItemId != "")
            model.SearchPhotoAttribute.Item.Value = Master.Item.GetOrDefault(searchItemId);
        // On failure the screen stays as it was. If a newer load overtakes this one, LoadAsync
        // throws a cancellation and nothing below runs.
        if (!await model.LoadAsync(category, mycode, more: false)) return;

        var layer = await OpenAsync<AlbumListLayer>();
        // OpenAsync may answer the layer that is already connected. Listening to it again would
        // handle each tap twice, and a reaction or a request for the next page would go out
        // double.
        if (layer != albumListLayer) Listen(albumListLayer = layer);
        albumPhotoLayer.Live()?.Close();

        layer.SelectTab(category);
        ShowCategory(layer);
        layer.ResetListPosition();
        if (guide.IsLeading && !category.IsAlbum()) await guide.BeginAsync(layer);
    }

    /// <summary>
    /// To be called once for each new layer. The subscriptions are tied to it and end with it.
    /// </summary>
    void Listen(AlbumListLayer layer)
    {
        layer.Setup(model.SearchPhotoAttribute, model.DeleteModeProperty, model.DeletePhotoIds.Select(ids => ids.Count), UserModel.Notice);
        layer.OnCloseAction(() =>
        {
            guide.Free(layer);
            // If a newer layer has taken over, the model already holds that one's photos, and
            // clearing would empty them. Clear also makes a load that is still running end as
            // cancelled.
            if (layer == albumListLayer) model.Clear();
        });

        layer.SelectPhotoObservable.Subscribe(OpenPhoto).AddTo(layer);
        layer.SimpleReactionObservable.Where(_ => !guide.IsLeading)
            .SubscribeFlow(tap => model.ReactAsync(tap.PhotoId, tap.Type)).AddTo(layer);
        layer.ListReloadObservable.Subscribe(ListReload).AddTo(layer);
        layer.CategoryChangeObservable.Subscribe(OnChangeCategory).AddTo(layer);
        layer.OpenReactionHistoryObservable.Subscribe(_ => reactionService.OpenHistory()).AddTo(layer);
        layer.SearchObservable.SubscribeFlow(OpenSearchAttributeEditorAsync).AddTo(layer);
        layer.DeleteModeObservable.Subscribe(ChangeDeleteMode).AddTo(layer);
        layer.RunDeleteObservable.SubscribeFlow(RunMultiDeletePhotoAsync).AddTo(layer);
        layer.SelectPhotoSettingObservable.SubscribeFlow(OpenPhotoSettingAsync).AddTo(layer);
    }

    void OnChangeCategory(AlbumMainCategory category)
    {
        albumListLayer.Live()?.ResetListPosition();
        // The tabs belong to the player, so they load with the player's own code even after
        // another's album.
        UpdateCategoryAsync(category, OwnMycode, more: false).Forget(Gone);
    }

    void ListReload(bool reload)
    {
        // A reload fetches the first page again; otherwise the next page is added.
        if (albumListLayer.Live() is { IsClosing: false })
            UpdateCategoryAsync(model.CurrentCategory, model.CurrentMycode, !reload).Forget(Gone);
    }

    /// <summary>Without its photos a tab goes back to the one before, and can be tapped again. A guide then lets the player go.</summary>
    async Task UpdateCategoryAsync(AlbumMainCategory category, string mycode, bool more)
    {
        var isLoaded = await model.LoadAsync(category, mycode, more);
        if (albumListLayer.Live() is not { } layer) return;
        if (!isLoaded)
        {
            // A missing next page changes nothing on the screen. It needn't be a failure: Trend
            // holds at most 200 photos, so with 200 loaded the room is 200 - 200 = 0, and the
            // model answers false without a call.
            if (more) return;
            // After a failed load the model still has the former category, so this takes the tab
            // back to it.
            layer.SelectTab(model.CurrentCategory);
            guide.Free(layer);
            return;
        }

        // A further page only extends the list, while a first page may bring another category with
        // its own layout.
        if (more) ReloadAlbumList();
        else ShowCategory(layer);
        await guide.GoOnAsync(layer, category);
    }

    void ShowCategory(AlbumListLayer layer)
    {
        UpdateUserInfo(layer);
        layer.UpdateCategory(model.CurrentCategory, model.CurrentData, model.NeedViewPhotoSettingButton());
    }

    /// <summary>Shows what the model holds, without a call.</summary>
    void ReloadAlbumList()
    {
        if (albumListLayer.Live() is not { IsClosing: false } layer) return;

        UpdateUserInfo(layer);
        layer.UpdateList(model.CurrentData);
    }

    /// <summary>
    /// The limit goes along whenever the list was loaded with the player's own code, so on the tabs
    /// as well as in the own album. Another player's album gets null.
    /// </summary>
    void UpdateUserInfo(AlbumListLayer layer) =>
        layer.SetUserInfo(model.CurrentUserInfo, model.CurrentMycode == OwnMycode ? UserModel.Account.MaxCount.AlbumPhoto : null);

    async Task OpenSearchAttributeEditorAsync()
    {
        // The editor works on the model's own filter, so loading the same category again is enough
        // to apply it. The list may have closed meanwhile.
        if (await attributeService.OpenSearchEditorAsync(model.SearchPhotoAttribute) && albumListLayer.Live() != null)
            OnChangeCategory(model.CurrentCategory);
    }

    async Task OpenPhotoSettingAsync()
    {
        var settings = UserModel.PhotoSetting;
        var layer = await OpenAsync<PhotoSettingLayer>();
        layer.Setup(settings.MemoriesPhotoTypeSetting, settings.SettingUpdatedObservable, settings.SetSetting);
        // Redraws at each change, because whether the settings button is needed depends on these
        // settings.
        layer.SettingChangeObservable.Select(_ => albumListLayer.Live()).WhereNotNull().Subscribe(ShowCategory).AddTo(layer);
        layer.UpdateSettingsObservable.Subscribe(_ => settings.UpdateSettingAsync().Forget(Gone)).AddTo(layer);
        layer.CloseObservable.Subscribe(_ => ListReload(reload: false)).AddTo(layer);
    }
}
