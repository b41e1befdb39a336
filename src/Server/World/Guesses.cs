namespace Varnel.Ostrel.Server.World;

/// <summary>Slows down whoever guesses a secret: after a few mistakes, each wrong guess makes the next one wait twice as long.</summary>
public sealed class Guesses
{
    const int Mistakes = 3;
    const long LongestWait = 10 * Time.Minute;

    readonly Dictionary<string, (int Count, long Last)> wrong = [];

    /// <summary>How long no guess is checked; 0 if this one is. It counts as wrong until <see cref="Forget"/>, or many at once could pass.</summary>
    public long Begin(Call call, string target)
    {
        var (count, last) = wrong.GetValueOrDefault(target);
        var wait = count < Mistakes ? 0 : Math.Min(Time.Second << Math.Min(count - Mistakes, 20), LongestWait);
        if (call.EndOf(last, wait) - call.Now is > 0 and var left) return left;

        wrong[target] = (count + 1, call.Now);
        return 0;
    }

    public void Forget(string target) => wrong.Remove(target);
}
