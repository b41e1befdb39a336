/*
 * Tests the Animator with clips, mixes, state controllers, events and hooks on small node trees
 * built by the helpers below. An animator is given either a pose through Drive or a Controller
 * whose states follow flags and triggers. Curves name their target as a path of nodes followed by
 * a field, and values are written when the phone steps. Headless.Start therefore comes first in
 * tests that need frames, and a result can be read only after a step. One step is a sixtieth of a
 * second, which the expected times rely on.
 */
using System.Numerics;
using Engine;

namespace Engine.Tests.Animation;

public class AnimatorTests
{
    /// <summary>
    /// Records the events it receives; clip events find these methods by name and fill the
    /// parameter from Text or Number.
    /// </summary>
    sealed class Ear : Component
    {
        public readonly List<string> Heard = [];

        public void Clap() => Heard.Add("clap");
        public void Say(string text) => Heard.Add(text);
        public void Count(int number) => Heard.Add($"{number}");
        public void Fail(string text) => throw new InvalidOperationException(text);
    }

    /// <summary>
    /// The curves address these members as face.eyeNo and face.picture, although the field is
    /// private and carries a prefix.
    /// </summary>
    sealed class Face : Component
    {
        [FromTemplate] int m_EyeNo = 1;
        [FromTemplate] public Sprite? Picture { get; set; }

        public int EyeNo => m_EyeNo;
    }

    /// <summary>
    /// Looks at the animator while the tree is still waking. It is added to the room before the
    /// tree exists, so its turn may come before the animator's own.
    /// </summary>
    sealed class Watcher : Component
    {
        public static string Seen = "";

        protected override void OnEnable()
        {
            var animator = Node.Find("tree")!.Get<Animator>()!;
            Seen = animator.Now().Name;
            animator.Fade("fruit", 0);
            animator.Set("ripe", true);
        }
    }

    sealed class Diary : StateHook
    {
        public readonly List<string> Lines = [];

        public override void OnEnter(Animator animator, StateNow state) => Lines.Add("enter " + state.Name);
        public override void OnUpdate(Animator animator, StateNow state) => Lines.Add($"{state.Progress:0.0}");
        public override void OnExit(Animator animator, StateNow state) => Lines.Add("exit " + state.Name);
    }

    static ClipCurve Curve(string of, params (double Time, double Value)[] keys) =>
        new() { Of = of, Keys = [.. keys.Select(key => new ClipKey(key.Time, key.Value))] };

    /// <summary>
    /// One key at time 0 holds its value for the whole second.
    /// </summary>
    static Clip Still(string of, double value) => new(of, 1, [Curve(of, (0, value))]);

    static ControllerState State(string name, Clip? clip, bool loop = false) => new() { Name = name, Clip = clip, Loop = loop };

    /// <summary>
    /// When takes conditions separated by spaces: a flag or trigger, a negated flag with an
    /// exclamation mark, or end. An empty From applies from any state.
    /// </summary>
    static ControllerWay Way(string from, string to, string when, float fade = 0) =>
        new() { From = from, To = to, When = when.Split(' '), Fade = fade };

    static Animator Body(params string[] bones)
    {
        var body = new Node("body");
        foreach (var bone in bones) _ = new Node(bone, body);
        return body.Add<Animator>();
    }

    [Fact]
    public void A_worn_item_follows_its_clip_after_its_parts_moved_to_other_parents()
    {
        using var phone = Headless.Start();
        var avatar = new Node("avatar");
        var bone = new Node("b_B", avatar);
        var item = new Node("item", avatar);
        var part = new Node("b_B@fan", new Node("left_down", item));
        var animator = item.Add<Animator>();
        // The first curve gives the full path, the second only the node's name, and the third a
        // node that doesn't exist yet.
        ClipCurve[] curves =
        [
            Curve("left_down/b_B@fan.position.x", (0, 3)), Curve("b_B@fan.angles.z", (0, 40)), Curve("late.active", (0, 0)),
        ];
        animator.Drive(new ClipPose(new("swing", 1, curves)));
        // Moves the part out of the item; both curves must still reach it, though its path is now
        // a different one.
        part.SetParent(bone);
        phone.Step();
        Assert.Equal((3, 40), (part.Position.X, part.Angles.Z));

        avatar.Active = false;
        // Clearing the position while asleep shows that the pose is written again after waking.
        part.Position = default;
        avatar.Active = true;
        phone.Step();
        Assert.Equal(3, part.Position.X);

        var late = new Node("late", item);
        // The new node is found one step later, and its curve switches it off.
        phone.Step();
        Assert.False(late.Active);

        part.Destroy();
        // A new part takes the name of the destroyed one and has to be picked up in its place,
        // which is given several frames.
        var next = new Node("b_B@fan", new Node("left_down", item)) { Position = new(1, 2, 3) };
        item.Find("left_down")!.Destroy();
        phone.Run(0.1);
        Assert.Equal(40, next.Angles.Z);
    }

    [Fact]
    public void Inputs_of_a_mix_share_fields_by_weight()
    {
        using var phone = Headless.Start();
        var animator = Body("a", "b", "face");
        Node a = animator.Node.Find("a")!, b = animator.Node.Find("b")!;
        var face = animator.Node.Find("face")!.Add<Face>();
        var first = new ClipPose(new("first", 1,
            [Curve("a.position.x", (0, 10)), Curve("a.angles.z", (0, 350)), Curve("face.eyeNo", (0, 2)), Curve("b.scale.x", (0, 5))]));
        var second = new ClipPose(new("second", 1,
            [Curve("a.position.x", (0, 20)), Curve("a.angles.z", (0, 10)), Curve("face.eyeNo", (0, 3)), Curve("b.active", (0, 0))]));
        var mix = new MixPose();
        mix.Connect(0, first);
        mix.Connect(1, second);
        // Position is 0.75 * 10 + 0.25 * 20 = 12.5. Angles go the short way over 360, from 350 a
        // quarter of 20 degrees on to 355. Whole numbers and flags can't be blended and follow the
        // heavier input.
        mix.Weigh(0, 0.75f);
        mix.Weigh(1, 0.25f);
        animator.Drive(mix);
        phone.Step();
        Assert.Equal((12.5f, 355, 2, true), (a.Position.X, a.Angles.Z, face.EyeNo, b.Active));
        // Only the first input scales b. The other quarter of the weight goes to the value the
        // node had before, 1.
        Assert.Equal(0.75f * 5 + 0.25f, b.Scale.X);

        // A paused input keeps its time but still counts in the mix.
        first.Paused = true;
        mix.Speed = 2;
        mix.Weigh(0, 0.25f);
        mix.Weigh(1, 0.75f);
        var before = first.Time;
        phone.Step();
        // With the weights swapped, 350 + 0.75 * 20 passes 360 and gives 5, and the second input
        // now decides eye and flag.
        Assert.Equal((17.5f, 5, 3, false), (a.Position.X, a.Angles.Z, face.EyeNo, b.Active));
        // The second clip ran one frame at normal and one at double speed, 1/60 + 2/60.
        Assert.Equal((before, 3 / 60.0), (first.Time, Math.Round(second.Time, 6)));

        // In a layered mix a higher layer covers the lower ones by its weight instead of sharing
        // with them. At weight 0 it changes nothing; at 1 it gives 100, while the angle it doesn't
        // mention stays at 350.
        var layers = new MixPose(layered: true);
        layers.Connect(0, first);
        layers.Connect(1, new ClipPose(Still("a.position.x", 100)));
        layers.Weigh(0, 1);
        animator.Drive(layers);
        phone.Step();
        Assert.Equal(10, a.Position.X);
        layers.Weigh(1, 1);
        phone.Step();
        Assert.Equal((100, 350), (a.Position.X, a.Angles.Z));
    }

    [Fact]
    public void A_clip_curves_smoothly_without_overshooting_and_jumps_between_flags_and_assets()
    {
        // The curve runs level at 10 between 1 and 1.5, where a smooth curve could easily swing
        // beyond. Using the last value as the lower bound also proves that it never falls on the
        // way up.
        var curve = Curve("a.position.x", (0, 0), (1, 10), (1.5, 10), (3, 2));
        var last = 0.0;
        for (var t = 0.0; t <= 1; t += 0.01)
        {
            Assert.InRange(curve.At(t), last, 10);
            last = curve.At(t);
        }
        // Outside its keys a curve holds the first or last value.
        Assert.Equal((10.0, 2.0, 0.0), (curve.At(1.25), curve.At(9), curve.At(-1)));
        // JumpAt keeps a key's value until the next key is reached, without anything in between.
        Assert.Equal((0.0, 10.0), (curve.JumpAt(0.99), curve.JumpAt(1)));

        // A wheel that turns round and round doesn't halt at the seam.
        Assert.Equal(90, Curve("wheel.angles.z", (0, 0), (1, 360)).At(0.25), 6);

        using var phone = Headless.Start();
        var animator = Body("face");
        var face = animator.Node.Find("face")!.Add<Face>();
        var texture = new Texture(4, 4);
        Sprite open = new(texture, new(0, 0, 4, 4), default), shut = new(texture, new(0, 0, 2, 2), default);
        // For assets the key values are indexes into Assets: 0 is open and 1 is shut.
        var blink = new ClipPose(new("blink", 1, [new() { Of = "face.picture", Keys = [new(0, 0), new(0.5, 1)], Assets = [open, shut] }]));
        animator.Drive(blink);
        phone.Step();
        Assert.Same(open, face.Picture);
        blink.Time = 0.5;
        phone.Step();
        Assert.Same(shut, face.Picture);
    }

    [Fact]
    public void States_follow_flags_triggers_and_their_end()
    {
        using var phone = Headless.Start();
        var animator = Body("a");
        var a = animator.Node.Find("a")!;
        // Hide and Idle follow the show flag, Tap can be entered from anywhere, and it fades back
        // to Idle when its clip ends.
        animator.Controller = new("Hide",
            [State("Hide", Still("a.position.x", 0)), State("Idle", Still("a.position.x", 10), loop: true),
                State("Tap", Still("a.position.x", 20))],
            Way("Hide", "Idle", "show"), Way("Idle", "Hide", "!show"), Way("", "Tap", "tap"), Way("Tap", "Idle", "end", fade: 0.5f));
        Assert.Equal("Hide", animator.Now().Name);
        // A state that doesn't loop stops at progress 1, even after twice its length.
        phone.Run(2);
        Assert.Equal(("Hide", 1), (animator.Now().Name, animator.Now().Progress));

        animator.Set("show", true);
        // A flag takes effect at the next step, not at the moment it is set.
        Assert.Equal("Hide", animator.Now().Name);
        phone.Run(2.5);
        // A looping state goes on counting, so 2.5 means halfway through the third pass.
        Assert.Equal(("Idle", 2.5), (animator.Now().Name, Math.Round(animator.Now().Progress, 6)));

        animator.Trigger("tap");
        phone.Run(0.5);
        Assert.Equal(("Tap", 20), (animator.Now().Name, a.Position.X));
        // Tap ends after 1 second, so 0.25 of the 0.5 seconds of fading have passed, and the
        // position is about halfway from 20 to 10.
        phone.Run(0.75);
        Assert.Equal(("Idle", true), (animator.Now().Name, animator.Now().Fading));
        Assert.InRange(a.Position.X, 14, 16);
        phone.Run(0.5);
        Assert.Equal((false, 10), (animator.Now().Fading, a.Position.X));

        // Asleep it forgets its flags, but takes new ones.
        animator.Node.Active = false;
        animator.Node.Active = true;
        phone.Step();
        Assert.Equal("Hide", animator.Now().Name);
        animator.Node.Active = false;
        animator.Set("show", true);
        animator.Node.Active = true;
        phone.Step();
        Assert.Equal("Idle", animator.Now().Name);

        animator.Enabled = false;
        a.Position = new(5, 0, 0);
        // A disabled animator writes nothing, so the position set by hand stays.
        phone.Run(0.5);
        Assert.Equal(5, a.Position.X);
    }

    [Fact]
    public void A_waking_tree_has_its_default_states_before_any_hook()
    {
        using var phone = Headless.Start();
        // Built inactive, so that the watcher and the animator wake together when the room is
        // switched on.
        var room = new Node("room") { Active = false };
        room.Add<Watcher>();
        var animator = new Node("tree", room).Add<Animator>();
        animator.Controller = new("wait",
            [State("wait", Still("a.scale.x", 2)), State("fruit", Still("a.scale.x", 3)), State("ripe", null)],
            Way("fruit", "ripe", "ripe"));
        room.Active = true;
        // The watcher already finds the default state and can fade away from it, and that fade
        // isn't overwritten when waking ends.
        Assert.Equal(("wait", "fruit"), (Watcher.Seen, animator.Now().Name));
        phone.Step();
        // The flag set during waking counts from the next step. A state without a clip is at
        // progress 1 right away.
        Assert.Equal(("ripe", 1), (animator.Now().Name, animator.Now().Progress));
    }

    [Fact]
    public void Stepping_by_hand_reaches_any_progress()
    {
        using var phone = Headless.Start();
        var animator = Body("a");
        animator.Controller = new("", [State("empty", null), State("fall", new("fall", 1, [Curve("a.position.y", (0, 0), (1, -10))]))]);
        foreach (var (state, reached) in new[] { ("empty", 1f), ("fall", 0.5f), ("nowhere", 0.8f) })
        {
            // Playing an unknown state changes nothing: fall goes on from about 0.5 up to 0.8.
            animator.Play(state);
            if (state != "nowhere") Assert.Equal(state == "empty" ? 1 : 0, animator.Now().Progress);
            while (animator.Now().Progress < reached) animator.Step(0.016f);
            // Stops the frames from moving the state, whereas Step still does in the following
            // rounds.
            animator.Speed = 0;
        }
        // A step of 0.016 can pass 0.8 only by less than its own size.
        Assert.InRange(animator.Now().Progress, 0.8, 0.82);
        var y = animator.Node.Find("a")!.Position.Y;
        Assert.InRange(y, -10, -7);
        phone.Run(0.5);
        Assert.Equal(y, animator.Node.Find("a")!.Position.Y);
        animator.Node.Destroy();
        // A destroyed animator reports 1, so a loop that waits for progress like the one above
        // comes to an end.
        Assert.Equal(1, animator.Now().Progress);
    }

    [Fact]
    public void States_call_methods_named_like_their_events_once_a_pass()
    {
        using var phone = Headless.Start();
        var animator = Body();
        var ear = animator.Node.Add<Ear>();
        // The list isn't in order of time, but the calls are. Unknown has no method to meet,
        // Destroy must not remove the component, and the exception from Fail must not keep later
        // events back.
        ClipEvent[] events =
        [
            new() { Time = 0.9, Name = "Say", Text = "end" }, new() { Time = 0, Name = "Clap" },
            new() { Time = 0.5, Name = "Count", Number = 7 },
            new() { Time = 0.5, Name = "Unknown" }, new() { Time = 0.5, Name = "Destroy" },
            new() { Time = 0.6, Name = "Fail", Text = "oops" },
        ];
        var clip = new Clip("talk", 1, [], events);
        animator.Controller = new("talk", [State("talk", clip, loop: true)]);
        // The second pass has come to 0.7, so it adds clap and 7 but not yet end.
        phone.Run(1.7);
        Assert.Equal(["clap", "7", "end", "clap", "7"], ear.Heard);
        ear.Heard.Clear();
        // Starting at 0.5 calls the event at exactly that time and skips the one at 0.
        animator.Play("talk", 0.5f);
        phone.Step();
        Assert.Equal(["7"], ear.Heard);

        ear.Heard.Clear();
        // Events belong to states; the same clip driven as a pose calls none.
        animator.Drive(new ClipPose(clip));
        phone.Run(1);
        Assert.Empty(ear.Heard);
        Assert.NotNull(animator.Live());
    }

    [Fact]
    public void Hooks_watch_their_state()
    {
        using var phone = Headless.Start();
        var animator = Body();
        // The clip lasts two frames, so progress goes 0.5, 1.0 and then stays. The frame in which
        // a state is entered gives no update, which is why nothing follows the second enter.
        animator.Controller = new("a", [new() { Name = "a", Clip = new("a", 1 / 30.0, []), Hook = new Diary() }, State("b", null)]);
        for (var i = 0; i < 4; i++) phone.Step();
        animator.Play("b");
        phone.Step();
        animator.Play("a");
        phone.Step();
        Assert.Equal(["enter a", "0.5", "1.0", "1.0", "exit a", "enter a"], animator.Hook<Diary>()!.Lines);
    }

    /// <summary>
    /// The last three names match no field that can be written. They must be ignored without an
    /// error, and the switch gives 0 for them.
    /// </summary>
    [Theory]
    [InlineData("a.color.a", 0.5, 0.5)]
    [InlineData("a.image.enabled", 0, 0)]
    [InlineData("a.Image.amount", 0.25, 0.25)]
    [InlineData("a.fill", 3, 3)]
    [InlineData("a.shift.y", -7, -7)]
    [InlineData("a.order", 2, 2)]
    [InlineData("a.nothing", 1, 0)]
    [InlineData("a.color.x", 1, 0)]
    [InlineData("a.sortLayer", 1, 0)]
    public void Any_template_field_can_be_written(string field, double value, double expected)
    {
        using var phone = Headless.Start();
        var body = new Node("body");
        var image = new Box("a", body).Add<Image>();
        body.Add<Animator>().Drive(new ClipPose(new("clip", 1, [Curve(field, (0, value))])));
        phone.Step();
        Assert.Equal(expected, field switch
        {
            "a.color.a" => image.Color.A,
            "a.image.enabled" => image.Enabled ? 1 : 0,
            "a.Image.amount" => image.Amount,
            "a.fill" => (int)image.Fill,
            "a.shift.y" => image.Box.Shift.Y,
            "a.order" => image.Order,
            _ => 0,
        });
        // Writing alpha must leave the other parts of the colour as they were.
        Assert.Equal(1, image.Color.R);
    }

    [Fact]
    public void Two_avatars_and_fifty_tweens_allocate_nothing()
    {
        using var phone = Headless.Start();
        for (var avatar = 0; avatar < 2; avatar++)
        {
            var names = Enumerable.Range(0, 120).Select(i => "bone" + i).ToArray();
            var animator = Body(names);
            // 120 bones with three curves each make 360 curves a clip, and both avatars mix two
            // such clips.
            Clip Dance(string name, int seed) => new(name, 2, [.. names.SelectMany((bone, i) => new[]
            {
                Curve(bone + ".angles.z", (0, 0), (0.5, i + seed), (1.2, -i), (2, 0)),
                Curve(bone + ".position.x", (0, 0), (1, seed), (2, 0)),
                Curve(bone + ".position.y", (0, 0), (1, i), (2, 0)),
            })]);
            var mix = new MixPose();
            mix.Connect(0, new ClipPose(Dance("walk", 10)));
            mix.Connect(1, new ClipPose(Dance("run", 20)));
            mix.Weigh(0, 0.5f);
            mix.Weigh(1, 0.5f);
            animator.Drive(mix);
        }
        // No flag is set, so ready and busy are both unmet and the conditions of these ways have
        // to be looked at again in each frame.
        var (idle, show) = (new ControllerState { Name = "idle", Loop = true }, new ControllerState { Name = "show" });
        Body("hand").Controller = new("idle", [idle, show], new ControllerWay { From = "idle", To = "show", When = ["ready", "!busy"] },
            new ControllerWay { From = "idle", To = "show", When = ["!idle", "busy"] });
        for (var i = 0; i < 50; i++) new Node("tweened").TweenPosition(new(1, 2, 3), 1).Yoyo();
        // Gives one-time allocations half a second to happen; the first TakeStats then discards
        // them.
        phone.Run(0.5);

        phone.TakeStats();
        phone.Run(1);
        // The median ignores a rare frame that allocates, but a steady allocation in each frame
        // would show.
        Assert.Equal(0, phone.TakeStats().MedianBytes);
    }
}
