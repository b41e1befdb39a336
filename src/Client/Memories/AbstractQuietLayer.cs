namespace Varnel.Ostrel.Memories;

/// <summary>A screen behind which the avatars make no sound.</summary>
public abstract class AbstractQuietLayer : AbstractSubLayer
{
    /// <summary>They open over each other, and the room is heard again only when the last has gone.</summary>
    static int open;

    protected override Task OnOpen()
    {
        Count(1);
        Disposable.Create(() => Count(-1)).AddTo(this);
        return base.OnOpen();
    }

    void Count(int change) => SetMute((open += change) > 0, Volume.Type.CharacterSe, Volume.Type.Voice);
}
