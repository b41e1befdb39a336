/*
 * Holds the VIP room's buttons and passes their clicks on to VipScene, which decides what they do.
 * Setup writes the end card and locks the confirm button; the scene unlocks it through CanConfirm
 * while the number of picks is exactly right. Once the gift is granted the scene calls
 * HideConfirmButton, and SetComplete only after the movie and the item screens.
 */
namespace Varnel.Ostrel.Billing;

/// <summary>The VIP room's buttons, and the card that is left when the gift has been received.</summary>
[Screen(SubLayerType.VipFooter, LayerType.Middle)]
public sealed class VipFooter : AbstractSubLayer
{
    const double CardTime = 0.4;

    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Q7Button btnCloset = null!;
    [FromTemplate] Q7Button btnTryOn = null!;
    [FromTemplate] Node endCardGroup = null!;
    [FromTemplate] Label endCardTitle = null!;
    [FromTemplate] Label endCardMessage = null!;

    public override bool IgnoreBack => true;

    public Observable<Unit> ConfirmClicked => confirmButton.Clicked;
    public Observable<Unit> CloseClicked => closeButton.Clicked;
    public Observable<Unit> ClosetClicked => btnCloset.Clicked;
    public Observable<Unit> TryOnClicked => btnTryOn.Clicked;

    public bool CanConfirm { set => confirmButton.Interactable = value; }

    public void Setup(IUserAccountModel account)
    {
        // The message names two avatars, so the account must supply at least two names.
        var names = account.PelorinNames;
        endCardTitle.Text = $"{account.Nickname}様";
        endCardMessage.Text = $"今月の特別な贈り物はいかがでしょうか？\n{names[0]}さん、\n{names[1]}さんに\nぜひ着せてあげてください。";
        CanConfirm = false;
    }

    public void HideConfirmButton() => confirmButton.Node.Active = false;

    public void SetComplete()
    {
        btnTryOn.Node.Active = false;
        endCardGroup.Active = true;
        // The card grows from 60% to full size; OutBack overshoots a little before it settles.
        endCardGroup.Scale = new(0.6f);
        endCardGroup.TweenScale(Vector3.One, CardTime).Ease(Ease.OutBack);
    }
}
