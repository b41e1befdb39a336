namespace Varnel.Ostrel.Gacha;

/// <summary>Adds a result's scene above the shop and removes it. Meanwhile the shop's cameras are off and its music is paused.</summary>
public sealed class ShopAnimPlayer(Camera sceneCamera, Camera subCamera, ISceneHandler sceneHandler, SoundHandler soundHandler)
{
    static readonly Dictionary<AnimType, SceneType> Scenes = new()
    {
        [AnimType.Vozi] = SceneType.LootboxAnim,
        [AnimType.Zorido] = SceneType.LootboxZoridoAnim,
        [AnimType.LuckyBag] = SceneType.LuckyBagAnim,
        [AnimType.LuckyBagQuenlow] = SceneType.LuckyBagAnim,
        [AnimType.LuckyBagChoice] = SceneType.LuckyBagAnim,
        [AnimType.EventTicketLottery] = SceneType.EventTicketLotteryAnim,
        [AnimType.ReproductGachaEvent] = SceneType.ReproductGachaEventAnim,
        [AnimType.CampEvent] = SceneType.CampEventAnim,
    };

    public AnimType CurrentType { get; private set; }

    /// <summary>A scene of this player's is loaded.</summary>
    public bool Disposable { get; private set; }

    public static SceneType AnimTypeToScene(AnimType type) => Scenes.GetValueOrDefault(type);

    /// <summary>Takes the place of the scene that is loaded, if there is one.</summary>
    public async Task Play(AnimType type, LotteryResult result, bool skipAllAnim, string bgImageUrl, Action onFinish)
    {
        soundHandler.PauseBgmLoop();
        if (Disposable) await sceneHandler.UnloadSceneAsync(AnimTypeToScene(CurrentType));

        CurrentType = type;
        sceneCamera.Enabled = false;
        var param = new ResultParameter(
            type, result.ItemResult, skipAllAnim, bgImageUrl, onFinish, result.AdditiveAnims ?? [], result.Ticket, result.Pictures);
        await sceneHandler.AddSceneAsync(AnimTypeToScene(type), ("param", param));
        subCamera.Enabled = false;
        Disposable = true;
    }

    /// <param name="run">What follows, with the shop's cameras on again.</param>
    /// <param name="needUnpauseBgm">Otherwise the paused music is forgotten.</param>
    public async Task Stop(Func<Task> run, bool unloadScene, bool needUnpauseBgm)
    {
        if (needUnpauseBgm) soundHandler.UnpauseBgmLoop();
        else soundHandler.ClearBgmPauseCache();
        if (Disposable && unloadScene) await sceneHandler.UnloadSceneAsync(AnimTypeToScene(CurrentType));

        Disposable = false;
        subCamera.Enabled = sceneCamera.Enabled = true;
        await run();
    }
}
