/*
 * Opens global headers on two layers, Back for the scenes and Middle over a feature's own screens,
 * and remembers them in the order in which they were set up. Both ways go through the private
 * Setup, which binds a header to the models and to HeaderButtonAction and then tracks it. The
 * newest live header tells the toast queue whether one is shown. Taps come back as signals for the
 * shop and for item details, or open the level popup.
 */
namespace Varnel.Ostrel;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Master;

/// <summary>Opens the headers, and takes the toasts that come out below them.</summary>
public sealed class HeaderLayerService(
    LayerHandler handler, IUserAccountModel userAccount, IUserWalletModel userWallet, SettingMasterRepository settingMaster,
    IItemMasterHolder itemMaster)
{
    const float DisplayTime = 1.5f;

    /// <summary>
    /// Newest last. An entry can outlive its header, so readers test Live, and dead ones are
    /// dropped when the next header is tracked.
    /// </summary>
    readonly List<GlobalHeader> headerInstanceList = [];
    readonly Signal<Unit> openVoziShopSubject = new();
    readonly Signal<(string ItemId, int Amount)> openItemDetailSubject = new();
    bool loading;

    /// <summary>The player wants to buy currency.</summary>
    public Observable<Unit> OpenVoziShopObservable => openVoziShopSubject;

    /// <summary>The player has tapped a reward of a coming level.</summary>
    public Observable<(string ItemId, int Amount)> OpenItemDetailObservable => openItemDetailSubject;

    /// <summary>
    /// The queue gets a test, not a header, so it follows whichever is newest at that moment. With
    /// no live header the test gives false.
    /// </summary>
    public ToastQueue Toasts => field ??= new(handler, () => headerInstanceList.FindLast(header => header.Live() != null) is { IsShown: true });

    public bool ExistsHeader => handler.Exists(LayerType.Back, SubLayerType.GlobalHeader);

    /// <summary>The header of the room's scenes.</summary>
    public async Task<GlobalHeader> GetHeaderAsync()
    {
        // Asked before opening, as afterwards the answer would be yes in any case. A header that
        // was there or is tracked already must not go through Setup again, which would subscribe
        // it to the models twice.
        var exists = ExistsHeader;
        var header = await handler.OpenAsync<GlobalHeader>();
        if (exists || headerInstanceList.Contains(header)) return header;

        Setup(header);
        return header;
    }

    /// <summary>The same with all tabs, into which gains fly from the scene.</summary>
    public async Task<GlobalHeader> GetRoomHeaderAsync(ITrailTargetHolder scene, bool isTutorial)
    {
        var header = await GetHeaderAsync();
        header.ShowTab(GlobalHeader.SHOWTYPE.All);
        header.SetTrailTarget(scene, enable: true);
        header.SetUseEffector(true);
        header.SetTutorialMode(isTutorial);
        return header;
    }

    /// <summary>A header that a feature puts over its own screens.</summary>
    public async Task<GlobalHeader> GetContentsHeaderAsync()
    {
        var header = await handler.AddLayerOverlappingAsync<GlobalHeader>(LayerType.Middle, SubLayerType.GlobalHeader);
        Setup(header);
        // Setup leaves a header hidden, so this has to follow it.
        header.ShowHeader(true, animated: false);
        header.VoziTab.ShowButton(false);
        header.SetUseEffector(true);
        header.EnableTrail(false);
        // This header stays out. A peep would end by hiding it.
        header.SetToggleActive(false);

        // Gains fly into the topmost header only.
        MainHeader?.EnableTrail(false);
        header.OnCloseAction(() =>
        {
            // Such headers can be stacked, so the main one gets its trail back only when the last
            // of them has gone. It is looked up anew, since it may have been replaced or closed
            // meanwhile.
            if (!handler.Exists(LayerType.Middle, SubLayerType.GlobalHeader)) MainHeader?.EnableTrail(true);
        });
        return header;
    }

    public void TrackHeader(GlobalHeader? header)
    {
        if (header == null) return;

        // Headers also go with their layers, unreleased.
        headerInstanceList.RemoveAll(static known => known.Live() == null);
        headerInstanceList.Add(header);
    }

    /// <summary>
    /// Closes a header only while it is tracked: a second release, or one after ClearTracker, does
    /// nothing.
    /// </summary>
    public void ReleaseHeader(GlobalHeader? header, bool force)
    {
        if (header != null && headerInstanceList.Remove(header)) header.Close(force);
    }

    /// <summary>
    /// Forgets the headers but leaves them open.
    /// </summary>
    public void ClearTracker() => headerInstanceList.Clear();

    public void CloseHeader(bool force) => CloseHeaderAsync(force).Forget();

    /// <summary>
    /// Tabs of other types do nothing.
    /// </summary>
    public void HeaderButtonAction(HeaderTabType tab)
    {
        if (tab == HeaderTabType.Exp) OpenLevelUpDetail();
        if (tab == HeaderTabType.Vozi) OpenVoziShop();
    }

    public void OpenLevelUpDetail() => OpenLevelUpDetailAsync().Forget();

    public void OpenVoziShop() => openVoziShopSubject.Raise(Unit.Default);

    public void AddToast(string message, ToastTag tag = ToastTag.None) => AddToast(ToastType.None, tag, message);

    public void AddToast(ToastType type, string message, ToastTag tag = ToastTag.None) => AddToast(type, tag, message);

    public void AddToastAndHeader(ToastType type, string message) => AddToast(type, message);

    public void AddToast(ToastType type, ToastTag tag, string message)
    {
        // A null or empty message adds no toast, so callers needn't check.
        if (!string.IsNullOrEmpty(message)) Toasts.Add(new ToastData(type, tag, DisplayTime, message));
    }

    /// <summary>A scene begins or ends to load.</summary>
    public void LoadingScene(bool loading)
    {
        // Kept here too, for the check in OpenLevelUpDetailAsync.
        this.loading = loading;
        Toasts.LoadingScene(loading);
    }

    GlobalHeader? MainHeader => handler.GetFirst<GlobalHeader>(LayerType.Back, SubLayerType.GlobalHeader);

    void Setup(GlobalHeader header)
    {
        header.Setup(userAccount, userWallet, settingMaster.Energy ?? new(), HeaderButtonAction);
        TrackHeader(header);
    }

    async Task CloseHeaderAsync(bool force)
    {
        // Comes before the removals, so that toasts no longer look to headers that are about to
        // go.
        ClearTracker();
        await handler.RemoveLayerAsync(force, LayerType.Back, SubLayerType.GlobalHeader);
        await handler.RemoveLayerAsync(force, LayerType.Middle, SubLayerType.GlobalHeader, SubLayerType.LevelUpBonusLayer);
    }

    async Task OpenLevelUpDetailAsync()
    {
        // Bonuses come and go within a level, and with them the experience that a watering brings.
        userAccount.LevelUpDetail.SetDirty();
        // Looks at loading after the wait, since a scene may have begun to load in the meantime.
        // Then, as when there is no detail, no popup opens.
        if (await userAccount.LoadLevelUpDetailAsync() is not { } detail || loading) return;

        var popup = await handler.OpenAsync<LevelUpBonusLayer>();
        // Read once the popup is open, so it is the level at that time and not at the tap.
        var level = userAccount.LevelInfo.CurrentValue.LevelInfo;
        popup.Setup(detail, level, itemMaster.GetOrDefault, (itemId, amount) => openItemDetailSubject.Raise((itemId, amount)));
    }
}
