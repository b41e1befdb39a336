namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>A store's model thanks the player for a purchase; without a model, a cart shows.</summary>
[Screen(SubLayerType.ShopThankBuy, LayerType.Middle, LayerStyle.Popup)]
public sealed class ShopThankBuy : AbstractSubLayer
{
    const float CameraSize = 8;
    const double BeforeBow = 0.5, CartTime = 1, AfterBow = 0.3;

    static readonly AvatarLayout Place = new(active: true, new(0, -3.2f), scale: 1, AvorinDef.Direction.LEFT_DOWN);

    [FromTemplate] Picture rawImage = null!;
    [FromTemplate] Node cartImage = null!;

    protected override LayerTransitionType OutTransitionType => LayerTransitionType.NONE;

    public void Play(Coordinate? coordinate, Action? onComplete) => PlayAsync(coordinate, onComplete).Forget(Gone);

    protected override void OnBack(BackReason reason) { }

    async Task PlayAsync(Coordinate? coordinate, Action? onComplete)
    {
        PlayJingle(JingleType.ShopThank.ToName());
        cartImage.Active = coordinate is null;
        try
        {
            if (coordinate is null) await Wait.Seconds(CartTime, Gone);
            else await BowAsync(coordinate);
            await Wait.Seconds(AfterBow, Gone);
        }
        finally
        {
            // The goods are paid for, so the purchase goes on also without its model.
            if (this.Live() is not null)
            {
                // It would show through the next popup's curtain for a frame.
                Alpha = 0;
                onComplete?.Invoke();
                Close();
            }
        }
    }

    async Task BowAsync(Coordinate coordinate)
    {
        var renderer = new AvorinRawRenderer(CameraSize, new(Box.Rect.Width, Screen.Height), clipPlane: 10).AddTo(this);
        await renderer.CreateAsync(coordinate, Place).WaitAsync(Gone);
        rawImage.Source = renderer.Texture;
        rawImage.Node.Active = true;
        await Wait.Seconds(BeforeBow, Gone);
        await AnswerAsync<bool>(done => renderer.PlayAnimation(AnimationType.ShopThank, loop: false, () => done(true)));
        renderer.PlayAnimation(AnimationType.Idle, loop: true);
    }
}
