namespace Varnel.Ostrel.Master;

/// <summary>The present and the next title picture, which the title shows before any login. Stored with its fields' names.</summary>
[Serializable]
public sealed class EventSkinTitleCache
{
    public string? CurrentPath;
    public long CurrentStartTime;
    public long CurrentEndTime;
    public string? NextPath;
    public long NextStartTime;
    public long NextEndTime;
}
