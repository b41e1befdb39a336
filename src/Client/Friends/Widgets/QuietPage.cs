namespace Varnel.Ostrel.Friends;

/// <summary>A page that covers the room and keeps the avatars silent meanwhile.</summary>
public abstract class QuietPage : AbstractSubLayer
{
    readonly Signal<Unit> closing = new();

    /// <summary>It begins to close, for whatever reason.</summary>
    public Observable<Unit> Closing => closing;

    protected override bool MutesAvatars => true;

    protected override Task OnClose(bool force)
    {
        closing.Raise(Unit.Default);
        return base.OnClose(force);
    }
}
