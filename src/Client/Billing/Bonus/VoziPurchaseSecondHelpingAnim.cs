namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>The avatars rejoice, before a second helping or a limited offer.</summary>
[Screen(SubLayerType.VoziPurchaseSecondHelpingAnim, LayerType.Front, LayerStyle.Popup)]
public sealed class VoziPurchaseSecondHelpingAnim : AvatarShowLayer
{
    public const float CameraSize = 7;

    const float X = 2.55f, Y = -6.4f, AvatarScale = 1.5f, BelowGift = 1.6f, MoveTime = 0.2f;
    const double GladTime = 3;

    [FromTemplate] Node animationObjectRoot = null!;

    public override bool IgnoreBack => true;

    protected override LayerTransitionType InTransitionType => LayerTransitionType.NONE;

    /// <summary>Not where it takes over from the gauge.</summary>
    public void DoTransition() => Transition(LayerTransitionType.SCALE_IN);

    /// <summary>Avatars that the renderer has already glide over from where they stand.</summary>
    public async Task PlayAsync(IEnumerable<Coordinate> coordinates, AvorinRawRenderer renderer)
    {
        if (renderer.GetAvorinCount() > 0) renderer.TweenPosition(CameraSize, new(-X, Y), new(X, Y), MoveTime);
        else
        {
            await renderer.CreateAsync(coordinates, FacingEachOther(X, Y, AvatarScale));
            renderer.FitIn(CameraSize, BelowGift);
        }
        ShowAvatars(renderer);
        await WaitTransition();

        animationObjectRoot.Active = true;
        renderer.PlayAnimation("COMM28_276_Extra_PurchaseA", "COMM28_277_Extra_PurchaseB");
        await Wait.Seconds(GladTime, Gone);
    }

    /// <summary>A tap beside it doesn't close it.</summary>
    protected override void OnBack(BackReason reason) { }
}
