/*
 * Runs tweens in stages: Move makes the call of the stage at `at`, advances its tweens together
 * and goes on once none of them runs. Joined tweens are skipped by the loop, so the sequence alone
 * advances them. Killing it with completion finishes the remaining stages through MoveToEnd,
 * killing it without drops the members.
 */
namespace Engine;

/// <summary>Tweens one after another and side by side. Members that are killed drop out, the rest runs on.</summary>
public sealed class Sequence(object owner) : Tween(owner)
{
    readonly List<Stage> stages = [];
    int at;

    /// <summary>Plays a tween after all that was added before.</summary>
    public Sequence Then(Tween tween)
    {
        stages.Add(new(null));
        return Join(tween);
    }

    /// <summary>Plays a tween together with the one added last.</summary>
    public Sequence Join(Tween tween)
    {
        if (tween.Ended) return this;
        // An ended sequence will never advance the tween, which would otherwise run on its own, so
        // it is killed.
        if (Ended)
        {
            tween.Kill();
            return this;
        }

        tween.Join();
        if (stages.Count == 0) stages.Add(new(null));
        stages[^1].Tweens.Add(tween);
        return this;
    }

    /// <summary>Calls after all that was added before.</summary>
    public Sequence Call(Action action)
    {
        stages.Add(new(action));
        return this;
    }

    private protected override double Move(double seconds)
    {
        for (; at < stages.Count; at++)
        {
            var stage = stages[at];
            CallOnce(stage);
            // The tween that ends last decides what is left: in a step of 0.1 s, members with 0.02
            // and 0.07 to go return 0.08 and 0.03, and the next stage gets 0.03.
            var (left, runs) = (seconds, false);
            for (var i = 0; i < stage.Tweens.Count && !Ended; i++)
            {
                if (stage.Tweens[i].Ended) continue;

                var over = stage.Tweens[i].Advance(seconds);
                if (over < 0) runs = true;
                else left = Math.Min(left, over);
            }
            if (runs || Ended) return -1;

            seconds = left;
        }
        return seconds;
    }

    private protected override void MoveToEnd()
    {
        for (; at < stages.Count && !Ended; at++)
        {
            CallOnce(stages[at]);
            for (var i = 0; i < stages[at].Tweens.Count && !Ended; i++) stages[at].Tweens[i].Kill(complete: true);
        }
    }

    private protected override void Drop()
    {
        foreach (var stage in stages)
            foreach (var tween in stage.Tweens.ToArray()) tween.Kill();
    }

    internal override bool RunsFor(object someone) =>
        base.RunsFor(someone) || !Ended && stages.Exists(stage => stage.Tweens.Exists(tween => tween.RunsFor(someone)));

    internal override void KillFor(object someone, bool complete)
    {
        // A matching owner ends the whole sequence, and the loops then do nothing; otherwise just
        // the matching members end.
        base.KillFor(someone, complete);
        for (var i = 0; i < stages.Count && !Ended; i++)
            for (var j = 0; j < stages[i].Tweens.Count && !Ended; j++) stages[i].Tweens[j].KillFor(someone, complete);
    }

    /// <summary>
    /// Clears the call before making it, as Move revisits a stage each frame while its tweens run,
    /// and the callback may itself complete the sequence.
    /// </summary>
    void CallOnce(Stage stage)
    {
        var call = stage.Call;
        stage.Call = null;
        Guarded(call);
    }

    sealed class Stage(Action? call)
    {
        public Action? Call = call;
        public readonly List<Tween> Tweens = [];
    }
}
