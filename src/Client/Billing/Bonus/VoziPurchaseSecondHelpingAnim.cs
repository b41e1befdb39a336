namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>The avatars rejoice, before a second helping or a limited offer.</summary>
[Screen(SubLayerType.VoziPurchaseSecondHelpingAnim, LayerType.Front)]
public sealed class VoziPurchaseSecondHelpingAnim : AvatarShowLayer
{
    public const float CameraSize = 7;

    const float X = 2f, Y = -6.4f, AvatarScale = 1.3f, BelowGift = 0.8f;

    const float MoveTime = 0.2f;
    const double GladTime = 3;

    [FromTemplate] Node animationObjectRoot = null!;

    protected override LayerTransitionType OutTransitionType => LayerTransitionType.TOP_OUT_FADE_OUT;

    /// <summary>Avatars that the renderer has already glide over from where they stand.</summary>
    public async Task PlayAsync(IEnumerable<Coordinate> coordinates, AvorinRawRenderer renderer)
    {
        if (renderer.GetAvorinCount() > 0)
            renderer.TweenPosition(CameraSize, new(-X, Y), new(X, Y), BelowGift, MoveTime, shadows: shadows);
        else
        {
            await renderer.CreateAsync(coordinates, FacingEachOther(X, Y, AvatarScale));
            renderer.FitIn(BelowGift, shadows);
        }
        ShowAvatars(renderer);
        await WaitTransition();

        animationObjectRoot.Active = true;
        renderer.PlayAnimation("COMM28_276_Extra_PurchaseA", "COMM28_277_Extra_PurchaseB");
        await Wait.Seconds(GladTime, Gone);
        animationObjectRoot.Active = false;
    }

    /// <summary>It keeps the back key from the screens below, which its flow still needs.</summary>
    protected override void OnBack(BackReason reason) { }
}
