/*
 * Shows either the first-login buttons or the start button, depending on whether an account is
 * stored, and exposes the clicks as observables for TitleScene to act on. Setup prepares a new
 * layer, and ShowAccount switches the buttons later when an account has come. SetSkin works apart
 * from both and can be called again to replace or remove an event's look.
 */
namespace Varnel.Ostrel;

/// <summary>The title with its buttons. The back key passes to the scene.</summary>
[Screen(SubLayerType.Title, LayerType.Back)]
public sealed class TitleLayer : AbstractSubLayer
{
    [FromTemplate] Node firstLoginRoot = null!;
    [FromTemplate] Box firstLoginTapMessage = null!;
    [FromTemplate] Q7Button signupButton = null!;
    [FromTemplate] Q7Button loginButton = null!;
    [FromTemplate] Node notFirstLoginRoot = null!;
    [FromTemplate] Box notFirstLoginTapMessage = null!;
    [FromTemplate] Q7Button startButton = null!;
    [FromTemplate] Q7Button settingButton = null!;
    [FromTemplate] Q7Button infoButton = null!;
    [FromTemplate] Label versionText = null!;
    [FromTemplate] Box copyrightParent = null!;
    [FromTemplate] Box skinParent = null!;
    [FromTemplate] Node skinDefault = null!;

    /// <summary>
    /// These belong to the skin now shown; eventSkin is null while the usual look is on.
    /// </summary>
    Node? eventSkin, defaultCopyright, overrideCopyright;

    public Observable<Unit> StartObservable => startButton.Clicked;
    public Observable<Unit> SignupObservable => signupButton.Clicked;
    public Observable<Unit> LoginObservable => loginButton.Clicked;
    public Observable<Unit> OpenSettingObservable => settingButton.Clicked;
    public Observable<Unit> OpenInfoObservable => infoButton.Clicked;

    public override bool IgnoreBack => true;

    public void Setup(string version, bool hasAccount)
    {
        versionText.Text = $"Ver. {version}";
        // The shift is relative: a bottom inset of 60 moves both messages by 30, and a second
        // Setup would move them again. Later changes of account go through ShowAccount instead.
        foreach (var message in (ReadOnlySpan<Box>)[firstLoginTapMessage, notFirstLoginTapMessage])
            message.Shift -= new Vector2(0, SafeAreaSize.Bottom / 2);
        ShowAccount(hasAccount);
    }

    /// <summary>Offers to start, or to make an account or log in first.</summary>
    public void ShowAccount(bool hasAccount)
    {
        firstLoginRoot.Active = !hasAccount;
        notFirstLoginRoot.Active = hasAccount;
        startButton.Interactable = hasAccount;
        SetActiveLoginButton(!hasAccount);
        if (!hasAccount && firstLoginTapMessage.Search("title_txt_start")?.Get<Label>() is { } pulsing) pulsing.TweenAlpha(0.5f, 1).Yoyo();
    }

    /// <summary>
    /// ShowAccount sets this as well, so a differing choice must come after it.
    /// </summary>
    public void SetActiveLoginButton(bool active) => loginButton.Node.Active = active;

    /// <summary>Dresses the title for an event, or as usual. A skin may bring its own copyright line.</summary>
    public void SetSkin(Node? skin)
    {
        skinDefault.Active = skin == null;
        if (eventSkin != null)
        {
            eventSkin.Destroy();
            overrideCopyright?.Destroy();
            eventSkin = overrideCopyright = null;
            if (defaultCopyright != null) defaultCopyright.Active = true;
        }
        if (skin == null) return;

        // The skin is cloned, so that the Destroy above hits only the copy and not the caller's
        // node.
        eventSkin = skin.Clone(skinParent);
        defaultCopyright = copyrightParent.Find("default");
        overrideCopyright = eventSkin.Find("copyright");
        if (defaultCopyright != null) defaultCopyright.Active = overrideCopyright == null;
        if (overrideCopyright is not Box own) return;

        own.SetAlignment(Align.Center);
        own.SetParent(copyrightParent);
    }
}
