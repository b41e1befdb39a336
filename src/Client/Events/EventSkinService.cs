namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Tutorial;

/// <summary>Dresses the game for a season or an event: its music, the title, the home's footer and menu, and the watering effect.</summary>
public sealed class EventSkinService(AssetHandler asset, IUserTutorialModel userTutorial, ISkinMasterHolder skinMaster, UserPrefs localData)
{
    const string DefaultWateringEffect = "Effect/wataringEFF";

    /// <summary>Skins are downloaded this long before they begin.</summary>
    static readonly TimeSpan DownloadSpan = TimeSpan.FromDays(14);

    /// <summary>Scenes whose music no skin changes.</summary>
    static readonly Dictionary<SceneType, BgmType> FixedBgm = new()
    {
        [SceneType.Title] = BgmType.Title,
        [SceneType.PotLayout] = BgmType.Dressup,
        [SceneType.Dressup] = BgmType.Dressup,
        [SceneType.Shop] = BgmType.Lootbox,
        [SceneType.PeloraTree] = BgmType.Lootbox,
        [SceneType.Vip] = BgmType.VipRoom,
    };

    readonly Dictionary<string, Node> cache = [];
    EventSkinSetting? currentSkin;

    public bool IsTutorial => !userTutorial.Completed;

    /// <summary>The skin changes only on the way into the own room; every other scene keeps the last one.</summary>
    public void ChangedScene(SceneType scene)
    {
        if (scene == SceneType.Pot) UpdateSkin();
    }

    public void UpdateSkin()
    {
        var skin = IsTutorial ? null : skinMaster.GetValidSkin(TimeUtility.GetCurrentUnixTimestampMillis());
        if (!ReferenceEquals(skin, currentSkin)) cache.Clear();
        currentSkin = skin;
    }

    public IEnumerable<string> GetCurrentAssetBundleNames() =>
        skinMaster.GetAssetBundleNames(TimeUtility.UtcDateTimeToServerTime(TimeUtility.CurrentUtc + DownloadSpan));

    public string GetCurrentBgmPath(SceneType sceneType)
    {
        if (FixedBgm.TryGetValue(sceneType, out var bgm)) return bgm.ToName();

        return currentSkin is { PotBgm: not "" } ? currentSkin.PotBgm : BgmType.MyPot.ToName();
    }

    public string GetEventBgmPath(SceneType sceneType, EventBgmType eventBgmType) =>
        eventBgmType != EventBgmType.None && Enum.IsDefined(eventBgmType) ? eventBgmType.ToName() : GetCurrentBgmPath(sceneType);

    public Task<Node?> GetCurrentFooterSkin() => LoadAssetAsync(currentSkin?.FooterImage);

    public Task<Node?> GetCurrentMainMenuSkin() => LoadAssetAsync(currentSkin?.MainMenuImage);

    /// <summary>Uses only what the last login has downloaded: a failed download leads to the title, so it starts none.</summary>
    /// <param name="currentTime">The device's clock in Unix milliseconds.</param>
    public Task<Node?> GetCurrentTitleSkin(long currentTime)
    {
        var known = localData.GetValue<EventSkinTitleCache>(LocalSaveKey.EventSkinTitle, defaultValue: null) ?? new();
        var path = IsNow(known.CurrentStartTime, known.CurrentEndTime) ? known.CurrentPath
            : IsNow(known.NextStartTime, known.NextEndTime) ? known.NextPath
            : null;
        return LoadAssetAsync(path, mayDownload: false);

        bool IsNow(long start, long end) => start <= currentTime && currentTime < end;
    }

    /// <summary>The watering effect: one of the skin's, drawn by weight, else the usual one.</summary>
    public async Task<Node> GetCurrentEffect()
    {
        var drawn = currentSkin == null ? null : Dice.Pick(currentSkin.Watering, effect => effect.Weight);
        return await LoadAssetAsync(drawn?.Path) ?? await LoadDefaultWataringEffectAsync();
    }

    public async Task<Node> LoadDefaultWataringEffectAsync() => (await Bundle.Builtin.LoadAsync<Node>(DefaultWateringEffect))!;

    /// <param name="path">"bundle/asset".</param>
    async Task<Node?> LoadAssetAsync(string? path, bool mayDownload = true)
    {
        if (string.IsNullOrEmpty(path)) return null;
        if (cache.GetValueOrDefault(path).Live() is { } known) return known;

        var slash = path.LastIndexOf('/');
        var bundle = path[..Math.Max(slash, 0)];
        var name = path[(slash + 1)..];
        var template = mayDownload && asset.IsValid
            ? await asset.NonCacheTemplate.LoadAsync(bundle, name, variant: "").FirstOrDefaultAsync()
            : await asset.LoadCacheAssetAsync<Node>(bundle, name);
        if (template != null) cache[path] = template;
        return template;
    }
}
