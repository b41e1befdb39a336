namespace Varnel.Ostrel.Settings;

/// <summary>The switch that links the account to the social network.</summary>
[Screen(SubLayerType.TwitterSettingLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class TwitterSettingLayer : AbstractSubLayer
{
    [FromTemplate] Q7Toggle twitterToggle = null!;
    [FromTemplate] Q7Button closeButton = null!;

    public Observable<bool> Switched => twitterToggle.Changed;

    public void SetToggle(bool isOn) => twitterToggle.SetIsOnWithoutNotify(isOn);

    protected override void OnCreate() => closeButton.Clicked.Subscribe(_ => Close()).AddTo(this);
}
