namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;

/// <summary>
/// The memory event, whose front lies over the lists. While <see cref="TemporaryKey.ReproductGachaEvent"/> is set, the gacha on show was
/// reached from it.
/// </summary>
public sealed class MemoryFlow : ThemeFlow
{
    readonly ReproductGachaEventHandler memories;

    public MemoryFlow(ShopVisit shop) : base(shop)
    {
        TemporaryData.Remove(TemporaryKey.ReproductGachaEvent);
        memories = new ReproductGachaEventHandler(
            Handlers, shop.Stage.Avorin, shop.Stage.Pot, shop.Start, PlayOpeningAsync, OnGotoReproductGacha, Leave).AddTo(this);
    }

    public override Task OpenAsync(ThemeItem theme, LootBoxStatusType status) => OpenAsync();

    public async Task OpenAsync()
    {
        if (!await memories.Setup()) return;

        Shop.App.Sound.PlayBgm(Service.EventSkin.GetEventBgmPath(SceneType.Shop, EventBgmType.ReproductGachaEvent));
        await memories.Open();
    }

    /// <summary>Past the event's front, to the gacha that a link has named, or to the open memory's.</summary>
    public async Task OpenGachaAsync()
    {
        if (await memories.Setup()) await OnGotoReproductGacha(memories.GetGotoGachaParam(Shop.Destination.ThemeId));
    }

    /// <summary>Shows the event over the lists again, if the last gacha was reached from it.</summary>
    public Task ReturnAsync() => TemporaryData.Pop(TemporaryKey.ReproductGachaEvent, false) ? OpenAsync() : Task.CompletedTask;

    /// <summary>Counts down again after a draw, if the gacha was reached from the event.</summary>
    public Task ShowTimerAsync() => memories.SetupTimer(OnEnded);

    public void ChangeCategory(bool isPair) => memories.ChangeCategory(isPair);

    public void Close()
    {
        if (!memories.IsOpen) return;

        memories.Clear();
        memories.Close();
    }

    Task PlayOpeningAsync(LotteryResult result) => Shop.Results.ShowAsync(AnimType.ReproductGachaEvent, result);

    Task OnGotoReproductGacha(GotoGachaParam param) => param switch
    {
        { FromAnim: true } => Shop.Results.LeaveAsync(() => GotoReproductGacha(param), resumesMusic: true),
        { UseFade: true } => Shop.FadeAsync(() => GotoReproductGacha(param)),
        _ => GotoReproductGacha(param),
    };

    async Task GotoReproductGacha(GotoGachaParam param)
    {
        Shop.CloseTheme();
        TemporaryData.Add(TemporaryKey.ReproductGachaEvent, true);
        await Shop.Gachas.OpenAsync(param.ThemeId, param.TimeLimit == 0 ? LootBoxStatusType.Closed : LootBoxStatusType.Normal);
        if (!Shop.ShowsTheme) return;

        Shop.Headers.Show(Shop.Headers.View with { ExclusiveTicketId = "", Event = EventHeaders.None });
        await memories.SetupTimer(param.TimeLimit, OnEnded);
    }

    /// <summary>
    /// Whatever still lies over the gacha closes too, or it would come to light again when the player leaves the event. The player may
    /// also have hidden all but the room.
    /// </summary>
    void OnEnded() => Shop.StartFaded(() =>
    {
        Shop.CloseTheme();
        Shop.Headers.SetShown(true);
        foreach (var left in Shop.CoveringScreens) left.Close(force: true);
        return Shop.ShowListsAsync();
    });

    void Leave() => Shop.StartFaded(() =>
    {
        Close();
        Shop.App.Asset.Sound.Compress();
        Shop.App.Sound.PlayBgm(Service.EventSkin.GetCurrentBgmPath(SceneType.Shop));
        return Shop.Lists.ReloadAsync();
    });
}
