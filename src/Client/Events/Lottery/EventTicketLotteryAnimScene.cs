namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;

/// <summary>
/// A turn of the lottery's drum, or the cooking at the camp. A track whose name begins with "Rank" plays only for the ranks that it names,
/// as "Rank_2_3" does for two.
/// </summary>
public sealed class EventTicketLotteryAnimScene : AbstractDrawScene
{
    /// <summary>Brings the hands of a tall and of a short avatar to the crank.</summary>
    const float ReachPerScale = -0.25f;
    const float PixelsPerUnit = 100;

    [FromTemplate] Camera currentCamera = null!;
    [FromTemplate] Timeline director = null!;
    [FromTemplate] string bgmName = "";
    [FromTemplate] Node[] bodies = [];
    [FromTemplate] WorldSprite? backImage = null;

    protected override Timeline Director => director;
    protected override bool IsLuckyBag => true;

    protected override Task PrepareAsync()
    {
        foreach (var track in director.Roots.Where(track => track.Name.StartsWith("Rank", StringComparison.Ordinal)))
            track.Muted = !track.Name.Split('_').Contains($"{Parameter.Items.RewardRank}");
        return Task.WhenAll(SetTimelineAudioAsync("bgm", bgmName), DressAsync(), ShowBackdropAsync());
    }

    protected override void Open()
    {
        director.Play();
        OfferSkipAsync().Forget(Gone);
    }

    protected override void OnReceiveSignal(string message)
    {
        if (message != "stop") return;

        director.Speed = 0;
        if (Parameter.AnimType == AnimType.CampEvent) Result.PlayCampEvent(Parameter.Finish);
        else Result.PlayEventTicketLottery(Parameter.Finish);
    }

    async Task DressAsync()
    {
        var avorins = await CreatePuppetsAsync(
            bodies, ItemType.AccessoryBack, ItemType.AccessoryBody, ItemType.AccessoryRight, ItemType.AccessoryLeft);
        foreach (var (index, (avorin, outfit)) in avorins.Zip(UserModel.Fashion.Coordinates).Index())
        {
            var scale = outfit.BodyAdjust?.Scale ?? 0;
            if (Parameter.AnimType == AnimType.EventTicketLottery && (index == 0 ? scale > 0 : scale < 0))
                avorin.SetCustomBodyPosition(new(0, scale * ReachPerScale, 0));
        }
    }

    /// <summary>The picture fills the camera's height.</summary>
    async Task ShowBackdropAsync()
    {
        if (backImage is null || Parameter.BgImageUrl == "") return;

        var picture = await AssetLoader.RawImage.LoadAsync(Parameter.BgImageUrl).FirstOrDefaultAsync(cancellationToken: Gone);
        if (picture is null) return;

        var density = picture.Height / (2 * currentCamera.Size * PixelsPerUnit);
        backImage.Sprite = new Sprite(picture, new Rect(0, 0, picture.Width, picture.Height), pivot: new(0.5f)) { Density = density };
    }
}
