namespace Varnel.Ostrel.Settings;

/// <summary>The switch that links the account to the social network.</summary>
[Screen(SubLayerType.TwitterSettingLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class TwitterSettingLayer : AbstractSubLayer
{
    [FromTemplate] Q7Toggle twitterToggle = null!;

    public Observable<bool> Switched => twitterToggle.Changed;

    public void SetToggle(bool isOn) => twitterToggle.SetIsOnWithoutNotify(isOn);
}
