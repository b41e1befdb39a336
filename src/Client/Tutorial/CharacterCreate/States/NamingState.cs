/*
 * Runs the naming step that its state selects, and returns the step to follow. RunAsync brings the
 * avatars on, walks them to their places and keeps the name layer open until the model accepts an
 * entry. The first name leads to the second, the second to a question about both, and the player's
 * to a question and the save. A no leads back to the first avatar's name, or for the player to the
 * same step again.
 */
namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Proto;

/// <summary>Asks for one of three names: the first avatar's, the second's or the player's. The last one saves them all.</summary>
public sealed class NamingState(Context context, State state, State lastState) : AbstractState(context, state)
{
    /// <summary>
    /// 0, 1 or 2. The first two also index the avatars; 2 is the player's and goes only to the
    /// model.
    /// </summary>
    int NameIndex => State - State.NamingFirst;

    protected override async Task<State> RunAsync()
    {
        await ArriveAsync();
        // Coming from the second name means that the player turned both names down, and has heard
        // the introduction already.
        if (State == State.NamingFirst && lastState != State.NamingSecond) await TellAsync(Message.NamingFirstStart);

        var places = State switch { State.NamingFirst => Stage.NamingA, State.NamingSecond => Stage.NamingB, _ => Stage.Waiting };
        await Avorins.WalkToAsync(places);
        var nameLayer = await OpenAsync<TutorialNameLayer>();
        await AskForNameAsync(nameLayer);
        // The layer stays open here, because the question may come more than once before the name
        // is saved.
        if (State == State.NamingUser) return await FinishUserAsync(nameLayer);

        nameLayer.Close();
        await Callbacks.WaitAsync(done => Avorins[NameIndex].Entity.Animation.Play(AnimationType.WaveHand, 0, loop: false, done), Gone);
        return State == State.NamingFirst ? State.NamingSecond : await FinishPelorinAsync();
    }

    /// <summary>Right after the looks were saved, the avatars drop in while the white lifts.</summary>
    Task ArriveAsync()
    {
        if (LayerHandler.Find<FadeLayer>(LayerType.Front) is not { } cover)
            return State == State.NamingSecond ? Task.CompletedTask : Avorins.WalkToAsync(Stage.Waiting);

        return Task.WhenAll(PlayOnceAsync(CreationStage.LandingAnimations), cover.FadeOut(Color.White, ConfirmPresetState.CoverTime));
    }

    async Task AskForNameAsync(TutorialNameLayer nameLayer)
    {
        var entered = new Signal<string>();
        var placeholder = State == State.NamingUser ? Message.NamingUserPlaceHolder : Message.NamingPelorinPlaceHolder;
        nameLayer.Setup(placeholder, defaultText: "", entered.Raise);
        while (true)
        {
            var name = await entered.FirstAsync(Gone);
            nameLayer.DisplayMode();
            var accepted = await TryAsync(() => Model.SetName(NameIndex, name));
            if (accepted == true) return;

            // The answer has three values: only false means a refused name. On null the input
            // opens again without this message.
            if (accepted == false) await NotifyAsync("エラー", "不適切な文言が含まれています", layer: LayerType.Middle, face: PopupFace.Worried);
            nameLayer.InputMode();
            nameLayer.ActivateInputField();
        }
    }

    async Task<State> FinishPelorinAsync()
    {
        await Avorins.WalkToAsync(Stage.Waiting);
        if (!await AskAsync(popup => popup.SetupForPelorin(Model.GetName(0), Model.GetName(1)))) return State.NamingFirst;

        Avorins.Rejoice();
        await TellAsync(Message.NamingPelorinFinish);
        return State.NamingUser;
    }

    async Task<State> FinishUserAsync(TutorialNameLayer nameLayer)
    {
        // After a failed save the name stays, and the question comes again.
        bool agreed;
        // A no ends the loop without saving, a yes only once the save succeeds.
        do agreed = await AskAsync(popup => popup.SetupForUser());
        while (agreed && !await SaveAsync(Model.ApplyNameAsync));

        await nameLayer.CloseWait();
        if (!agreed) return State.NamingUser;

        Avorins.Rejoice();
        await TellAsync(Message.NamingUserFinish);
        return State.NamingFinish;
    }

    async Task<bool> AskAsync(Action<TutorialConfirmPopup> setup)
    {
        var popup = await OpenAsync<TutorialConfirmPopup>();
        setup(popup);
        var yes = await popup.SelectObservable.FirstAsync(Gone);
        await popup.CloseWait();
        return yes;
    }
}
