namespace Varnel.Ostrel.Server.World;

/// <summary>Slows down whoever guesses a secret: each wrong guess makes the next one wait twice as long.</summary>
public sealed class Guesses
{
    const long ShortestWait = Time.Second, LongestWait = 10 * Time.Minute;

    readonly Dictionary<string, (long At, long Wait)> wrong = [];

    /// <summary>How long no guess is checked; 0 if this one is. It counts as wrong until <see cref="Forget"/>, or many at once could pass.</summary>
    public long Begin(Call call, string target)
    {
        var (at, wait) = wrong.GetValueOrDefault(target);
        var left = call.EndOf(at, wait) - call.Now;
        if (left > 0) return left;

        wrong[target] = (call.Now, Math.Clamp(wait * 2, ShortestWait, LongestWait));
        return 0;
    }

    public void Forget(string target) => wrong.Remove(target);
}
