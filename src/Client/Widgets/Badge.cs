namespace Varnel.Ostrel;

/// <summary>The dot on a button or a tab: red for what waits for the player, small and pale for mere news.</summary>
public sealed class Badge : Component
{
    [FromTemplate] Node waiting = null!, news = null!;

    public void Show(bool isWaiting)
    {
        waiting.Active = isWaiting;
        news.Active = !isWaiting;
    }
}
