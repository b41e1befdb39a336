/*
 * Binds six tabs to the header that holds them, and four of these to the account and wallet
 * models. Setup shows the present values first and then passes each later change to its tab.
 * ShowHeader is the one place that moves the header in or out; PeepHeader uses it twice, at once
 * and again when its timer fires. Hold stops all tabs for a time, and screens lend nodes through
 * AddContent or AddExtraContent and get them back through GiveBack.
 */
namespace Varnel.Ostrel;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Proto.Master;

/// <summary>Level, energy and currencies at the top. It follows the player's data, and comes out for a while when they change.</summary>
[Screen(SubLayerType.GlobalHeader, LayerType.Back)]
public sealed class GlobalHeader : AbstractSubLayer
{
    const double ShowTime = 0.3, HideTime = 0.25;

    /// <summary>Alone, the Vozi stand at the right edge and leave the row to what screens lend.</summary>
    const float VoziX = 300, LoneVoziX = 512;

    [FromTemplate] ExpHeaderTab expTab = null!;
    [FromTemplate] StaminaHeaderTab staminaTab = null!;
    [FromTemplate] VoziHeaderTab voziTab = null!;
    [FromTemplate] ZoridoHeaderTab zoridoTab = null!;
    [FromTemplate] EventHeaderTab eventTab = null!;
    [FromTemplate] EventExpHeaderTab eventExpTab = null!;
    [FromTemplate] Group eventTabsCanvasGroup = null!;
    [FromTemplate] Box parent = null!;
    [FromTemplate] Group parentCanvasGroup = null!;
    [FromTemplate] Node spaceObject = null!;

    /// <summary>Screens lend it their own buttons.</summary>
    [FromTemplate] Row rightTabParent = null!;
    [FromTemplate] Box extraTabParent = null!;
    /// <summary>
    /// Where the header stands while hidden, as a shift from its shown place.
    /// </summary>
    [FromTemplate] Vector2 positionOffset = new(0, 15);

    /// <summary>
    /// The timer that ends the present peep. Putting in another disposes the one before, so no more
    /// than one is pending.
    /// </summary>
    readonly SerialDisposable peep = new();
    bool isToggleActive = true;
    /// <summary>
    /// How many results of Hold are still undisposed.
    /// </summary>
    int holds;

    [Flags]
    public enum SHOWTYPE
    {
        None = 0,
        Exp = 1,
        Stamina = 2,
        Vozi = 4,
        Zorido = 16,
        VoziAndZorido = Vozi | Zorido,
        All = Exp | Stamina | Vozi | Zorido,
    }

    public ExpHeaderTab ExpTab => expTab;
    public StaminaHeaderTab StaminaTab => staminaTab;
    public VoziHeaderTab VoziTab => voziTab;
    public ZoridoHeaderTab ZoridoTab => zoridoTab;
    public EventHeaderTab EventTab => eventTab;
    public EventExpHeaderTab EventExpTab => eventExpTab;
    public bool IsShown { get; private set; }

    public override bool IgnoreBack => true;

    /// <summary>
    /// Built on first use, when the template has filled the fields. Looking up a type without an
    /// entry throws.
    /// </summary>
    Dictionary<HeaderTabType, IHeaderTab> Tabs => field ??= new()
    {
        [HeaderTabType.Exp] = expTab,
        [HeaderTabType.Stamina] = staminaTab,
        [HeaderTabType.Zorido] = zoridoTab,
        [HeaderTabType.Vozi] = voziTab,
        [HeaderTabType.Event] = eventTab,
        [HeaderTabType.EventExp] = eventExpTab,
    };

    /// <summary>Begins hidden, with the present values.</summary>
    public void Setup(IUserAccountModel account, IUserWalletModel wallet, EnergySetting energy, Action<HeaderTabType> tabAction)
    {
        staminaTab.SetGaugeProerty(energy);
        account.HasActiveSubscription.Subscribe(staminaTab.SetRecoveryButton).AddTo(this);
        expTab.Setup(account.LevelInfo.CurrentValue, this, PlaySe);
        staminaTab.Setup(account.Energy.Value, this, PlaySe);
        voziTab.Setup(wallet.ChangedVoziInfo.CurrentValue.TotalVozi, this, PlaySe);
        zoridoTab.Setup(wallet.TotalZorido.CurrentValue, this, PlaySe);
        eventTab.Setup(this, PlaySe);
        eventExpTab.Setup(this, PlaySe);
        voziTab.UpdateButtonAction(tabAction);
        expTab.UpdateButtonAction(tabAction);
        ShowHeader(false, animated: false);

        // Skips the value that each subscription delivers at once. Setup has shown it already, and
        // it would otherwise arrive as a change.
        account.LevelInfo.Skip(1).Subscribe(level => expTab.SetValue(level)).AddTo(this);
        account.Energy.Skip(1).Subscribe(value => staminaTab.SetValue(value)).AddTo(this);
        wallet.ChangedVoziInfo.Skip(1)
            .Subscribe(info => voziTab.SetValue(info.TotalVozi, BonusType.None | (info.BonusAddedVozi >= 1 ? BonusType.Common : 0)))
            .AddTo(this);
        wallet.TotalZorido.Skip(1).Subscribe(value => zoridoTab.SetValue(value)).AddTo(this);
    }

    /// <summary>
    /// Moves the header in or out for good, which also ends a peep. Buttons and lent contents are
    /// switched at once, even when the movement is animated.
    /// </summary>
    public void ShowHeader(bool show, bool animated)
    {
        // A timer left from a peep would hide a header that has since been shown to stay.
        PeepDispose();
        // Running tweens would go on writing over the position and alpha set below.
        Tween.Kill(parent);
        Tween.Kill(parentCanvasGroup);
        IsShown = show;
        var (position, alpha) = show ? (Vector2.Zero, 1) : (positionOffset, 0);
        // A hidden header is only shifted and transparent, so it must stop taking hits or it would
        // catch touches unseen.
        parentCanvasGroup.TakesHits = rightTabParent.Node.Active = show;
        voziTab.EnableButton(show);
        expTab.EnableButton(show);
        staminaTab.EnableButton(show);
        if (animated)
        {
            var seconds = show ? ShowTime : HideTime;
            parent.TweenShift(position, seconds).Ease(Ease.InOutQuad);
            parentCanvasGroup.TweenAlpha(alpha, seconds).Ease(Ease.InOutQuad);
        }
        else
        {
            parent.Shift = position;
            parentCanvasGroup.Alpha = alpha;
        }
    }

    /// <summary>Comes out for some seconds, if it may, and lets a tab play its change.</summary>
    public void PeepHeader(double delay, Action? action = null)
    {
        // The tab still plays its change, but the header stays as it is and no timer starts.
        if (!isToggleActive)
        {
            action?.Invoke();
            return;
        }

        ShowHeader(true, animated: true);
        voziTab.ShowButton(true);
        action?.Invoke();
        // Set after ShowHeader, which clears the timer. Each new peep thus starts the time again:
        // with a delay of 3 seconds and a second peep after 2, the header hides 5 seconds after
        // the first.
        peep.Disposable = Observable.Timer(TimeSpan.FromSeconds(delay)).Subscribe(_ => ShowHeader(false, animated: true));
    }

    public void PeepDispose() => peep.Disposable = null;

    /// <summary>Whether changes may bring the header out.</summary>
    public void SetToggleActive(bool active) => isToggleActive = active;

    /// <summary>Until the result is disposed gains wait, so that the player first sees what has brought them.</summary>
    public IDisposable Hold()
    {
        // Holds may overlap. Two calls make 2; disposing one result leaves 1 and the tabs stay
        // paused, and disposing the other gives 0 and resumes them. Disposing one result twice
        // counts once, since Disposable.Create runs its action a single time.
        holds++;
        foreach (var tab in Tabs.Values) tab.Pause();
        return Disposable.Create(() =>
        {
            // A hold may outlive the header, whose tabs must then be left alone.
            if (--holds > 0 || this.Live() == null) return;

            foreach (var tab in Tabs.Values) tab.Resume();
        });
    }

    public void Pause(HeaderTabType tab) => Tabs[tab].Pause();

    public void Resume(HeaderTabType tab) => Tabs[tab].Resume();

    /// <summary>Whether gains are shown as numbers, too.</summary>
    public void SetUseEffector(bool use)
    {
        // The two event tabs aren't touched, here or in EnableTrail.
        expTab.SetUseEffector(use);
        staminaTab.SetUseEffector(use);
        zoridoTab.SetUseEffector(use);
        voziTab.SetUseEffector(use);
    }

    public void EnableTrail(bool enable)
    {
        expTab.EnableTrail(enable);
        staminaTab.EnableTrail(enable);
        zoridoTab.EnableTrail(enable);
        voziTab.EnableTrail(enable);
    }

    public void SetTrailTarget(ITrailTargetHolder? holder, bool enable)
    {
        expTab.SetTrailTarget(holder);
        zoridoTab.SetTrailTarget(holder);
        voziTab.SetTrailTarget(holder);
        EnableTrail(enable);
    }

    /// <summary>
    /// Replaces the visible set: a tab without its flag is switched off. The event tabs keep their
    /// state.
    /// </summary>
    public void ShowTab(SHOWTYPE type)
    {
        expTab.Node.Active = type.HasFlag(SHOWTYPE.Exp);
        staminaTab.Node.Active = type.HasFlag(SHOWTYPE.Stamina);
        voziTab.Node.Active = type.HasFlag(SHOWTYPE.Vozi);
        zoridoTab.Node.Active = type.HasFlag(SHOWTYPE.Zorido);
        // Compares the whole value, not the flag: Vozi gives 512, while VoziAndZorido and All give
        // 300.
        voziTab.Box.Shift = voziTab.Box.Shift with { X = type == SHOWTYPE.Vozi ? LoneVoziX : VoziX };
        spaceObject.Active = type is SHOWTYPE.None or SHOWTYPE.Zorido;
    }

    /// <summary>What an event has brought goes on counting unseen under a menu that lies where its tabs are.</summary>
    public void ShowEventTabs(bool show) => eventTabsCanvasGroup.Alpha = show ? 1 : 0;

    public void SetTutorialMode(bool tutorial) => voziTab.SetTutorialMode(tutorial);

    /// <summary>
    /// Takes the place of the action from Setup for this button. With null a tap does nothing.
    /// </summary>
    public void UpdateVoziButtonAction(Action? action) => voziTab.UpdateButtonAction(_ => action?.Invoke());

    /// <summary>The last one comes first.</summary>
    public void AddContent(params Node[] contents) => Lend(contents, rightTabParent.Node);

    public void AddExtraContent(params Node[] contents) => Lend(contents, extraTabParent);

    /// <summary>
    /// Headers take their contents back, each to where it stands in the row. It leaves a gap until something is added, so that nothing
    /// else slides over it.
    /// </summary>
    public void GiveBack(params LendingHeader[] headers)
    {
        // Brings both rows up to date at once, so that contents leave from their settled places
        // and not from ones still to be computed.
        Layout.Now(rightTabParent.Box);
        Layout.Now(extraTabParent);
        // The row stops arranging itself only while the player can see it. Lend turns it on again.
        rightTabParent.Enabled = !IsShown;
        foreach (var header in headers) header.UndoParent(parent);
    }

    /// <summary>
    /// The timer isn't tied to the layer by AddTo, and would otherwise call ShowHeader after the
    /// header is gone.
    /// </summary>
    protected override void OnDestroy() => peep.Dispose();

    void Lend(Node[] contents, Node to)
    {
        rightTabParent.Enabled = true;
        foreach (var content in contents)
        {
            content.SetParent(to);
            // Each node goes before those already there, so A, B, C end up as C, B, A.
            content.Index = 0;
        }
    }
}
