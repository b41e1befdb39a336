namespace Varnel.Ostrel.Tutorial;

/// <summary>Whoever has something in mind isn't held up: what speaks up unasked waits until the player only looks on.</summary>
/// <param name="isFree">Whether nothing happens in the scene itself.</param>
public sealed class Leisure(LayerHandler layers, Func<bool> isFree, CancellationToken left)
{
    /// <summary>Players with a plan hardly wait so long.</summary>
    const double Contemplation = 15;

    double start = Time.Now;

    /// <summary>The player still only looks on. A touch wins over what was about to begin.</summary>
    public bool Lasts => !left.IsCancellationRequested && IsFree && Touches.LastUse < start;

    bool IsFree => !layers.CoversScene && isFree();

    /// <summary>Begins when the player has been free for so many seconds, and has touched nothing.</summary>
    public static async Task<Leisure> WaitAsync(
        LayerHandler layers, Func<bool> isFree, CancellationToken left, double seconds = Contemplation)
    {
        var rest = new Leisure(layers, isFree, left);
        for (var lastBusy = Time.Now; Time.Now - Math.Max(lastBusy, Touches.LastUse) < seconds; await Wait.Frames(1, left))
            if (!rest.IsFree || layers.AlreadyLoading()) lastBusy = Time.Now;
        rest.start = Time.Now;
        return rest;
    }
}
