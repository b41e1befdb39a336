/*
 * Checks how a Timeline calls markers, span actions and clip events, and how it shares an Animator
 * with other writers. Most tests build their scene with Stage, move time on with the headless
 * phone and compare the text from Heard, which lists the calls in the order they came. The log
 * behind it is static and shared by the tests, so a test must begin by clearing it, through Stage
 * or by hand.
 */
using Engine;
using R3;

namespace Engine.Tests.Animation;

public class TimelineTests
{
    /// <summary>
    /// Static so that the nested Ear and Tell can write to it. A new test instance does not empty
    /// it.
    /// </summary>
    static readonly List<string> heard = [];

    /// <summary>
    /// Sits on two nodes in Stage: on the timeline's node it receives markers, on the body, next to
    /// the Animator, clip events that name Say.
    /// </summary>
    sealed class Ear : Component, IMarkerReceiver
    {
        /// <summary>
        /// Runs inside the marker call, which lets a test change the timeline while it is still
        /// working through a frame.
        /// </summary>
        public Action<string>? Then;

        public void Receive(string text)
        {
            heard.Add(text);
            Then?.Invoke(text);
        }

        public void Say(string text) => heard.Add(text);
    }

    sealed class Tell : SpanAction
    {
        public override void OnPlay(Timeline timeline) => heard.Add("play " + Span.Name);
        public override void OnEnter(Timeline timeline) => heard.Add($"enter {Span.Name} at {timeline.Time:0.##}");
        public override void OnLeave(Timeline timeline) => heard.Add($"leave {Span.Name} at {timeline.Time:0.##}");
    }

    static Span Part(string name, double start, double length, SpanAction? action = null, Clip? clip = null) =>
        new() { Name = name, Start = start, Length = length, Action = action, Clip = clip };

    /// <summary>
    /// Builds a new clip at each use. It moves a from 0 to 10 in one second, so x is ten times the
    /// clip time, and its event, having no time set, comes at 0.
    /// </summary>
    static Clip Walk =>
        new("walk", 1, [new() { Of = "a.position.x", Keys = [new(0, 0), new(1, 10)] }], new ClipEvent { Name = "Say", Text = "step" });

    static (Timeline Timeline, Node Part) Stage(TimelineAsset asset)
    {
        heard.Clear();
        var body = new Node("body");
        var part = new Node("a", body);
        var timeline = new Node("stage").Add<Timeline>();
        timeline.Node.Add<Ear>();
        timeline.Stopped.Subscribe(_ => heard.Add("stopped"));
        timeline.Asset = asset;
        body.Add<Ear>();
        // Only assets with a Pelorin1 track get an Animator; Find also reaches it inside another
        // track.
        if (timeline.Find("Pelorin1") is { } track) timeline.Bind(track, body.Add<Animator>());
        return (timeline, part);
    }

    /// <summary>
    /// Empties the log as it reads it, so the next call returns only what came since.
    /// </summary>
    static string Heard()
    {
        var all = string.Join(", ", heard);
        heard.Clear();
        return all;
    }

    static Marker At(double time, string text) => new() { Time = time, Text = text };

    /// <summary>
    /// The scene has x from 1.5 to 2.5 and markers at 0, 1, 2 and 3. A jump is silent about what it
    /// skips but calls what it lands on: from 0.5 to 2 drops "one", enters x at 2 and calls "two".
    /// A jump to 2.7 skips x whole, with neither enter nor leave. Jumping back lets a marker be
    /// heard again, and muting the track silences x but not the markers.
    /// </summary>
    public static TheoryData<string, string> Courses => new()
    {
        { "play", "play x, zero, one, enter x at 1.5, two, leave x at 2.5, end, stopped" },
        { "play; run 0.5; jump 2; run 9", "play x, zero, enter x at 2, two, leave x at 2.5, end, stopped" },
        { "play; run 0.5; jump 2.7; run 9", "play x, zero, end, stopped" },
        { "play; run 1.2; jump 0.9; run 0.2", "play x, zero, one, one" },
        { "jump 1; play; run 0.1", "play x, one" },
        { "play; run 2.7; jump 2.2; run 0.1", "play x, zero, one, enter x at 1.5, two, leave x at 2.5, enter x at 2.2" },
        { "play; run 0.5; hold 2; run 0.5", "play x, zero, enter x at 2, two" },
        { "play; run 0.5; speed 0; run 9; speed 1; run 0.6", "play x, zero, one" },
        { "play; run 0.5; stop; run 9", "play x, zero, stopped" },
        { "play; run 9; play; run 0.5", "play x, zero, one, enter x at 1.5, two, leave x at 2.5, end, stopped, play x, zero" },
        { "mute; play", "zero, one, two, end, stopped" },
        { "play; run 0.5; jump 3; run 0.1", "play x, zero, end, stopped" },
    };

    [Theory, MemberData(nameof(Courses))]
    public void What_is_passed_is_called_and_what_is_leapt_over_stays_silent(string course, string expected)
    {
        using var phone = Headless.Start();
        // The markers are given out of order on purpose; they must still be called by time.
        var (timeline, _) =
            Stage(new([new Track("Control", Part("x", 1.5, 1, new Tell()))], At(2, "two"), At(0, "zero"), At(1, "one"), At(3, "end")));
        // A course without a run of its own gets 9 seconds at the end, enough to play the whole
        // timeline.
        foreach (var step in (course + (course.Contains("run") ? "" : "; run 9")).Split("; "))
        {
            var value = step.Contains(' ') ? float.Parse(step.Split(' ')[1], System.Globalization.CultureInfo.InvariantCulture) : 0;
            switch (step.Split(' ')[0])
            {
                case "play": timeline.Play(); break;
                case "stop": timeline.Stop(); break;
                case "mute": timeline.Find("Control")!.Muted = true; break;
                case "run": phone.Run(value); break;
                case "jump": timeline.Time = value; break;
                case "speed": timeline.Speed = value; break;
                case "hold":
                    // Setting the same time again for 30 frames must call the marker there once
                    // only.
                    for (var i = 0; i < 30; i++)
                    {
                        timeline.Time = value;
                        phone.Step();
                    }
                    break;
            }
        }
        Assert.Equal(expected, Heard());
    }

    [Fact]
    public void A_loop_repeats_its_span_and_never_shows_what_lies_behind()
    {
        using var phone = Headless.Start();
        // Two keys at 1 make x leap from 0 to 99 there, so a single frame drawn behind the loop's
        // end would show.
        var clip = new Clip("two", 2, [new() { Of = "a.position.x", Keys = [new(0, 0), new(1, 0), new(1, 99), new(2, 99)] }]);
        var (timeline, part) = Stage(new(
            [new("Pelorin1", Part("two", 0, 2, null, clip)), new("Control", Part("loop", 0.5, 0.5, new LoopSpan { Loop = 3 }))],
            At(1, "after"), At(0.7, "in")));
        timeline.Play();
        while (heard.Count < 4)
        {
            phone.Step();
            // The loop span ends at 1, just where "after" and the leap lie. Until the third pass
            // is over, neither may come through.
            if (!heard.Contains("after")) Assert.Equal(0, part.Position.X);
        }
        Assert.Equal("in, in, in, after", Heard());
        phone.Run(2);

        timeline.Play();
        phone.Run(0.9);
        // Jumping out of the loop span must not send time back: a return to 0.6 would call "in" a
        // second time. That "in" is heard at all on this run also needs the count to restart with
        // Play.
        timeline.Time = 1.1;
        phone.Run(2);
        Assert.Equal("stopped, in, stopped", Heard());
    }

    [Fact]
    public void A_marker_that_holds_the_timeline_drops_nothing_of_what_follows()
    {
        using var phone = Headless.Start();
        // Both markers fall between the frames at 0.5 and 0.517, so the hold comes in the middle
        // of a frame that still has "next" to call.
        var (timeline, part) =
            Stage(new([new("Pelorin1", Part("", 0, 1, null, Walk), Part("", 1, 1, null, Walk))], At(0.505, "stop"), At(0.506, "next")));
        timeline.Node.Get<Ear>()!.Then = text => timeline.Speed = text == "stop" ? 0 : 1;
        timeline.Play();
        phone.Run(1);
        // Time stands at the marker itself, not at the frame's end, and "next" waits until the
        // speed is set again.
        Assert.Equal((0.505, "step, stop"), (timeline.Time, Heard()));
        Assert.InRange(part.Position.X, 5, 5.2f);
        Assert.True(timeline.Playing);

        timeline.Speed = 1;
        phone.Run(0.7);
        Assert.Equal("next, step", Heard());
        phone.Run(9);
        Assert.Equal((10, "stopped"), (part.Position.X, Heard()));
    }

    [Fact]
    public void One_writes_an_animator_at_a_time()
    {
        using var phone = Headless.Start();
        var (timeline, part) = Stage(new([new("Long", [new Track("Pelorin1", Part("", 0, 1, null, Walk))])]));
        var animator = part.Parent!.Get<Animator>()!;
        // Its event at 0.5 would put "state" in the log if the controller's clip ran on while the
        // timeline has the animator.
        var still = new Clip(
            "still", 1, [new() { Of = "a.position.x", Keys = [new(0, -1)] }], new ClipEvent { Time = 0.5, Name = "Say", Text = "state" });
        animator.Controller = new("s", [new() { Name = "s", Clip = still, Loop = true }]);
        phone.Run(0.1);
        Assert.Equal(-1, part.Position.X);

        timeline.Play();
        phone.Run(5);
        // The last pose stays after the timeline has ended by itself: x is 10, not the
        // controller's -1, and "state" was not heard in five seconds.
        Assert.Equal((10, "step, stopped", false), (part.Position.X, Heard(), timeline.Playing));
        Assert.InRange(animator.Now().Progress, 0, 0.2);

        timeline.Stop();
        var driving = new ClipPose(new("drive", 1, [new() { Of = "a.position.x", Keys = [new(0, 7)] }]));
        animator.Drive(driving);
        phone.Step();
        Assert.Equal(7, part.Position.X);

        // Muting the outer track also mutes Pelorin1 inside it, so the driven pose keeps the
        // animator though the timeline plays.
        timeline.Find("Long")!.Muted = true;
        timeline.Play();
        phone.Step();
        Assert.Equal(7, part.Position.X);
        // With nothing driving it, the animator goes back to its controller's state.
        animator.Drive(null);
        phone.Step();
        Assert.Equal(-1, part.Position.X);
    }

    [Fact]
    public void Tracks_and_actions_belong_to_the_instance_and_a_clone_moves_its_own_body()
    {
        using var phone = Headless.Start();
        heard.Clear();
        var asset = new TimelineAsset([new("Pelorin1", Part("", 0, 1, null, Walk)), new("Control", Part("x", 0, 1, new Tell()))]);
        var template = new Node("movie", outside: true);
        var body = new Node("body", template);
        _ = new Node("a", body);
        var timeline = new Timeline();
        template.Attach(timeline);
        var animator = new Animator();
        body.Attach(animator);
        timeline.Asset = asset;
        // The bind names the template's own animator; each clone must end up with the one in its
        // own body.
        timeline.Binds = [new() { Track = "Pelorin1", To = animator }];

        Node one = template.Clone(), two = template.Clone();
        one.Get<Timeline>()!.Find("Control")!.Muted = true;
        one.Get<Timeline>()!.Play();
        phone.Run(2);
        Assert.Equal((10, 0), (one.Find("body/a")!.Position.X, two.Find("body/a")!.Position.X));
        Assert.False(two.Get<Timeline>()!.Find("Control")!.Muted);
        // The clones share one asset, yet each needs its own action, since an action such as
        // LoopSpan keeps a count while playing.
        Assert.NotSame(one.Get<Timeline>()!.Find("Control")!.Spans[0].Action, two.Get<Timeline>()!.Find("Control")!.Spans[0].Action);
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        using var phone = Headless.Start();
        var (timeline, _) = Stage(new([new("Pelorin1", Part("", 0, 9, null, Walk))], At(9, "end")));
        timeline.Play();
        // Half a second gets past the start and the clip's event at 0, and the end at 9 is far
        // off, so only steady frames are left.
        phone.Run(0.5);
        Assert.Equal(0, phone.Garbage());
    }

    [Theory]
    [InlineData(false, 10, "step")]
    [InlineData(true, 5, "step, step, step")]
    public void A_looping_span_repeats_its_clip_and_its_events_until_it_ends(bool loop, float lastPlace, string events)
    {
        using var phone = Headless.Start();
        var (timeline, part) = Stage(new([new("Pelorin1", new Span { Length = 2.5, Clip = Walk, Loop = loop })]));

        timeline.Play();
        phone.Run(3);

        Assert.Equal(lastPlace, part.Position.X, 0.01f);
        Assert.Equal(events + ", stopped", Heard());
    }
}
