/*
 * Picks its texts from the sharing status and offers one button. The button and the back action
 * both end in Leave, so onClose runs whichever the player uses. OnOpen connects the button, and
 * Setup supplies the callbacks that it reads at the tap.
 */
namespace Varnel.Ostrel.Home;

/// <summary>Tells what the avatars are up to in fruit sharing, with one button for the next step.</summary>
[Screen(SubLayerType.SharingPopupLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class SharingPopupLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Label buttonText = null!;
    [FromTemplate] Label message = null!;
    [FromTemplate] Label caution = null!;

    Action? onSelect;
    Action? onClose;

    /// <param name="onSelect">Without it the button is disabled.</param>
    /// <param name="onClose">Runs after <paramref name="onSelect"/> too.</param>
    public void Setup(bool canTake, bool canPass, long returnTime, Action? onSelect, Action? onClose)
    {
        this.onSelect = onSelect;
        this.onClose = onClose;
        (string Message, string Caution, string Button) texts = (canTake, canPass, returnTime) switch
        {
            (true, _, _) => ("ペロリンがなにかもらって来たみたい\n見せたくてそわそわしているようです", "", "見てみる"),
            (_, true, _) => ("まだおすそわけにでかけていません\n\nペロリンがおすそわけに\nでかけたいみたいです", "", "おすそわけをする"),
            (_, _, < 1) => ("おすそわけできる\n木の実がありません", "フレンドを見つけて木の実を収穫しましょう", "フレンドを見つける"),
            _ => ("まだおすそわけの気分じゃないみたい", "", "おすそわけをする"),
        };
        // The first matching case has won: a fruit to take goes before one to pass, whatever the
        // time. With neither, a returnTime of 0 gives the advice to find friends, and 1 or more
        // the short refusal without a caution.
        message.Text = texts.Message;
        caution.Text = texts.Caution;
        caution.Node.Active = texts.Caution != "";
        buttonText.Text = texts.Button;
        button.Interactable = onSelect != null;
    }

    protected override Task OnOpen()
    {
        button.Clicked.Subscribe(_ =>
        {
            onSelect?.Invoke();
            Leave();
        }).AddTo(this);
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason)
    {
        if (IsStill) Leave();
    }

    void Leave()
    {
        // The callback runs while this popup is still open, unlike in SharingTakeLayer, which
        // closes first.
        onClose?.Invoke();
        Close();
    }
}
