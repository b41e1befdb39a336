namespace Varnel.Ostrel;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Room;

/// <summary>Opens the headers, and shows toasts one after another.</summary>
public sealed class HeaderLayerService(
    LayerHandler handler, IUserAccountModel userAccount, IUserWalletModel userWallet, SettingMasterRepository settingMaster,
    IItemMasterHolder itemMaster) : IQuestToastCreator
{
    const float DisplayTime = 1.5f;
    const float BadgeMessageWidth = 550;

    static readonly ToastType[] Needs = [ToastType.Toilet, ToastType.Bath, ToastType.Bed, ToastType.Fureai];
    static readonly ToastType[] TemplateSizedIcons = [.. Needs, ToastType.PhotoAlbam];

    readonly List<GlobalHeader> headerInstanceList = [];
    readonly List<ToastData> toastActionQueues = [];
    readonly Signal<Unit> openVoziShopSubject = new();
    readonly Signal<(string ItemId, int Amount)> openItemDetailSubject = new();
    readonly Property<float> toastHeight = new(0);
    ToastLayer? currentToast;
    bool creatingToast, loading;

    /// <summary>The player wants to buy currency.</summary>
    public Observable<Unit> OpenVoziShopObservable => openVoziShopSubject;

    /// <summary>The player has tapped a reward of a coming level.</summary>
    public Observable<(string ItemId, int Amount)> OpenItemDetailObservable => openItemDetailSubject;

    /// <summary>How far the toast reaches down; 0 while there is none.</summary>
    public ReadOnlyReactiveProperty<float> ToastHeight => toastHeight;

    public bool ExistsHeader => handler.Exists(LayerType.Back, SubLayerType.GlobalHeader);

    public static ToastType CareToToastType(CareType type) => type switch
    {
        CareType.CareToilet => ToastType.Toilet,
        CareType.CareBath => ToastType.Bath,
        CareType.CareSleep => ToastType.Bed,
        CareType.CareFureai => ToastType.Fureai,
        _ => ToastType.None,
    };

    /// <summary>The header of the room's scenes.</summary>
    public async Task<GlobalHeader> GetHeaderAsync()
    {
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
        header.ShowHeader(true, animated: false);
        header.VoziTab.ShowButton(false);
        header.SetUseEffector(true);
        header.EnableTrail(false);
        header.SetToggleActive(false);

        // Gains fly into the topmost header only.
        MainHeader?.EnableTrail(false);
        header.OnCloseAction(() =>
        {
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

    public void ReleaseHeader(GlobalHeader? header, bool force)
    {
        if (header != null && headerInstanceList.Remove(header)) header.Close(force);
    }

    public void ClearTracker() => headerInstanceList.Clear();

    public void CloseHeader(bool force) => CloseHeaderAsync(force).Forget();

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
        if (!string.IsNullOrEmpty(message)) AddToast(new ToastData(type, tag, DisplayTime, message));
    }

    public void AddCareToast(CareType type, string message)
    {
        if (CareToToastType(type) is var toast and not ToastType.None) AddToast(toast, message);
    }

    public void AddCareToast(CareType type, string message, CareStatus status) => AddCareToast(CareToToastType(type), message, status);

    /// <summary>A toast with the steps of the care cycle. Its message may be empty.</summary>
    public void AddCareToast(ToastType type, string message, CareStatus status)
    {
        if (type != ToastType.None) AddToast(new CareToastData(type, message, status));
    }

    public void AddQuestToast(IEnumerable<(QuestMasterItem Master, QuestProgress Progress)> quests) =>
        AddToast(quests.Select(quest => new QuestToastData(quest.Master, quest.Progress)));

    /// <summary>
    /// Each takes the place of waiting toasts of the same tag, and all are queued before the first is shown.
    /// A message of the shown toast's tag takes its place at once, but a quest's progress stays until it has been read.
    /// During a scene load there are none.
    /// </summary>
    public void AddToast(params IEnumerable<ToastData> toasts)
    {
        if (loading) return;

        foreach (var toast in toasts)
        {
            if (toast.Tag != ToastTag.None) toastActionQueues.RemoveAll(waiting => waiting.Tag == toast.Tag);
            toastActionQueues.Add(toast);
        }
        if (creatingToast) return;

        if (currentToast.Live() is not { } current) ProcessToastAction().Forget();
        else if (current is not QuestToastLayer && toastActionQueues is [var only] && only.Tag == current.Tag) current.Close(force: true);
    }

    /// <summary>A scene begins or ends to load.</summary>
    public void LoadingScene(bool loading)
    {
        this.loading = loading;
        toastActionQueues.Clear();
        currentToast = null;
        toastHeight.Value = 0;
        if (!loading) return;

        handler.ForceRemoveLayer(LayerType.Middle, SubLayerType.CareProgressToast, SubLayerType.CareProgressHeader);
        handler.ForceRemoveLayer(LayerType.Front, SubLayerType.Toast, SubLayerType.ToastImage, SubLayerType.QuestToastLayer);
    }

    /// <summary>A new level or item fills the screen, and a quest's progress would cover its headline.</summary>
    bool IsCelebrating => handler.Exists(LayerType.Front, SubLayerType.LevelUp)
        || Array.Exists([LayerType.Front, LayerType.Middle], layer =>
            handler.Exists(layer, SubLayerType.ItemGet) || handler.Exists(layer, SubLayerType.ItemGetBivar));

    bool IsRoomCovered => handler.HasAnySublayer(LayerType.Middle);

    GlobalHeader? MainHeader => handler.GetFirst<GlobalHeader>(LayerType.Back, SubLayerType.GlobalHeader);

    void Setup(GlobalHeader header)
    {
        header.Setup(userAccount, userWallet, settingMaster.Energy ?? new(), HeaderButtonAction);
        TrackHeader(header);
    }

    async Task CloseHeaderAsync(bool force)
    {
        ClearTracker();
        await handler.RemoveLayerAsync(force, LayerType.Back, SubLayerType.GlobalHeader);
        await handler.RemoveLayerAsync(force, LayerType.Middle, SubLayerType.GlobalHeader, SubLayerType.LevelUpBonusLayer);
    }

    async Task OpenLevelUpDetailAsync()
    {
        // Bonuses come and go within a level, and with them the experience that a watering brings.
        userAccount.LevelUpDetail.SetDirty();
        if (await userAccount.LoadLevelUpDetailAsync() is not { } detail || loading) return;

        var popup = await handler.OpenAsync<LevelUpBonusLayer>();
        var level = userAccount.LevelInfo.CurrentValue.LevelInfo;
        popup.Setup(detail, level, itemMaster.GetOrDefault, (itemId, amount) => openItemDetailSubject.Raise((itemId, amount)));
    }

    /// <summary>Shows the toasts that wait, one after another.</summary>
    async Task ProcessToastAction()
    {
        ToastLayer? toast = null;
        creatingToast = true;
        try
        {
            toast = await CreateNextToastAsync();
        }
        finally
        {
            creatingToast = false;
            toastHeight.Value = toast?.Box.Rect.Height ?? 0;
        }
        if (toast == null) return;

        currentToast = toast;
        toast.OnCloseAction(() =>
        {
            if (currentToast != toast) return;

            currentToast = null;
            ProcessToastAction().Forget();
        });
    }

    async Task<ToastLayer?> CreateNextToastAsync()
    {
        if (toastActionQueues is [QuestToastData, ..] && IsCelebrating) await Wait.Until(() => loading || !IsCelebrating);
        if (IsRoomCovered) toastActionQueues.RemoveAll(IsNeed);
        if (toastActionQueues is not [var data, ..]) return null;

        toastActionQueues.RemoveAt(0);
        var toast = await CreateToast(data);
        if (!loading) return toast;

        toast.Close(force: true);
        return null;
    }

    async Task<ToastLayer> CreateToast(ToastData data)
    {
        var toast = await (data switch
        {
            QuestToastData quest => OpenQuestToastAsync(quest),
            CareToastData care => OpenCareToastAsync(care),
            _ => OpenMessageToastAsync(data),
        });
        toast.ExpandForHeaderSize(headerInstanceList.FindLast(header => header.Live() != null) is { IsShown: true });
        return toast;
    }

    async Task<ToastLayer> OpenQuestToastAsync(QuestToastData data)
    {
        var toast = await handler.OpenAsync<QuestToastLayer>();
        toast.Setup(data);
        return toast;
    }

    async Task<ToastLayer> OpenCareToastAsync(CareToastData data)
    {
        if (data.Type == ToastType.Progress)
        {
            var gauge = await handler.OpenAsync<CareProgressHeader>();
            gauge.Setup(data.Message, data.DisplayTime, ToastTag.None);
            gauge.SetProgress(data.Status, animation: true);
            return gauge;
        }

        var toast = await handler.OpenAsync<CareProgressToast>();
        toast.Setup(data.Message, data.DisplayTime, ToastTag.None, data.Type);
        toast.SetProgress(data.Status);
        return toast;
    }

    async Task<ToastLayer> OpenMessageToastAsync(ToastData data)
    {
        ToastLayer toast;
        if (data.Type == ToastType.None) toast = await handler.OpenAsync<ToastLayer>();
        else
        {
            var withImage = await handler.OpenAsync<ToastImageLayer>();
            withImage.SetIcon(data.Type, nativeSize: !TemplateSizedIcons.Contains(data.Type));
            toast = withImage;
        }
        toast.Setup(data.Message, data.DisplayTime, data.Tag);
        if (data.Type != ToastType.None && data.Tag == ToastTag.ChangedBadge) toast.StretchMessageArea(BadgeMessageWidth);
        if (IsNeed(data)) FinishWhenRoomIsCoveredAsync(toast).Forget(toast.Gone);
        return toast;
    }

    /// <summary>What an avatar needs is news of the room, and mustn't lie on the title of a page over it.</summary>
    static bool IsNeed(ToastData data) => data is not CareToastData && Needs.Contains(data.Type);

    async Task FinishWhenRoomIsCoveredAsync(ToastLayer toast)
    {
        await Wait.Until(() => IsRoomCovered, toast.Gone);
        toast.Finish();
    }
}
