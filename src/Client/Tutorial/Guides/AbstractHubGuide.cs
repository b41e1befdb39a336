namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Home;

/// <summary>A guide that sets out from the own room.</summary>
public abstract class AbstractHubGuide(IAppHandlers handlers, HubControls hub) : AbstractGuide(handlers)
{
    /// <summary>A screen that hasn't come so long after the last call won't come.</summary>
    const double Patience = 2;

    readonly Signal<bool> finish = new();

    /// <summary>Emits once at the guide's end: true if its flag is to be marked as seen.</summary>
    public Observable<bool> FinishObservable => finish;

    protected HubControls Hub => hub;

    /// <summary>The guide ends with this flow, also if that fails.</summary>
    /// <param name="flow">Answers whether the hub is to mark the tip as seen.</param>
    protected AbstractHubGuide Run(Func<Task<bool>> flow)
    {
        RunAsync(flow).Forget(Gone);
        return this;
    }

    /// <summary>Only what a step opens reacts, until the guide ends.</summary>
    protected void LockHub()
    {
        hub.Room.HideUi(true);
        hub.Footer.Deselect();
        hub.Footer.UpdateContent(UserModel.Tutorial);
        hub.Footer.SetButtonInteractable(false);
        hub.HideButton.EnableButton(false);
        hub.Header.SetTutorial();
        Disposable.Create(UnlockHub).AddTo(this);
    }

    /// <summary>Lights a button of the header and points at it, until its screen is open.</summary>
    protected async Task LeadThroughHeaderAsync(NoticeType badge, Func<bool> isOpen)
    {
        hub.Header.SetActiveBadge(badge);
        await hub.Header.WaitTransition();
        await Wait.Frames(2, Gone);
        PointFromLeft(hub.Header.GetButton(badge)!.Box);

        await Wait.Until(isOpen, Gone);
        hub.Header.SetTutorial();
        Arrow.Close();
    }

    /// <summary>Points at a tab of the footer, then at a button of its menu. Ends when that menu has closed.</summary>
    /// <param name="choose">Readies the menu and answers the button.</param>
    protected async Task LeadThroughFooterAsync<T>(FooterMenuType tab, Func<T, Box> choose) where T : AbstractSubLayer
    {
        hub.Footer.SetFooterButtonOnly(tab);
        PointFromAbove((Box)hub.Footer.TabOf(tab)!);
        await Wait.Until(() => LayerHandler.Find<T>() != null, Gone);

        var menu = LayerHandler.Find<T>()!;
        hub.Footer.SetButtonInteractable(false);
        Arrow.Close();
        await Wait.Frames(2, Gone);
        PointFromAbove(choose(menu));

        await menu.WaitClosingAsync(Gone);
        Arrow.Close();
    }

    /// <summary>Whether something comes to pass. It waits as long as a call runs, and then a little.</summary>
    protected async Task<bool> ComesAsync(Func<bool> isThere, double patience = Patience)
    {
        for (var idleSince = Time.Now; !isThere(); await Wait.Frames(1, Gone))
        {
            if (LayerHandler.AlreadyLoading()) idleSince = Time.Now;
            else if (Time.Now - idleSince > patience) return false;
        }
        return true;
    }

    async Task RunAsync(Func<Task<bool>> flow)
    {
        var isSeen = false;
        try
        {
            isSeen = await flow();
        }
        finally
        {
            if (!Gone.IsCancellationRequested) finish.Raise(isSeen);
            Dispose();
        }
    }

    void UnlockHub()
    {
        if (hub.Footer.Live() is not { IsClosing: false }) return;

        hub.Room.HideUi(false);
        hub.Footer.SetButtonInteractable(true);
        hub.HideButton.EnableButton(true);
        hub.Header.EndTutorial();
    }
}
