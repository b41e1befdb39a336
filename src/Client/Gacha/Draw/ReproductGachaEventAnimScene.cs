namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;

/// <summary>
/// Opens a memory, in one of four colours. It shows no result: it stops on its last picture, over which the event presents its own.
/// </summary>
public sealed class ReproductGachaEventAnimScene : AbstractDrawScene
{
    const string ColorPrefix = "Color";

    /// <summary>On the photo, in canvas units.</summary>
    const float MotifWidth = 64;

    static readonly string[] EffectColors = ["Red", "Yellow", "Green", "Violet"];

    [FromTemplate] string bgmName = "";
    [FromTemplate] Timeline director = null!;
    [FromTemplate] Node[] bodies = [];

    /// <summary>The memories' photos. The first stays in the book.</summary>
    [FromTemplate] WorldSprite[] motifs = [];

    protected override Timeline Director => director;

    protected override Task PrepareAsync()
    {
        LayerHandler.ForceRemoveLayer(LayerType.Back, SubLayerType.LootboxTheme);
        var chosen = ColorPrefix + EffectColors[Dice.Next(0, EffectColors.Length)];
        foreach (var track in director.Roots.Where(track => track.Name.StartsWith(ColorPrefix, StringComparison.Ordinal)))
            track.Muted = !track.Name.StartsWith(chosen, StringComparison.Ordinal);
        return Task.WhenAll(
            SetTimelineAudioAsync("bgm", bgmName),
            Task.WhenAll(motifs.Zip(Parameter.Pictures ?? [], ShowMotifAsync)),
            CreatePuppetsAsync(bodies, ItemType.AccessoryBack, ItemType.AccessoryBody, ItemType.AccessoryRight, ItemType.AccessoryLeft));
    }

    /// <summary>A photo shows its memory's stamp without the stamp's border. Without that, it keeps the landscape.</summary>
    async Task ShowMotifAsync(WorldSprite motif, string stampUrl)
    {
        if (await AssetLoader.RawImage.LoadAsync(stampUrl).FirstOrDefaultAsync(cancellationToken: Gone) is not { } stamp) return;

        var area = new Rect(stamp.Width * 0.18f, stamp.Height * 0.19f, stamp.Width * 0.64f, stamp.Height * 0.62f);
        motif.Sprite = new Sprite(stamp, area, pivot: new(0.5f)) { Density = area.Width / MotifWidth };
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
