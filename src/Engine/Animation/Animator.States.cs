/*
 * Runs the state machine that picks clips, times them and puts them on the nodes. In a normal
 * frame Show comes first: it raises the events passed, follows at most one transition, tells the
 * hooks and writes the pose. Advance then moves the clock, so a new state is shown from its
 * starting time. Step does the two in the opposite order. Play, Fade, Restart and Follow all begin
 * a state through Enter, which resets the clock and the fade together.
 */
namespace Engine;

public partial class Animator
{
    /// <summary>Those set to true are triggers, which the first transition that needs them consumes.</summary>
    readonly Dictionary<string, bool> flags = [];

    ControllerState? state, faded;
    /// <summary>
    /// The time of a looping state grows on past its length and is wrapped only for sampling.
    /// Events up to and including passed have been dealt with.
    /// </summary>
    double time, passed, fadedTime, fadeTime, fadeLength;

    /// <summary>Whether the current state has finished. A missing or empty state counts as finished.</summary>
    public StateNow Now(int layer = 0) => state == null || layer != 0 || Destroyed
        ? new("", 0, 1, false)
        : new(state.Name, Length, Length > 0 ? time / Length : 1, faded != null);

    /// <summary>Restarts a state at a fraction of its length.</summary>
    public void Play(string state, float from = 0, int layer = 0)
    {
        if (layer == 0 && Controller?.Find(state) is { } found) Enter(found, from);
    }

    /// <summary>Starts a state and cross-fades to it over some seconds.</summary>
    public void Fade(string state, float seconds)
    {
        if (Controller?.Find(state) is { } found) Enter(found, 0, seconds);
    }

    public void Set(string name, bool on)
    {
        // A name is on when its key is present; the stored value only tells a trigger from a
        // lasting flag, which is stored as false.
        if (on) flags[name] = false;
        else flags.Remove(name);
    }

    /// <summary>
    /// TryAdd leaves a lasting flag as it is, so triggering it doesn't make it consumable.
    /// </summary>
    public void Trigger(string name) => flags.TryAdd(name, true);

    /// <summary>
    /// Advances the states manually, ignoring their speed, so that loops which step until some progress is reached do end.
    /// </summary>
    public void Step(float seconds)
    {
        if (Destroyed) return;

        Advance(seconds);
        // While a pose or a timeline holds the animator, the clock moves but nothing is written,
        // raised or followed.
        if (On && driving == null && !Timeline.Holds(this)) Show();
    }

    double Length => state?.Clip?.Length ?? 0;

    void Restart()
    {
        if (Controller?.Start is { } start) Enter(start, 0);
        else state = null;
    }

    /// <summary>
    /// A new state during a fade drops the older of the two and fades from the newer one. Without a
    /// fade time, or without a current state, a running fade ends at once.
    /// </summary>
    void Enter(ControllerState next, double from, double fade = 0)
    {
        (faded, fadedTime, fadeTime, fadeLength) = fade > 0 && state != null ? (state, time, 0, fade) : default;
        state = next;
        entered = true;
        // Length already refers to the new state here, so state must be assigned first. From 0.5
        // in a clip of 2 seconds gives 1.
        time = (next.Loop ? from : Math.Min(from, 1)) * Length;
        // So that only what lies exactly at this time counts as passed.
        passed = Math.BitDecrement(time);
    }

    void Advance(double seconds)
    {
        if (state == null) return;

        time = After(state, time, seconds);
        if (faded == null) return;

        fadedTime = After(faded, fadedTime, seconds);
        fadeTime += seconds;
        if (fadeTime >= fadeLength) faded = null;
    }

    static double After(ControllerState state, double time, double seconds)
    {
        time += seconds;
        return state.Loop ? time : Math.Clamp(time, 0, state.Clip?.Length ?? 0);
    }

    void Show()
    {
        // Events come before transitions, so those at the end of a state are raised before it is
        // left. The second call raises those at the very start of the new state.
        RaisePassed();
        if (Follow()) RaisePassed();
        TellHooks();
        // Event methods and hooks run other code, which may have switched the animator off.
        if (state == null || !On) return;

        if (faded != null)
        {
            var (lower, upper) = (puppet!.Borrow(), puppet.Borrow());
            if (faded.Clip != null) puppet.Sample(faded.Clip, Within(faded, fadedTime), lower);
            if (state.Clip != null) puppet.Sample(state.Clip, Within(state, time), upper);
            puppet.Mix(lower, upper, fadeTime / fadeLength, fadeTime * 2 > fadeLength, onlyWritten: false);
            puppet.Return(upper);
            puppet.Write(lower);
            puppet.Return(lower);
        }
        else if (state.Clip != null) puppet!.Show(state.Clip, Within(state, time));
    }

    static double Within(ControllerState state, double time)
    {
        var length = state.Clip!.Length;
        // With a length of 2, a time of 5 becomes 1 and -0.5 becomes 1.5, as Floor rounds down.
        return !state.Loop || length <= 0 ? time : time - Math.Floor(time / length) * length;
    }

    /// <summary>Takes the first transition whose conditions hold.</summary>
    bool Follow()
    {
        if (state == null) return false;

        foreach (var way in Controller!.Ways)
        {
            // An empty From means any state but the target itself; otherwise such a transition
            // would restart its own target while its conditions hold.
            if (way.From == "" ? way.To == state.Name : way.From != state.Name) continue;
            if (!IsOpen(way) || Controller.Find(way.To) is not { } next) continue;

            foreach (var name in way.When)
                if (flags.GetValueOrDefault(name)) flags.Remove(name);
            Enter(next, 0, way.Fade);
            return true;
        }
        return false;
    }

    bool IsOpen(ControllerWay way)
    {
        foreach (var condition in way.When)
        {
            // A state without a clip has length 0, so its "end" holds at once. In a looping state
            // it holds from the end of the first pass on.
            var holds = condition == "end" ? time >= Length
                : condition.StartsWith('!') ? !flags.GetAlternateLookup<ReadOnlySpan<char>>().ContainsKey(condition.AsSpan(1))
                : flags.ContainsKey(condition);
            if (!holds) return false;
        }
        return true;
    }

    void RaisePassed()
    {
        if (state?.Clip is not { Ordered: { Length: > 0 } events } clip || time <= passed) return;

        var played = state;
        var from = passed;
        var to = time;
        // Moved on before anything is raised, so an event method that steps this animator doesn't
        // raise the same events again.
        passed = time;
        var last = played.Loop && clip.Length > 0 ? Math.Floor(to / clip.Length) : 0;
        // Visits each pass that the interval touches. With a length of 2, going from 1.5 to 4.2
        // covers passes 0 to 2, and an event at 0.1 is raised for 2.1 and 4.1.
        for (var pass = played.Loop && clip.Length > 0 ? Math.Max(0, Math.Floor(from / clip.Length)) : 0; pass <= last; pass++)
            foreach (var one in events)
            {
                var at = pass * clip.Length + one.Time;
                if (at <= from || at > to) continue;

                EventCalls.Raise(one, Node);
                // The remaining events belong to a playback that has ended.
                if (state != played || passed != to || !On) return;
            }
    }
}
