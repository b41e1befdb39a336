namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;

// The memory event lies over the lists. While TemporaryKey.ReproductGachaEvent is set, the gacha on show was reached from it.
partial class ShopScene
{
    ReproductGachaEventHandler reproductGachaEventHandler = null!;

    /// <param name="isGotoGacha">Past the event's front, to the gacha that the scene's destination names, or to the open memory's.</param>
    async Task OpenReproductGachaEvent(bool isGotoGacha)
    {
        var memories = reproductGachaEventHandler;
        if (!await memories.Setup(ExecuteReproductGachaEventAnim, OnGotoReproductGacha, CloseReproductGachaEvent)) return;

        await (isGotoGacha ? GotoReproductGacha(memories.GetGotoGachaParam(destination.ThemeId)) : ShowReproductGachaEventAsync());
    }

    Task ShowReproductGachaEventAsync()
    {
        SoundHandler.PlayBgm(Service.EventSkin.GetEventBgmPath(SceneType.Shop, EventBgmType.ReproductGachaEvent));
        return reproductGachaEventHandler.Open();
    }

    void CloseReproductGachaEvent()
    {
        if (isFading) return;

        AssetLoader.Sound.Compress();
        StartFaded(() =>
        {
            CloseDetail();
            PlayShopMusic();
            return model.LoadThemeAsync();
        });
    }

    void ExecuteReproductGachaEventAnim(LotteryResult result, Action onFinish)
    {
        FollowRatioChange(needUnpauseBgm: true);
        TransitionAnim(AnimType.ReproductGachaEvent, result, skipAllAnim: false, bgImageUrl: "", onFinish).Forget(Left);
    }

    void OnGotoReproductGacha(GotoGachaParam param)
    {
        if (param.FromAnim) CloseAnim(() => GotoReproductGacha(param), unloadScene: true, needUnpauseBgm: true).Forget(Left);
        else if (!param.UseFade) GotoReproductGacha(param).Forget(Left);
        else if (!isFading) StartFaded(() => GotoReproductGacha(param));
    }

    /// <summary>If the gacha can't be loaded, the event shows again.</summary>
    async Task GotoReproductGacha(GotoGachaParam param)
    {
        CloseDetail();
        TemporaryData.Add(TemporaryKey.ReproductGachaEvent, true);
        await OpenGachaDetail(param.ThemeId, param.TimeLimit == 0 ? LootBoxStatusType.Closed : LootBoxStatusType.Normal, undoStoreId: "");
        if (shopSelector is null)
        {
            TemporaryData.Remove(TemporaryKey.ReproductGachaEvent);
            await OpenReproductGachaEvent(isGotoGacha: false);
            return;
        }

        await reproductGachaEventHandler.SetupTimer(param.TimeLimit, OnMemoryEnded);
        await SetShowExclusiveTicketHeader(model.CurrentMainCategory, show: false);
    }

    void OnMemoryEnded()
    {
        // A draw that was paid in the last moment plays to its end; the countdown then tells again.
        if (!isDrawing && !IsAnimating) OnSelectAction("/close", "");
    }
}
