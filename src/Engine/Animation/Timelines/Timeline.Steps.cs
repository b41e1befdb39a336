/*
 * Moves timelines forward: for each enabled, playing one, StepAll calls Step, which fires the cues
 * up to the current time through Pass, shows the clips there and only then adds the frame's delta
 * for the next step. Cues before `next` are done with, and `passed` is the time up to which they
 * were handled. Seeking, stopping and setting the speed to 0 raise `turns`, which tells Pass that
 * a callback has interfered.
 */
namespace Engine;

public partial class Timeline
{
    /// <summary>The timelines between Play and Stop.</summary>
    static readonly List<Timeline> held = [];

    double passed;
    bool arrived;
    int next, turns;

    internal static void StepAll()
    {
        for (var i = 0; i < held.Count; i++)
        {
            var timeline = held[i];
            if (timeline.On && timeline.Playing) timeline.Step();
            // A callback that stops its timeline removes it from the list and the next one slides
            // into index i, so stepping back keeps that one from being skipped.
            if (i < held.Count && held[i] != timeline) i--;
        }
        held.RemoveAll(static timeline => timeline.Destroyed);
    }

    /// <summary>Whether a timeline moves the animator, so that nothing else may.</summary>
    internal static bool Holds(Animator animator)
    {
        foreach (var timeline in held)
            foreach (var track in timeline.tracks)
                if (track.Target == animator && !track.Silent && !timeline.Destroyed) return true;
        return false;
    }

    void Arrive()
    {
        passed = time;
        arrived = true;
    }

    void Step()
    {
        var end = Duration;
        time = Math.Min(time, end);
        var undisturbed = Pass(time);
        if (!Playing) return;

        Show();
        // If Pass was cut short, cues may be left or the time moved, so this step doesn't declare
        // the end.
        if (undisturbed && time >= end && speed != 0)
        {
            Playing = false;
            Stopped.Raise(default);
        }
        else time += Engine.Time.Delta * speed;
    }

    /// <summary>
    /// Fires the cues that were passed. False when one has stopped, paused or moved the timeline, which drops the remaining ones.
    /// </summary>
    bool Pass(double to)
    {
        var turn = turns;
        // After a start or seek `to` can equal `passed`, yet cues at that very moment must fire.
        // Otherwise standing still or running backwards fires none.
        var moves = arrived || to > passed;
        if (arrived)
        {
            arrived = false;
            next = Array.FindIndex(cues, cue => cue.Time >= passed);
            if (next < 0) next = cues.Length;
            Silence();
        }

        time = passed;
        foreach (var (track, span) in spans)
        {
            // A span begun before the current time has its Enter cue behind it, so after a seek or
            // an unmute it is entered here; one starting right now is left to its cue.
            if (track.Silent) span.Leave();
            else if (!span.Entered && span.Start < passed && span.End > passed) Enter(span);
            if (turn != turns) return false;
        }

        while (moves && next < cues.Length && cues[next].Time <= to)
        {
            var cue = cues[next++];
            if (cue.Track is { Silent: true }) continue;

            // Callbacks see the cue's own time, not the frame's, and a sound entered by its cue
            // starts at its beginning.
            time = passed = cue.Time;
            Call(cue);
            if (turn != turns) return false;
        }
        time = passed = to;
        return true;
    }

    void Call(in Cue cue)
    {
        switch (cue.Kind)
        {
            case CueKind.Enter: Enter(cue.Span!); break;
            case CueKind.Leave when cue.Span!.Entered:
                cue.Span.Leave();
                if (cue.Span.Action is { } action) Guarded(() => action.OnLeave(this));
                break;
            case CueKind.Marker:
                var text = cue.Marker!.Text;
                foreach (var component in Node.Present)
                    if (component is IMarkerReceiver receiver) Guarded(() => receiver.Receive(text));
                break;
            case CueKind.Event or CueKind.LastEvent when cue.Track!.Target.Live() is { On: true } target:
                EventCalls.Raise(cue.Event!, target.Node);
                break;
        }
    }

    void Enter(Span span)
    {
        span.Enter(time, Node.Get<AudioSource>());
        if (span.Action is { } action) Guarded(() => action.OnEnter(this));
    }

    void Silence()
    {
        foreach (var (_, span) in spans) span.Leave();
    }

    void Show()
    {
        var at = time;
        foreach (var track in tracks)
            if (!track.Silent && track.Target is { On: true } target && track.At(at) is { } span)
                target.Puppet.Show(span.Clip!, span.ClipTime(at));
    }

    void Guarded(Action call)
    {
        try
        {
            call();
        }
        catch (Exception failure)
        {
            Log.Error($"{Node.Path}: a timeline's call failed: {failure}");
        }
    }
}
