namespace Varnel.Ostrel.Friends;

/// <summary>A page that covers the room and keeps the avatars silent meanwhile.</summary>
public abstract class QuietPage : AbstractSubLayer
{
    readonly Signal<Unit> closing = new();

    /// <summary>It begins to close, for whatever reason.</summary>
    public Observable<Unit> Closing => closing;

    protected override Task OnOpen()
    {
        SetMute(mute: true, Volume.Type.CharacterSe, Volume.Type.Voice);
        return base.OnOpen();
    }

    protected override Task OnClose(bool force)
    {
        var isLast = !Node.Parent!.Below<QuietPage>().Any(other => !other.IsClosing);
        if (isLast) SetMute(mute: false, Volume.Type.CharacterSe, Volume.Type.Voice);
        closing.Raise(Unit.Default);
        return base.OnClose(force);
    }
}
