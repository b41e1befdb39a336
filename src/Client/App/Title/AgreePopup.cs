/*
 * Shows the two texts on request and reports consent through the callbacks that Setup stores.
 * OnOpen wires the buttons, whose handlers read the fields at the click, so Setup may follow the
 * opening, as it does in TitleScene; until then a click on agree merely closes. Disagreeing closes
 * without calling back, and the back key does nothing.
 */
namespace Varnel.Ostrel;

/// <summary>Terms and privacy, to be agreed to before an account is made.</summary>
[Screen(SubLayerType.AgreePopup, LayerType.Middle, LayerStyle.Popup)]
public sealed class AgreePopup : AbstractSubLayer
{
    [FromTemplate] Q7Button termsButton = null!;
    [FromTemplate] Q7Button privacyButton = null!;
    [FromTemplate] Q7Button disagreeButton = null!;
    [FromTemplate] Q7Button agreeButton = null!;

    Action onAgree = static () => { };
    Action<ExternalUrlPage> openWebViewPopup = static _ => { };

    public void Setup(Action onAgree, Action<ExternalUrlPage> openWebViewPopup)
    {
        this.onAgree = onAgree;
        this.openWebViewPopup = openWebViewPopup;
    }

    protected override Task OnOpen()
    {
        termsButton.Clicked.Subscribe(_ => openWebViewPopup(ExternalUrlPage.Terms)).AddTo(this);
        privacyButton.Clicked.Subscribe(_ => openWebViewPopup(ExternalUrlPage.Privacy)).AddTo(this);
        disagreeButton.Clicked.Subscribe(_ => Close()).AddTo(this);
        agreeButton.Clicked.Subscribe(_ =>
        {
            Close();
            onAgree();
        }).AddTo(this);
        return base.OnOpen();
    }

    /// <summary>It needs an answer.</summary>
    protected override void OnBack(BackReason reason) { }
}
