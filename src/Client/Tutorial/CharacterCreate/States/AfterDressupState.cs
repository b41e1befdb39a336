namespace Varnel.Ostrel.CharacterCreate;

/// <summary>The avatars come back in their new clothes, and leave behind a white curtain that the next step lifts.</summary>
public sealed class AfterDressupState(Context context) : AbstractState(context, State.AfterDressup)
{
    public const double CurtainTime = 0.5;

    const double JoyTime = 0.3, WatchTime = 1;

    protected override async Task<State> RunAsync()
    {
        await Avorins.EnterAsync(StageMoves.RightWing);
        await TellAsync(Message.AfterDressup1);
        Avorins.Rejoice();
        await WaitAsync(JoyTime);
        await TellAsync(Message.AfterDressup2);

        Avorins.LeaveAsync().Forget();
        await WaitAsync(WatchTime);
        await (await LayerHandler.AddCurtainAsync()).FadeIn(Color.White, FadeType.Out, CurtainTime);
        return State.SelectPotPreset;
    }
}
