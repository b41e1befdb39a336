namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

/// <summary>A step that is one flow, whose result is the step to follow.</summary>
public abstract class AbstractState(Context context, State state) : AbstractGuide(context.App), IState
{
    public bool Finished { get; private set; }
    public State State => state;
    public State NextState { get; private set; }

    protected Context Context => context;
    protected CharacterCreateModel Model => context.Model;
    protected CreationStage Stage => context.Stage;
    protected IReadOnlyList<DressupAvorin> Avorins => context.Avorins;

    public void Start() => FinishAsync().Forget(Gone);

    protected abstract Task<State> RunAsync();

    protected ValueTask WaitAsync(double seconds) => Wait.Seconds(seconds, Gone);

    /// <summary>Ends with the first avatar whose clip does.</summary>
    /// <param name="idleBlend">How long each takes to come to rest.</param>
    protected Task PlayOnceAsync(IReadOnlyList<string> clips, float idleBlend = 0.1f) => Callbacks.WaitAsync(done =>
    {
        foreach (var (avorin, clip) in Avorins.Zip(clips))
        {
            avorin.Entity.Animation.Play(clip, blendTime: 0, loop: false, () =>
            {
                avorin.PlayAnimation(AnimationType.Idle, idleBlend, loop: true);
                done();
            });
        }
    }, Gone);

    /// <summary>For calls that can be made again: after a lost connection, the way to the title would cost the player the whole step.</summary>
    protected async Task<T> TryAsync<T>(Func<Task<T>> call)
    {
        using var stay = Network.StayOnLostConnection();
        return await call().WaitAsync(Gone);
    }

    /// <summary>Saves behind the connecting indicator, and reports a failure.</summary>
    protected async Task<bool> SaveAsync(Func<Task<bool>> save)
    {
        bool saved;
        using (await LayerHandler.HoldLoadingAsync()) saved = await TryAsync(save);
        if (!saved) await NotifyAsync("通信エラー", "保存に失敗しました", layer: LayerType.Middle, face: PopupFace.Worried);
        return saved;
    }

    async Task FinishAsync()
    {
        NextState = await RunAsync();
        Finished = true;
    }
}
