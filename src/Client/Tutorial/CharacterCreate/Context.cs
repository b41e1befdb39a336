/*
 * Drives a chain of states. Start prepares the stage, builds the state for the target and lets
 * ChangeStateAsync run it without waiting for its end. ChangeStateAsync waits for the state to
 * finish, disposes it, records the progress and calls Start with the state's NextState. A target
 * that CreateState doesn't know raises a signal instead, which ends the chain until Start is
 * called again. The avatars, the background and its render target are shared by the states and
 * stay until ClearAvorins.
 */
namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

/// <summary>
/// Runs character creation one step after another. Between steps it records the progress and sets the stage: the two avatars, the
/// camera and the background. Steps that take place in other scenes are only reported.
/// </summary>
public sealed class Context(IAppHandlers handlers, CharacterCreateModel model, CreationStage stage) : AbstractHandler(handlers)
{
    const string SortLayer = "Pot";
    const int FirstOrder = 10, PictureHeight = 1334;
    const float NewbornScale = 0.5f;
    const double MoveTime = 0.3;

    static readonly Vector3 BelowLight = new(0, -1.5f, 0);

    readonly Signal<int> characterCreate = new();
    readonly Signal<Unit> goShop = new(), finish = new();

    DressupAvorin[] avorins = [];
    TutorialBackground? background;
    RenderTarget? renderTexture;
    /// <summary>
    /// The step started before the current one. NamingState gets it to tell where the player came
    /// from.
    /// </summary>
    State lastState;

    /// <summary>The player wants to adjust the avatar of this index.</summary>
    public Observable<int> CharacterCreateObservable => characterCreate;
    public Observable<Unit> GoShopObservable => goShop;
    public Observable<Unit> FinishObservable => finish;

    public IAppHandlers App => Handlers;
    public CharacterCreateModel Model => model;
    public CreationStage Stage => stage;

    /// <summary>Empty until both looks are chosen.</summary>
    public IReadOnlyList<DressupAvorin> Avorins => avorins;

    /// <summary>Ends when the step is running.</summary>
    public async Task Start(State target)
    {
        // Comes before CreateState, so that a state finds its avatars and background in place.
        await SetStageAsync(target);
        if (CreateState(target) is { } state) ChangeStateAsync(state).Forget(Gone);
        else if (target is State.AdjustFirst or State.AdjustSecond) characterCreate.Raise(target - State.AdjustFirst);
        else if (target == State.GoShop) goShop.Raise(Unit.Default);
        else if (target == State.Finish) finish.Raise(Unit.Default);
        // Set last, because CreateState above still needs the step before.
        lastState = target;
    }

    /// <summary>Without its avatars or cards a step has no way on. So a failure is told to the player, and the work done again.</summary>
    public async Task PersistAsync(Func<Task> make)
    {
        // Runs until make succeeds. Each try starts make from the beginning, so it has to bear
        // being repeated after it got halfway. Cancellation, and failures after the scene was
        // left, go through to the caller without a message.
        while (true)
        {
            try
            {
                await make();
                return;
            }
            catch (Exception failure) when (failure is not OperationCanceledException && !Gone.IsCancellationRequested)
            {
                Log.Error($"Character creation failed: {failure}");
                await NotifyAsync("エラー", "データの取得に失敗しました", confirm: "もう一度", face: PopupFace.Worried);
            }
        }
    }

    protected override void OnDispose() => ClearAvorins();

    /// <summary>
    /// Null for a target without a state of its own. A new step needs an entry here or a signal in
    /// Start; with neither, only the stage would be set and nothing would lead on.
    /// </summary>
    IState? CreateState(State target) => target switch
    {
        State.StartAnimation => new AnimationState(this),
        State.SelectFashionPreset1 or State.SelectFashionPreset2 => new SelectFashionPresetState(this, target),
        State.WakeupAnimation => new WakeupAnimationState(this),
        State.SelectBodyHeight => new SelectBodyHeightState(this),
        State.ConfirmSelectPreset => new ConfirmPresetState(this),
        State.NamingFirst or State.NamingSecond or State.NamingUser => new NamingState(this, target, lastState),
        State.NamingFinish => new NamingFinishState(this),
        State.AfterDressup => new AfterDressupState(this),
        State.SelectPotPreset => new SelectPotPresetState(this),
        _ => null,
    };

    async Task ChangeStateAsync(IState state)
    {
        // The state is disposed before the next one is built, so two never run side by side.
        using (state)
        {
            state.Start();
            await Wait.Until(() => state.Finished, Gone);
        }
        await model.UpdateStateAsync(state.State, state.NextState).WaitAsync(Gone);
        // Covers setting the stage for the next step and building it. Failures while that step
        // runs don't come back here, since Start doesn't wait for it.
        await PersistAsync(() => Start(state.NextState));
    }

    /// <summary>
    /// A target without a case, such as NamingSecond, keeps the stage of the step before.
    /// </summary>
    async Task SetStageAsync(State target)
    {
        switch (target)
        {
            case State.StartAnimation or State.SelectFashionPreset1 or State.SelectFashionPreset2:
                // The looks are being chosen anew, so avatars built from earlier ones have to go.
                // This also brings back the heart, which filming the avatars hides.
                ClearAvorins();
                stage.SetNight(1);
                stage.SetLights(target == State.StartAnimation ? 0 : 1);
                break;
            case State.WakeupAnimation:
                // They are built but hidden, at half size, 1.5 below their lights.
                await CreateAvorinsAsync(active: false, stage.GetMeshPosition(BelowLight, NewbornScale), force: true);
                break;
            case State.SelectBodyHeight or State.ConfirmSelectPreset:
                stage.SetNight(0);
                stage.SetLights(0);
                // Avatars that are already there slide to their lights instead of jumping.
                await CreateAvorinsAsync(active: true, stage.GetMeshPosition(BelowLight, NewbornScale), force: false);
                break;
            case State.NamingFirst or State.AfterDressup or State.SelectPotPreset:
                // The tutorial can begin at NamingFirst or AfterDressup, and then the avatars are
                // built here.
                await CreateAvorinsAsync(active: true, stage.Waiting, force: true);
                await CreateBackgroundAsync(target);
                break;
        }
    }

    /// <param name="force">Puts them in their places at once.</param>
    async Task CreateAvorinsAsync(bool active, IReadOnlyList<Position> positions, bool force)
    {
        // Built once and then reused, with their outfits as they are, until ClearAvorins empties
        // the array.
        if (avorins.Length == 0)
            using (await LayerHandler.HoldLoadingAsync()) await BuildAvorinsAsync(positions);

        foreach (var (avorin, position) in avorins.Zip(positions))
        {
            // A slide still running would pull against the new place.
            Tween.Kill(avorin.Entity);
            avorin.Entity.Node.Active = active;
            avorin.SetDirection(position.Direction);
            if (force) avorin.Place(position);
        }
        // After a forced placement the target equals the present place, so nothing is seen to
        // move.
        await Task.WhenAll(avorins.Zip(positions, (avorin, to) => avorin.SlideAsync(to.Place, to.Scale, MoveTime, Ease.OutQuad)));
    }

    async Task BuildAvorinsAsync(IReadOnlyList<Position> positions)
    {
        // Where nothing shows them while they load. They go with it if the scene is left meanwhile.
        var wings = new Node("wings", stage.Node) { Position = StageMoves.LeftWing * 10 };
        var figures = await AvorinCreator.CreateAsync([model.GetCoordinate(0), model.GetCoordinate(1)], wings).WaitAsync(Gone);
        var layeringCount = new LayeringCount(UserModel.Account.MaxCount);
        avorins = [.. figures.Select((figure, index) => new DressupAvorin(figure, model.GetCoordinate(index), layeringCount))];
        wings.Destroy();
        foreach (var (index, avorin) in avorins.Index())
        {
            avorin.PlayAnimation(AnimationType.Idle, blendTime: 0, loop: true);
            // Orders 10 and 11 in the same layer settle which avatar is drawn over the other.
            avorin.Entity.Render.UpdateOrderForce(SortLayer, FirstOrder + index);
            stage.AddShadow(avorin.Entity);
            // Placed even without force, so that new avatars don't slide in from the place where
            // they loaded.
            avorin.Place(positions[index]);
        }
    }

    async Task CreateBackgroundAsync(State state)
    {
        // The screen and the render target are kept from step to step; only the room or the meadow
        // changes.
        background ??= await OpenAsync<TutorialBackground>();
        renderTexture ??= RenderTarget.Rent((int)background.Box.Rect.Width, PictureHeight);
        stage.FilmAvatars(renderTexture);
        background.Setup(renderTexture);
        // Depends on the order of the State values: the room shows only for those after
        // AfterDressup, which itself still has the meadow.
        background.ShowRoom(state > State.AfterDressup);
    }

    void ClearAvorins()
    {
        // The camera lets go of the render target before that is returned for others to use. With
        // nothing built, the steps below do nothing.
        stage.FilmAvatars(null);
        renderTexture?.Return();
        renderTexture = null;
        background.Live()?.Close(force: true);
        background = null;
        foreach (var avorin in avorins) avorin.Dispose();
        avorins = [];
    }
}
