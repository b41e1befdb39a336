namespace Varnel.Ostrel;

/// <summary>What the player has begun on open screens and would lose with them. Whatever leads out of a scene asks here first.</summary>
public sealed class UnsavedWork
{
    /// <summary>What the player is about to do.</summary>
    public const string GoBack = "戻る", Quit = "終了する";

    readonly List<Work> held = [];

    /// <param name="mayDropAsync">Asks the player as the screen's back key does. It gets what they are about to do.</param>
    public IDisposable Hold(Func<bool> isAtStake, Func<string, Task<bool>> mayDropAsync)
    {
        var work = new Work(isAtStake, mayDropAsync);
        held.Add(work);
        return Disposable.Create(() => held.Remove(work));
    }

    /// <summary>False if the player stays. Of several screens, the one that was opened last asks for all.</summary>
    public async Task<bool> MayLeaveAsync(string toLeave) =>
        held.FindLast(work => work.IsAtStake()) is not { } last || await last.MayDropAsync(toLeave);

    sealed record Work(Func<bool> IsAtStake, Func<string, Task<bool>> MayDropAsync);
}
