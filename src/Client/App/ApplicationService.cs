namespace Varnel.Ostrel;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

/// <summary>Services that many features share, and the links that lead to them.</summary>
public sealed partial class ApplicationService : IDisposable
{
    static readonly string[] SpecialShops = ["store", "lucky_shop_id", "event_ticket_lottery", "reproduct_gacha_event", "camp_event"];

    /// <summary>The scenes that can begin with no more than a link's text. The others need what the game hands them.</summary>
    static readonly SceneType[] linkedScenes =
    [
        SceneType.Pot, SceneType.PotLayout, SceneType.Dressup, SceneType.Shop, SceneType.Vip, SceneType.PeloraTree, SceneType.PhotoBooth,
        SceneType.FleaMarket, SceneType.BivarsTour,
    ];

    readonly IAppHandlers handlers;
    readonly DeepLinkReceiver deepLinkReceiver = new();
    readonly Signal<SchemeParameter> schemeSubject = new();
    DisposableBag subscriptions;

    public ApplicationService(IAppHandlers handlers, AssetHandler asset, SoundHandler sound)
    {
        this.handlers = handlers;
        Tutorial = new(
            handlers.LayerHandler, handlers.Network, handlers.UserModel, handlers.Master, handlers.LocalData, handlers.TemporaryData);
        Sorting = new(
            handlers.LayerHandler, handlers.Master.Item, handlers.Master.ItemObtainRoute, handlers.UserModel.Wishlist, handlers.LocalData);
        Header = new(
            handlers.LayerHandler, handlers.UserModel.Account, handlers.UserModel.Wallet, handlers.Master.Setting, handlers.Master.Item);
        ItemDetail = new(handlers, sound, itemId => asset.PotItem.LoadAsync(itemId, variant: ""));
        ItemGetAnimation = new(
            handlers.LayerHandler, handlers.Network, handlers.SceneHandler, handlers.TemporaryData, handlers.UserModel.Account,
            handlers.UserModel.Fashion, itemId => handlers.Master.Item.GetItemType(itemId) == ItemType.FunctionRatioChangeItem);
        QuestNotice = new(handlers.Network, handlers.Master.Quest, Header.Toasts);
        EventSkin = new(asset, handlers.UserModel.Tutorial, handlers.Master.Skin, handlers.LocalData);
        LocalAsset = new(handlers.LayerHandler, asset, DeepLinkAction);
        SaveToLocal = new(handlers.LayerHandler);
        SomethingReward = new(handlers.Network);
        Header.OpenItemDetailObservable.Subscribe(reward => ItemDetail.Open(reward.ItemId, reward.Amount, allowGotoShop: true))
            .AddTo(ref subscriptions);
        deepLinkReceiver.DeepLinkObservable.Subscribe(DeepLinkAction).AddTo(ref subscriptions);
        FollowWishes();
    }

    public UnsavedWork Unsaved { get; } = new();
    public TutorialService Tutorial { get; }
    public ItemSortingService Sorting { get; }
    public HeaderLayerService Header { get; }
    public ItemDetailService ItemDetail { get; }
    public ItemGetAnimationService ItemGetAnimation { get; }
    public QuestNoticeService QuestNotice { get; }
    public EventSkinService EventSkin { get; }
    public LocalAssetService LocalAsset { get; }
    public SaveToLocalService SaveToLocal { get; }
    public RenderService Render => field ??= new();
    public SomethingRewardService SomethingReward { get; }
    public Observable<SchemeParameter> SchemeObservable => schemeSubject;

    /// <summary>Links may lead to the developers' scenes.</summary>
    public bool AllowsDeveloperScenes { get; init; }

    /// <summary>Until the player's data are loaded, links lead only to the current scene or the title.</summary>
    public Func<bool> IsPlayerLoaded { get; init; } = static () => false;

    public void LoadingScene(bool loading)
    {
        if (loading)
        {
            ItemDetail.Clear();
            ItemGetAnimation.Clear();
            Sorting.Unload();
        }
        Header.LoadingScene(loading);
    }

    /// <summary>Follows a whole address, "name://jump/Pot/invite", as one that has come from outside the game.</summary>
    public void RunDeepLink(string url) => deepLinkReceiver.OnDeepLinkActivated(url);

    /// <summary>Follows a link. One that comes between two scenes is followed from the next.</summary>
    public void DeepLinkAction(string url) => DeepLinkAsync(url).Forget();

    async Task DeepLinkAsync(string url)
    {
        await Wait.Until(() => !handlers.SceneHandler.IsBetweenScenes);
        if (DeepLinkResolver(url, isLevelLimitPopup: true) is (var scene, { } scheme)) schemeSubject.Raise(new(scene, scheme));
    }

    /// <summary>"jump/SCENE/what" leads to a scene, "invoke/what" acts where the player is. Null for what is no such link.</summary>
    /// <param name="isLevelLimitPopup">Tells the player if the link leads to a shop that is still locked.</param>
    public (SceneType Scene, string? Scheme) DeepLinkResolver(string url, bool isLevelLimitPopup = false)
    {
        var (scene, scheme) = Parse(url);
        if (scheme == null || !IsSpecialShop(scene, scheme)) return (scene, scheme);
        if (handlers.UserModel.Tutorial.IsOpenSpecialGacha(out var releaseLevel)) return (scene, scheme);

        if (isLevelLimitPopup) Tutorial.LimitedByLevelPopup(releaseLevel);
        return (SceneType.Unknown, null);
    }

    /// <summary>Whether a link leads to one of the shops that open only at a certain level.</summary>
    public static bool IsSpecialShop(SceneType sceneType, string scheme) =>
        sceneType == SceneType.Shop && !scheme.Contains("zorido_store") && SpecialShops.Any(scheme.Contains);

    public static bool TryParseSceneType(string value, out SceneType type)
    {
        type = value is "Lootbox" or "LuckyBag" ? SceneType.Shop : SceneType.Unknown;
        return value is "Current" or "Lootbox" or "LuckyBag" || Enum.TryParse(value, out type) && Enum.IsDefined(type);
    }

    public void Dispose()
    {
        ItemDetail.Dispose();
        subscriptions.Dispose();
        schemeSubject.Clear();
    }

    (SceneType Scene, string? Scheme) Parse(string url) => url.Split('/') switch
    {
        ["jump", var name, .. var rest] when TryParseSceneType(name, out var scene) && IsOpen(scene) => (scene, string.Join('/', rest)),
        ["invoke", not "native_setting" and var what, ..] => (SceneType.Unknown, what),
        _ => (SceneType.Unknown, null),
    };

    /// <summary>Links come from outside, so they reach only scenes that can be played from here.</summary>
    bool IsOpen(SceneType scene)
    {
        if (scene is SceneType.Unknown or SceneType.Title) return true;
        if (!linkedScenes.Contains(scene) && !(AllowsDeveloperScenes && scene.IsForDevelopers())) return false;

        var current = handlers.SceneHandler.CurrentScene;
        return scene == current || IsPlayerLoaded() && current != SceneType.Title && Scenes.Exists(scene.ToJpnName());
    }
}
