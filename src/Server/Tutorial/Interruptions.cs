namespace Varnel.Ostrel.Server.Tutorial;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Keeps a distance between all that speaks up unasked: tips, guides, offers, invitations and announcements. Each asks here first, and
/// waits for another occasion if it may not.
/// </summary>
public static class Interruptions
{
    const long Pause = 10 * Time.Minute;

    /// <summary>Whoever comes back after so long sits down anew, and may be greeted at once.</summary>
    const long Absence = 3 * Time.Hour;

    /// <summary>So none comes at two arrivals in a row, or at the first after a start.</summary>
    const int LeastArrivals = 2;

    /// <param name="flag">What asks; unknown for what has no flag.</param>
    /// <param name="isOpened">It belongs to what the player has just opened, and doesn't wait for them to come home.</param>
    public static bool TryBegin(Call call, TutorialFlag flag, bool isOpened)
    {
        var state = call.Get<TutorialState>(call.Me);
        if (GoesOn(state, flag)) return true;
        if (call.Now < call.EndOf(state.InterruptedAt, Pause)) return false;
        if (!isOpened && state.Arrivals < LeastArrivals && call.Now < call.EndOf(state.InterruptedAt, Absence)) return false;

        Note(call, flag);
        return true;
    }

    /// <summary>The player has read the last page. The pause begins anew.</summary>
    public static void End(Call call) => Note(call, call.Get<TutorialState>(call.Me).InterruptedBy);

    /// <summary>It gave way to the player at the last moment. So it costs no pause, and may come at the next rest.</summary>
    public static void Drop(Call call)
    {
        var state = call.Edit<TutorialState>(call.Me);
        state.InterruptedAt = call.Now - Pause;
        state.InterruptedBy = TutorialFlag.Unknwn;
        state.Arrivals = LeastArrivals;
    }

    public static void CountArrival(Call call)
    {
        if (call.Get<TutorialState>(call.Me).Arrivals < LeastArrivals) call.Edit<TutorialState>(call.Me).Arrivals++;
    }

    public static void BeginSession(Call call)
    {
        var state = call.Edit<TutorialState>(call.Me);
        state.InterruptedBy = TutorialFlag.Unknwn;
        state.Arrivals = 0;
    }

    static void Note(Call call, TutorialFlag flag)
    {
        var state = call.Edit<TutorialState>(call.Me);
        state.InterruptedAt = call.Now;
        state.InterruptedBy = flag;
        state.Arrivals = 0;
    }

    /// <summary>A guide that leads through several screens, or was cut short.</summary>
    static bool GoesOn(TutorialState state, TutorialFlag flag) =>
        flag != TutorialFlag.Unknwn && !state.Done.Contains(flag) && state.InterruptedBy == flag;
}
