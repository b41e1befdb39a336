namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;

// The memory event lies over the lists. While TemporaryKey.ReproductGachaEvent is set, the gacha on show was reached from it.
partial class ShopVisit
{
    /// <param name="isGotoGacha">Past the event's front, to the gacha that the scene's destination names, or to the open memory's.</param>
    async Task OpenReproductGachaEvent(bool isGotoGacha)
    {
        var memories = reproductGachaEventHandler;
        if (!await memories.Setup(ExecuteReproductGachaEventAnim, OnGotoReproductGacha, CloseReproductGachaEvent)) return;

        await (isGotoGacha ? GotoReproductGacha(memories.GetGotoGachaParam(destination.ThemeId)) : ShowReproductGachaEventAsync());
    }

    Task ShowReproductGachaEventAsync()
    {
        App.Sound.PlayBgm(Service.EventSkin.GetEventBgmPath(SceneType.Shop, EventBgmType.ReproductGachaEvent));
        return reproductGachaEventHandler.Open();
    }

    void CloseReproductGachaEvent()
    {
        App.Asset.Sound.Compress();
        StartFaded(() =>
        {
            CloseDetail();
            App.Sound.PlayBgm(Service.EventSkin.GetCurrentBgmPath(SceneType.Shop));
            return Model.LoadThemeAsync();
        });
    }

    void ExecuteReproductGachaEventAnim(LotteryResult result, Action onFinish)
    {
        FollowRatioChange(needUnpauseBgm: true);
        TransitionAnim(AnimType.ReproductGachaEvent, result, skipAllAnim: false, bgImageUrl: "", onFinish).Forget(Gone);
    }

    void OnGotoReproductGacha(GotoGachaParam param)
    {
        if (param.FromAnim) CloseAnim(() => GotoReproductGacha(param), unloadScene: true, needUnpauseBgm: true).Forget(Gone);
        else if (!param.UseFade) GotoReproductGacha(param).Forget(Gone);
        else StartFaded(() => GotoReproductGacha(param));
    }

    /// <summary>If the gacha can't be loaded, the event shows again.</summary>
    async Task GotoReproductGacha(GotoGachaParam param)
    {
        CloseDetail();
        TemporaryData.Add(TemporaryKey.ReproductGachaEvent, true);
        await OpenGachaDetail(param.ThemeId, param.TimeLimit == 0 ? LootBoxStatusType.Closed : LootBoxStatusType.Normal, undoStoreId: "");
        if (page is null)
        {
            TemporaryData.Remove(TemporaryKey.ReproductGachaEvent);
            await OpenReproductGachaEvent(isGotoGacha: false);
            return;
        }

        await reproductGachaEventHandler.SetupTimer(param.TimeLimit, OnMemoryEnded);
        Headers.Show(Headers.View with { ExclusiveTicketId = "" });
    }

    void OnMemoryEnded()
    {
        // A draw that was paid in the last moment plays to its end; the countdown then tells again.
        if (!isDrawing && !IsAnimating) OnSelectAction("/close", "");
    }
}
