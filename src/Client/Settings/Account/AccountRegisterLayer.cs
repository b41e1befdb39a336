namespace Varnel.Ostrel.Settings;

/// <summary>Asks for a login id and, twice, for a password.</summary>
[Screen(SubLayerType.AccountRegister, LayerType.Front, LayerStyle.Sheet)]
public sealed class AccountRegisterLayer : AbstractSubLayer
{
    const int LowerLimit = 6;

    [FromTemplate] Q7Button decisionButton = null!;
    [FromTemplate] Node closeIcon = null!;
    [FromTemplate] Node backIcon = null!;
    [FromTemplate] Q7InputField idInput = null!;
    [FromTemplate] Q7InputField password1Input = null!;
    [FromTemplate] Q7InputField password2Input = null!;
    [FromTemplate] Node idErrorMessage = null!;
    [FromTemplate] Node password1ErrorMessage = null!;
    [FromTemplate] Node password2ErrorMessage = null!;

    Action<string, string>? onDecision;

    bool IsIdValid => idInput.Text.Length >= LowerLimit;
    bool IsPasswordValid => password1Input.Text.Length >= LowerLimit;
    bool IsRepeated => password1Input.Text == password2Input.Text;

    /// <param name="id">The registered one; empty for a first registration.</param>
    public void Setup(string id, Action<string, string> onDecision)
    {
        this.onDecision = onDecision;
        idInput.Text = id;
        closeIcon.Active = id == "";
        backIcon.Active = id != "";
    }

    protected override Task OnOpen()
    {
        decisionButton.Clicked.Subscribe(_ => onDecision?.Invoke(idInput.Text, password1Input.Text)).AddTo(this);
        decisionButton.Interactable = false;
        Bind(idInput, idErrorMessage, () => IsIdValid);
        Bind(password1Input, password1ErrorMessage, () => IsPasswordValid);
        Bind(password2Input, password2ErrorMessage, () => IsRepeated);
        password1Input.Ended.Subscribe(_ => password2ErrorMessage.Active = password2Input.Text != "" && !IsRepeated).AddTo(this);
        return base.OnOpen();
    }

    void Bind(Q7InputField input, Node errorMessage, Func<bool> isValid)
    {
        errorMessage.Active = false;
        input.UseForLogin(underLine: input.Node.Find("line")!.Get<Image>()!);
        input.Ended.Subscribe(_ =>
        {
            errorMessage.Active = !isValid();
            decisionButton.Interactable = IsIdValid && IsPasswordValid && IsRepeated;
        }).AddTo(this);
    }
}
