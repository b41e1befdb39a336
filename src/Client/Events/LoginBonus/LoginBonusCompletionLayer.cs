namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;

/// <summary>Celebrates a completed monthly board with both avatars. A tap closes it.</summary>
[Screen(SubLayerType.LoginBonusCompletion, LayerType.Middle, LayerStyle.Popup)]
public sealed class LoginBonusCompletionLayer : AbstractSubLayer
{
    [FromTemplate] CheeringAvatars avatars = null!;

    protected override LayerTransitionType InTransitionType => LayerTransitionType.FADE_IN;

    public void Setup(IUserFashionCood fashion) => avatars.ShowAsync(fashion.Coordinates, SafeAreaSize.Bottom).Forget(Gone);
}
