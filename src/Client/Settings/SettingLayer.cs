namespace Varnel.Ostrel.Settings;

using static SettingHandler;

/// <summary>The settings menu. The avatars keep silent while it is open.</summary>
[Screen(SubLayerType.SettingLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class SettingLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Q7Button loginButton = null!;
    [FromTemplate] Q7Button assetButton = null!;
    [FromTemplate] Q7Button cacheclearButton = null!;
    [FromTemplate] Q7Button termsButton = null!;
    [FromTemplate] Q7Button privacyButton = null!;
    [FromTemplate] Q7Button licenseButton = null!;

    Action<SettingType> onSelect = static _ => { };

    public void Setup(Action<SettingType> onSelect) => this.onSelect = onSelect;

    protected override Task OnOpen()
    {
        SetMute(true, Volume.Type.CharacterSe, Volume.Type.Voice);
        closeButton.Clicked.Subscribe(_ => Close()).AddTo(this);
        foreach (var (button, type) in new[]
        {
            (loginButton, SettingType.Login), (assetButton, SettingType.AssetDownload), (cacheclearButton, SettingType.CacheClear),
            (termsButton, SettingType.Terms), (privacyButton, SettingType.Privacy), (licenseButton, SettingType.License),
        })
            button.Clicked.Subscribe(_ => onSelect(type)).AddTo(this);
        return base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        SetMute(false, Volume.Type.CharacterSe, Volume.Type.Voice);
        return base.OnClose(force);
    }
}
