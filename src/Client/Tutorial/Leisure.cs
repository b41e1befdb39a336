namespace Varnel.Ostrel.Tutorial;

/// <summary>Whoever has something in mind isn't held up: what speaks up unasked waits until the player only looks on.</summary>
public static class Leisure
{
    /// <summary>Players with a plan hardly wait so long.</summary>
    const double Contemplation = 15;

    public static Task WaitAsync(Func<bool> isFree, CancellationToken left) => WaitAsync(isFree, Contemplation, left);

    /// <summary>Until the player has been free for so many seconds, and has touched nothing.</summary>
    public static async Task WaitAsync(Func<bool> isFree, double seconds, CancellationToken left)
    {
        for (var lastBusy = Time.Now; Time.Now - lastBusy < seconds; await Wait.Frames(1, left))
            if (!isFree() || Touches.Now.Count > 0) lastBusy = Time.Now;
    }
}
