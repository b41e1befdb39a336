/*
 * Lets the player edit three names and hands them to the callback from Setup once all pass the
 * length check. When an input ends, its own check refreshes the error label under it, then the
 * submit button is recomputed from all three. A click repeats the checks before the callback runs.
 */
namespace Varnel.Ostrel;

/// <summary>Changes the player's name and those of both Pelorins together. It stays open; whoever takes the names closes it.</summary>
[Screen(LayerStyle.Sheet)]
public sealed class EditNameLayer : AbstractSubLayer
{
    [FromTemplate] string kErrorEmptyFormat = "名前が入力されていません";
    [FromTemplate] string kErrorLongFormat = "最大{0}文字までです";
    [FromTemplate] int maxNameLength = 12;
    [FromTemplate] Q7Button submitButton = null!;
    [FromTemplate] TextInput inputNickname = null!;
    [FromTemplate] TextInput inputPelorin1 = null!;
    [FromTemplate] TextInput inputPelorin2 = null!;
    [FromTemplate] Label errorNickname = null!;
    [FromTemplate] Label errorPelorin = null!;

    Action<string, string, string>? onUpdate;

    public void Setup(string userName, string avorinName1, string avorinName2, Action<string, string, string> onUpdate)
    {
        inputNickname.Text = userName;
        inputPelorin1.Text = avorinName1;
        inputPelorin2.Text = avorinName2;
        this.onUpdate = onUpdate;
        UpdateSubmitButton();
    }

    protected override Task OnOpen()
    {
        submitButton.Clicked.Subscribe(_ => UpdateProfile()).AddTo(this);
        Bind(inputNickname, CheckNickname);
        Bind(inputPelorin1, () => CheckNames(errorPelorin, inputPelorin1, inputPelorin2));
        // The input just edited comes first, because the two share one label and the first mistake
        // wins. With the first name empty and the second too long, ending the second shows the
        // length error.
        Bind(inputPelorin2, () => CheckNames(errorPelorin, inputPelorin2, inputPelorin1));
        // No error shows before an input has ended, even if Setup has already disabled the button
        // over an empty name.
        errorNickname.Text = errorPelorin.Text = "";
        return base.OnOpen();
    }

    void Bind(TextInput input, Func<bool> check)
    {
        // A little more fits in, so that the player sees what is too much.
        input.Limit = maxNameLength + 2;
        input.RefuseEmoji();
        input.Ended.Subscribe(_ =>
        {
            check();
            UpdateSubmitButton();
        }).AddTo(this);
    }

    void UpdateSubmitButton() =>
        submitButton.Interactable = new[] { inputNickname, inputPelorin1, inputPelorin2 }.All(input => ErrorOf(input.Text) == "");

    void UpdateProfile()
    {
        // Runs ahead of the condition, so that both labels are refreshed even when the Pelorin
        // names fail.
        var named = CheckNickname();
        if (CheckNames(errorPelorin, inputPelorin1, inputPelorin2) && named)
            onUpdate?.Invoke(inputNickname.Text, inputPelorin1.Text, inputPelorin2.Text);
    }

    bool CheckNickname() => CheckNames(errorNickname, inputNickname);

    /// <summary>Shows the first mistake, if there is one.</summary>
    bool CheckNames(Label error, params TextInput[] inputs)
    {
        error.Text = inputs.Select(input => ErrorOf(input.Text)).FirstOrDefault(text => text != "", "");
        return error.Text == "";
    }

    /// <summary>
    /// Length counts UTF-16 units. With a maximum of 12, a name of 12 passes and one of 13 gets the
    /// message with 12 filled in.
    /// </summary>
    string ErrorOf(string name) =>
        name.Length == 0 ? kErrorEmptyFormat : name.Length > maxNameLength ? string.Format(kErrorLongFormat, maxNameLength) : "";
}
