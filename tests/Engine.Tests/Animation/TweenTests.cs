/*
 * Checks how tweens and sequences start, run, end and report to those who await them. Callbacks
 * write to a log, the headless phone moves time on frame by frame, and the tests compare the log's
 * order or the values on a node. Creating a tween starts nothing: the first callbacks come with a
 * later step or with a forced completion. The log belongs to the test instance, and xUnit makes a
 * new one for each test case, so it begins empty.
 */
using System.Numerics;
using Engine;

namespace Engine.Tests.Animation;

public class TweenTests
{
    /// <summary>
    /// Length of the usual tween in frames; at 60 frames a second that is 0.1 seconds.
    /// </summary>
    const int Long = 6;

    readonly List<string> heard = [];

    /// <summary>
    /// Notes the end value only when it is exactly 1, so a tween that stops just short of it lacks
    /// "at end" in the log.
    /// </summary>
    Tween<double> Count(object owner, string name, double frames = Long) =>
        Tween.Value(owner, 0, 1, frames / 60, value => { if (value == 1) heard.Add(name + " at end"); })
            .OnStart(() => heard.Add(name + " starts")).OnDone(() => heard.Add(name + " done"));

    /// <summary>
    /// Awaiting a tween gives true if it ran to its end or was completed, and false if it was cut
    /// off.
    /// </summary>
    async Task Follow(string name, Tween tween) => heard.Add($"{name} {(await tween ? "finished" : "cut")}");

    string Heard()
    {
        var all = string.Join(", ", heard);
        heard.Clear();
        return all;
    }

    /// <summary>
    /// Completing a tween that has not begun still gives its start, end and done; killing it then
    /// gives only the cut. Completing one that is over repeats nothing, and one that swings for
    /// ever has no end to go to, so it counts as cut.
    /// </summary>
    public static TheoryData<string, int, string> Ends => new()
    {
        { "let run", Long + 2, "a starts, a at end, a done, awaited finished" },
        { "kill", 2, "a starts, awaited cut" },
        { "complete", 2, "a starts, a at end, a done, awaited finished" },
        { "kill", 0, "awaited cut" },
        { "complete", 0, "a starts, a at end, a done, awaited finished" },
        { "kill owner", 2, "a starts, awaited cut" },
        { "complete owner", 2, "a starts, a at end, a done, awaited finished" },
        { "destroy owner", 2, "a starts, awaited cut" },
        { "hide owner", 2, "a starts, a at end, a done, awaited finished" },
        { "complete", Long + 2, "a starts, a at end, a done, awaited finished" },
        { "complete endless", 2, "a starts, awaited cut" },
    };

    [Theory, MemberData(nameof(Ends))]
    public void A_tween_ends_as_it_is_told(string how, int after, string expected)
    {
        using var phone = Headless.Start();
        var owner = new Node("owner");
        var tween = Count(owner, "a");
        if (how.Contains("endless")) tween.Yoyo();
        Follow("awaited", tween).Forget();
        Assert.Empty(heard);

        for (var i = 0; i < after; i++) phone.Step();
        switch (how)
        {
            case "kill": tween.Kill(); break;
            case "complete" or "complete endless": tween.Kill(complete: true); break;
            case "kill owner": Tween.Kill(owner); break;
            case "complete owner": Tween.Kill(owner, complete: true); break;
            case "destroy owner": owner.Destroy(); break;
            case "hide owner": owner.Active = false; break;
        }
        // Hiding the owner is the one case that leaves the tween running; in the others it must be
        // gone at once, before the next step.
        Assert.Equal(how == "hide owner", Tween.Runs(owner));
        phone.Run(1);
        Assert.Equal(expected, Heard());
    }

    /// <summary>
    /// a takes 6 frames, b runs beside it for 3, and c follows for 6. Played normally b ends first,
    /// but a forced completion ends them in the order they were added. A killed or destroyed member
    /// is left out, and the sequence still finishes.
    /// </summary>
    public static TheoryData<string, int, string> SequenceEnds => new()
    {
        { "let run", 20, "all starts, a starts, b starts, b at end, b done, a at end, a done, call, c starts, c at end, c done, all done, awaited finished" },
        { "kill", 4, "all starts, a starts, b starts, b at end, b done, awaited cut" },
        { "complete", 2, "all starts, a starts, b starts, a at end, a done, b at end, b done, call, c starts, c at end, c done, all done, awaited finished" },
        { "kill a", 2, "all starts, a starts, b starts, b at end, b done, call, c starts, c at end, c done, all done, awaited finished" },
        { "destroy c", 2, "all starts, a starts, b starts, b at end, b done, a at end, a done, call, all done, awaited finished" },
    };

    [Theory, MemberData(nameof(SequenceEnds))]
    public void A_sequence_ends_with_its_members_first(string how, int after, string expected)
    {
        using var phone = Headless.Start();
        Node a = new("a"), b = new("b"), c = new("c");
        var all = new Sequence(this).Then(Count(a, "a")).Join(Count(b, "b", 3)).Call(() => heard.Add("call")).Then(Count(c, "c"))
            .OnStart(() => heard.Add("all starts")).OnDone(() => heard.Add("all done"));
        Follow("awaited", all).Forget();
        for (var i = 0; i < after; i++) phone.Step();
        // A member counts as running while it waits for its turn: c is found after 2 steps, though
        // it would begin only after a's 6 frames.
        Assert.Equal(after < 15, Tween.Runs(c));
        switch (how)
        {
            case "kill": all.Kill(); break;
            case "complete": all.Kill(complete: true); break;
            case "kill a": Tween.Kill(a); break;
            case "destroy c": c.Destroy(); break;
        }
        phone.Run(1);
        Assert.Equal(expected, Heard());
        Assert.False(Tween.Runs(this) || Tween.Runs(c));
    }

    [Fact]
    public void An_empty_sequence_completes_and_its_parts_keep_exact_time()
    {
        using var phone = Headless.Start();
        var done = 0.0;
        new Sequence(this).OnDone(() => heard.Add("empty"));
        var sequence = new Sequence(this);
        // A part lasts 6.6 frames. If each waited for a new frame to begin, ten would take 70
        // frames or 1.167 seconds, beyond the limit of 1.1 plus one frame, so the time left over
        // must pass on to the next part.
        for (var i = 0; i < 10; i++) sequence.Then(Tween.Value(this, 0, 1, 0.11, (double _) => { }));
        sequence.OnDone(() => done = Time.Now);
        Assert.Empty(heard);
        phone.Step();
        var begun = Time.Now;
        // Even an empty sequence waits for the first step, which leaves time to add OnDone after
        // creating it.
        Assert.Equal("empty", Heard());
        phone.Run(2);
        Assert.InRange(done - begun, 1.1 - 1e-6, 1.1 + 1 / 60.0);
    }

    [Fact]
    public void A_tween_reads_its_start_when_its_turn_comes_and_ends_on_the_value_itself()
    {
        using var phone = Headless.Start();
        var node = new Node("node");
        var seen = new List<float>();
        // The step callback gets the new place before the node is moved there, so on the way down
        // from 10.3 the difference is negative.
        node.TweenPosition(new(0.3f, 0, 7), 0.1).Delay(0.1).Ease(Ease.Linear).OnStep(at => seen.Add(at.X - node.Position.X));
        phone.Run(0.05);
        // Moved during the delay. Had the tween read its start when created, x would now stay
        // between 0 and 0.3 and not pass through 4 to 7.
        node.Position = new(10.3f, 0, 7);
        phone.Run(0.11);
        Assert.InRange(node.Position.X, 4, 7);
        Assert.All(seen.Skip(1), step => Assert.True(step < 0));
        phone.Run(0.1);
        // Compared exactly: the target itself must be written, as a float sum from 10.3 down could
        // miss 0.3 slightly.
        Assert.Equal(new(0.3f, 0, 7), node.Position);

        // A tween of no length also leaves the node alone until the next step.
        node.TweenPosition(new(5, 5, 5), 0);
        Assert.Equal(0.3f, node.Position.X);
        phone.Step();
        Assert.Equal(new(5, 5, 5), node.Position);
    }

    [Fact]
    public void A_path_runs_through_its_points_at_even_speed_and_keeps_the_depth()
    {
        using var phone = Headless.Start();
        var node = new Node("node") { Position = new(0, 0, 3) };
        // The legs are 1, 4 and 4 long, so equal time for each would make the steps differ far
        // more than the 1.1 allowed. The points have depth 0, but the node must keep its 3.
        node.TweenPath([new(1, 0, 0), new(5, 0, 0), new(5, 4, 0)], 1);
        phone.Step();
        var (before, most, least) = (node.Position, 0f, 1f);
        while (Tween.Runs(node))
        {
            phone.Step();
            // Arguments are evaluated from left to right, so the first is still the old place when
            // the second overwrites it.
            var step = Vector3.Distance(before, before = node.Position);
            most = Math.Max(most, step);
            least = Math.Min(least, step);
            Assert.Equal(3, before.Z);
        }
        Assert.Equal(new(5, 4, 3), node.Position);
        Assert.InRange(most / least, 1, 1.1f);
    }

    /// <summary>
    /// From 350 to 10 is 20 degrees forward through 360, which is 0 again after the remainder. A
    /// difference of exactly 360 is kept as a full turn and is at 180 halfway.
    /// </summary>
    [Theory, InlineData(350, 10, 0), InlineData(10, 350, 0), InlineData(0, 360, 180), InlineData(90, -90, 0)]
    public void Angles_turn_the_shorter_way_unless_told_a_whole_turn(float from, float to, float halfway)
    {
        using var phone = Headless.Start();
        var node = new Node("node") { Angles = new(0, 0, from) };
        node.TweenAngles(new(0, 0, to), 0.2).Ease(Ease.Linear);
        // Starts the tween, so that the 0.1 seconds after it are exactly half of its 0.2.
        phone.Step();
        phone.Run(0.1);
        Assert.Equal(halfway, node.Angles.Z % 360, 0.01f);
    }

    [Fact]
    public void Every_ease_begins_at_0_and_ends_at_1()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, Easing.At(ease, 0), 3);
            Assert.Equal(1, Easing.At(ease, 1), 3);
            // Eases whose names begin with Out are fast at first, so at 0.3 they must be ahead of
            // a linear one; InOut names do not match.
            if (ease.ToString().StartsWith("Out")) Assert.True(Easing.At(ease, 0.3) > 0.3, ease.ToString());
        }
    }

    [Fact]
    public void Fifty_tweens_allocate_nothing()
    {
        using var phone = Headless.Start();
        // Yoyo keeps all fifty moving, so no tween ends while garbage is counted.
        for (var i = 0; i < 50; i++) new Node("n" + i).TweenPosition(new(1, 2, 3), 1).Yoyo();
        phone.Run(0.2);
        Assert.Equal(0, phone.Garbage());
    }
}
