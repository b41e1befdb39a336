namespace Client.Tests.Tutorial;

using Client.Tests.Framework;
using Client.Tests.Shell;
using Engine;
using Varnel.Ostrel;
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
        screens.Layers.OnBack();
        phone.Run(1);
        Assert.False(answer.IsCompleted);

        phone.Tap(button);

        Assert.Equal(goesOn, phone.Result(answer));
    }
}
