namespace Varnel.Ostrel.CharacterCreate;

/// <summary>The avatars set off for the shop, and walk on while the scene changes.</summary>
public sealed class NamingFinishState(Context context) : AbstractState(context, State.NamingFinish)
{
    const double WatchTime = 1;

    protected override async Task<State> RunAsync()
    {
        await TellAsync(Message.GotoShop);
        Avorins.LeaveAsync().Forget();
        await WaitAsync(WatchTime);
        return State.GoShop;
    }
}
