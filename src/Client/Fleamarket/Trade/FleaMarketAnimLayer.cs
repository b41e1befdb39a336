namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>The movie of a purchase, with both pairs, or of the own pair's sales. The player can't cut it short.</summary>
[Screen(SubLayerType.FleaMarketAnimLayer, LayerType.Front)]
public sealed class FleaMarketAnimLayer : PelorinMovieLayer
{
    const double SoundDelay = 1;
    const float SoldZoom = 2;

    static readonly int[] AvorinOrderInLayer = [263, 262, 262, 263];

    [FromTemplate] Node shopThankYouAnim = null!, soldAnim = null!;
    [FromTemplate] TimelineAsset purchaseTimelineAsset = null!, claimRevenueTimelineAsset = null!;

    public override bool UseCurtain => true;

    /// <summary>Ends after the marker "end", or with the timeline.</summary>
    /// <param name="shopper">The store's own bag; without it the movie keeps its plain one.</param>
    public async Task PlayAsync(IReadOnlyList<Coordinate> coordinates, Texture? shopper, bool isPurchase)
    {
        var cast = isPurchase ? .. : 1..3;
        director!.Asset = isPurchase ? purchaseTimelineAsset : claimRevenueTimelineAsset;
        if (!isPurchase) avorinOrthographicSize -= SoldZoom;
        shadows = (isPurchase ? shopThankYouAnim : soldAnim).Find("shadows");
        await SetupMyAvorin(coordinates, pelorinSettings[cast], AvorinOrderInLayer[cast]);
        Gone.ThrowIfCancellationRequested();

        if (shopper is not null) DressBags(shopper, isPurchase ? "bag2" : "bag1");
        shopThankYouAnim.Active = isPurchase;
        soldAnim.Active = !isPurchase;
        await Task.WhenAll(PlayToEndAsync(), PlaySoundAsync(isPurchase ? SeType.FleaMarketPurchase : SeType.FleaMarketSold));
    }

    protected override void OnBack(BackReason reason) { }

    async Task PlaySoundAsync(SeType sound)
    {
        await Wait.Seconds(SoundDelay, Gone);
        PlaySe(sound.ToName());
    }

    /// <summary>The clips hand out the bags, and each is given the picture as it arrives.</summary>
    void DressBags(Texture picture, string part)
    {
        var sprite = new Sprite(picture, new(0, 0, picture.Width, picture.Height), pivot: new(0.5f));
        foreach (var avorin in Avorins)
        {
            avorin.Animation.OnActionObjectLoaded += (_, held) =>
            {
                foreach (var bag in held.Search(part)?.Below<WorldSprite>(sleeping: true) ?? []) bag.Sprite = sprite;
            };
        }
    }
}
