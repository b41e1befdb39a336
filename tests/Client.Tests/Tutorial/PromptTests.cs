/*
 * Checks two prompts that insist on an answer: the app tracking guide and the confirmation of new
 * looks. Each is opened on a simulated phone, and its buttons are tapped by node name.
 */
namespace Client.Tests.Tutorial;

using Client.Tests.Framework;
using Client.Tests.Shell;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.CharacterCreate;
using Varnel.Ostrel.Proto.AppTracking;
using Varnel.Ostrel.Tutorial;

public sealed class PromptTests
{
    [Theory]
    [InlineData(AppTrackingStatusEnum.NotDetermined, "checkButton", true)]
    [InlineData(AppTrackingStatusEnum.Denied, "settingButton", true)]
    [InlineData(AppTrackingStatusEnum.Restricted, "closeButton", false)]
    public void Only_a_button_answers_the_tracking_guide(AppTrackingStatusEnum status, string button, bool goesOn)
    {
        using var screens = new Screens();
        var phone = screens.Phone;
        var answer = phone.Result(screens.Layers.OpenAsync<AppTrackingGuideLayer>()).AskAsync(status);
        phone.Run(1);
        // Back is tried once the guide is up, and the answer must still be pending. Only the tap
        // below settles it, with false for the restricted status and true for the other two.
        screens.Layers.OnBack();
        phone.Run(1);
        Assert.False(answer.IsCompleted);

        phone.Tap(button);

        Assert.Equal(goesOn, phone.Result(answer));
    }

    [Fact]
    public void New_looks_that_couldnt_be_saved_can_only_be_saved_again()
    {
        using var screens = new Screens();
        List<bool> answers = [];
        var popup = screens.Phone.Result(screens.Layers.OpenAsync<TutorialConfirmPopup>(LayerType.Middle));
        popup.SelectObservable.Subscribe(answers.Add);
        screens.Phone.Run(1);

        screens.Phone.Tap("yesButton");
        screens.Phone.Run(1);
        screens.Phone.Tap("noButton");
        screens.Phone.Run(1);
        screens.Phone.Tap("yesButton");

        // Three taps give two answers: the one on "noButton" adds nothing, and the popup still
        // takes another yes after the first.
        Assert.Equal([true, true], answers);
    }
}
