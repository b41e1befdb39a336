/*
 * Asks for id and password and hands both to the callback given to Setup once the popup closes
 * after a decision. Setup fills the fields and picks the plain or the error text, so TitleScene
 * can open a new popup with the rejected entries still in it. EndEdit keeps the decision button in
 * step with the lengths of both fields.
 */
namespace Varnel.Ostrel;

using Varnel.Ostrel.Settings;

/// <summary>Login id and password of an account that comes from another device.</summary>
[Screen(SubLayerType.LoginPopup, LayerType.Front, LayerStyle.Popup)]
public sealed class LoginPopupLayer : AbstractSubLayer
{
    const string NormalMessage = "アカウント登録したID・パスワードで\nログインしてください。";
    const string ErrorMessage = "ID、もしくはパスワードが正しくありません。\n再度入力してください。";

    [FromTemplate] int lowerLimit = 6;
    [FromTemplate] Q7Button decisionButton = null!;
    [FromTemplate] Label message = null!;
    [FromTemplate] Q7InputField idInput = null!;
    [FromTemplate] Q7InputField passwordInput = null!;
    [FromTemplate] Image idUnderLine = null!;
    [FromTemplate] Image passwordUnderLine = null!;
    [FromTemplate] Color NormalColor = new Rgba(153, 153, 153);
    [FromTemplate] Color ErrorColor = new Rgba(246, 27, 43);

    Action<string, string>? onDecision;

    public void Setup(bool error, string id, string pass, Action<string, string> onDecision)
    {
        this.onDecision = onDecision;
        message.Text = error ? ErrorMessage : NormalMessage;
        message.Color = error ? ErrorColor : NormalColor;
        idInput.Text = id;
        passwordInput.Text = pass;
        // The button must fit the texts just filled in, without waiting for the player to edit
        // them.
        EndEdit();
    }

    /// <summary>
    /// With a limit of 6, an id of 6 characters and a password of 5 leave the button off.
    /// </summary>
    public void EndEdit() => decisionButton.Interactable = idInput.Text.Length >= lowerLimit && passwordInput.Text.Length >= lowerLimit;

    protected override void OnCreate()
    {
        base.OnCreate();
        decisionButton.Clicked.Subscribe(_ => Decide()).AddTo(this);
        Bind(idInput, idUnderLine);
        Bind(passwordInput, passwordUnderLine);
    }

    void Bind(Q7InputField input, Image line)
    {
        input.UseForLogin(line);
        input.Ended.Subscribe(_ => EndEdit()).AddTo(this);
    }

    void Decide()
    {
        // Both texts are read at the click, so the callback gets these values whatever happens to
        // the fields during closing.
        var (id, password) = (idInput.Text, passwordInput.Text);
        OnCloseAction(() => onDecision?.Invoke(id, password));
        Close();
    }
}
