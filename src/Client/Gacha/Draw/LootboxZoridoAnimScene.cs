namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;

/// <summary>The draw for Zorido. It has a timeline for each rarity, with the span "skip" and the markers "show_get" and "stop".</summary>
public sealed class LootboxZoridoAnimScene : AbstractDrawScene
{
    [FromTemplate] string bgmName = "";
    [FromTemplate] Timeline directorN = null!, directorR = null!, directorSR = null!;
    [FromTemplate] Node[] places = [];

    protected override Timeline Director => field ??= BestOf(Parameter.Items.MainItems.SelectMany(set => set)) switch
    {
        ItemRarity.SuperRare => directorSR,
        ItemRarity.Rare => directorR,
        _ => directorN,
    };

    protected override Task PrepareAsync() => Task.WhenAll(SetTimelineAudioAsync("bgm", bgmName), DressAsync());

    protected override void Open()
    {
        Director.Node.Active = true;
        Director.Play();
        if (TimeOf("skip") > 0) OfferSkipAsync().Forget(Gone);
    }

    /// <summary>Also back, when it comes late.</summary>
    protected override void OnSkip()
    {
        if (TimeOf("skip") is { } time) Director.Time = time;
    }

    protected override void OnReceiveSignal(string message)
    {
        if (message == "show_get") ShowResult();
        else if (message == "stop") Director.Speed = 0;
    }

    async Task DressAsync()
    {
        foreach (var avorin in await CreatePelorinsAsync(places)) avorin.SetAvorinActive(false);
    }
}
