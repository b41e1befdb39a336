namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;

/// <summary>
/// Opens a memory, in one of four colours. It shows no result: it stops on its last picture, over which the event presents its own.
/// </summary>
public sealed class ReproductGachaEventAnimScene : AbstractDrawScene
{
    const string ColorPrefix = "Color";

    static readonly string[] EffectColors = ["Red", "Yellow", "Green", "Violet"];

    [FromTemplate] string bgmName = "";
    [FromTemplate] Timeline director = null!;
    [FromTemplate] Node[] bodies = [];

    protected override Timeline Director => director;

    protected override Task PrepareAsync()
    {
        LayerHandler.ForceRemoveLayer(LayerType.Back, SubLayerType.LootboxTheme);
        var chosen = ColorPrefix + EffectColors[Dice.Next(0, EffectColors.Length)];
        foreach (var track in director.Roots.Where(track => track.Name.StartsWith(ColorPrefix, StringComparison.Ordinal)))
            track.Muted = !track.Name.StartsWith(chosen, StringComparison.Ordinal);
        return Task.WhenAll(
            SetTimelineAudioAsync("bgm", bgmName),
            CreatePuppetsAsync(bodies, ItemType.AccessoryBack, ItemType.AccessoryBody, ItemType.AccessoryRight, ItemType.AccessoryLeft));
    }

    protected override void Open()
    {
        director.Play();
        OfferSkipAsync().Forget(Gone);
    }

    protected override void OnReceiveSignal(string message)
    {
        if (message != "stop") return;

        LayerHandler.ForceRemoveLayer(LayerType.Back, SubLayerType.LootboxAnim);
        director.Speed = 0;
        Parameter.Finish();
    }
}
