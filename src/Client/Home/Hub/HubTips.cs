namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Tutorial;

/// <summary>Introduces one feature after another, each by a tip, and then offers to go there.</summary>
public sealed class HubTips : AbstractHandler
{
    readonly HubControls hub;
    readonly HubFeatures features;
    readonly HubMenus menus;
    readonly Narrator narrator;

    public HubTips(IAppHandlers handlers, HubControls hub, HubFeatures features, HubMenus menus) : base(handlers)
    {
        this.hub = hub;
        this.features = features;
        this.menus = menus;
        narrator = new Narrator(LayerHandler).AddTo(this);
        hub.Room.OnStartTutorial += flag => StartTutorial(flag);
        hub.Room.OnTreeAction += (_, _) => StartTutorial(DueTip);
        Observable.Merge(features.Quests.CloseObservable, menus.MainMenuClosedObservable)
            .Subscribe(_ => ReloadTutorialAsync().Forget(Gone)).AddTo(this);
    }

    /// <summary>
    /// The player reads a tip's pages, or answers the questions that follow them. False during a guide, which leads through other
    /// screens and may follow links.
    /// </summary>
    public bool IsReading { get; private set; }

    TutorialFlag DueTip => Service.Tutorial.GetPotCurrentState(menus.ActiveMenu.CanOpenInvite);

    /// <summary>The first tip that is due. None after a failure, which the player has seen: the room must go on without a tip then.</summary>
    public async Task<TutorialFlag> LoadDueTipAsync() =>
        await UserModel.Tutorial.LoadFlagIsDirtyAsync().WaitAsync(Gone).SucceedsAsync() ? DueTip : TutorialFlag.Unknwn;

    /// <summary>False if there is no such tip, or another one still runs.</summary>
    public bool StartTutorial(TutorialFlag flag)
    {
        if (hub.Room.TapBlock || Tip.Find(flag) is not { } tip) return false;

        RunAsync(tip).Forget(Gone);
        return true;
    }

    async Task RunAsync(Tip tip)
    {
        hub.Footer.Deselect();
        hub.SetUiEnable(OrderReason.Operate);

        // A guide points at the buttons, and nothing else can be tapped then.
        if (tip.Guide != null && hub.HideButton.IsHide)
        {
            hub.HideButton.ToggleHide();
            hub.HideUi(false);
        }
        var end = tip.Guide?.Invoke(Handlers, hub, features).AddTo(this).FinishObservable.FirstAsync(Gone) ?? TellAsync(tip);
        hub.Room.CurrentTutorial = tip.Flag;
        IsReading = tip.Guide == null;

        // Between two steps nothing covers the buttons, and a quick finger would hit one.
        if (IsReading) hub.SetInteractable(false);
        var isSeen = await end;
        hub.SetInteractable(true);
        hub.Room.CurrentTutorial = TutorialFlag.Unknwn;

        // The profile's editor, which may follow, marks its tip once more: the first mark is through by then.
        var marking = isSeen ? UserModel.Tutorial.UpdateFlagAsync(tip.Flag) : Task.CompletedTask;
        if (tip.Flag == TutorialFlag.EditProfile) await marking.WaitAsync(Gone);
        else marking.Forget(Gone);
        if (tip.Question is var (body, confirm, go) && await (await OpenAsync<PopupLayer>()).OfferAsync(body, confirm))
            go(features, hub.Room);
        IsReading = false;
    }

    async Task<bool> TellAsync(Tip tip)
    {
        await tip.TellAsync(narrator);
        return true;
    }

    async Task ReloadTutorialAsync()
    {
        if (features.IsMainMenuOpen) return;

        var tip = await LoadDueTipAsync();
        if (StartTutorial(tip)) features.CheckReviewPopup();
    }
}
