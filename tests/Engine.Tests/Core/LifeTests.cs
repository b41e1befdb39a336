/*
 * Checks the order in which component hooks run as nodes wake, sleep, are cloned and are
 * destroyed, and what then becomes of references, waits and subscriptions. Speaker adds a line to
 * the static list heard from each of its hooks; Say builds a node that carries one, and Heard
 * returns the lines so far and empties the list, so an assertion sees just what came since the
 * last call. A test starts a Headless phone before it makes nodes, and moves frames on with Step.
 * Tests that compare the whole list clear it first.
 */
using Engine;
using R3;

namespace Engine.Tests.Core;

public class LifeTests
{
    /// <summary>
    /// Static, so lines outlive the test that caused them. xUnit runs the tests of one class one
    /// after another, so they don't mix while running, but leftovers stay until someone clears
    /// them.
    /// </summary>
    static readonly List<string> heard = [];

    sealed class Speaker : Component
    {
        /// <summary>
        /// A clone has this value before its OnCreate runs, which is why the copy of "a" can
        /// already say "a create".
        /// </summary>
        [FromTemplate] public string Says = "";
        [FromTemplate] public Node? Friend;
        [FromTemplate] public List<Node> Friends = [];
        /// <summary>
        /// Let a test act from within a hook. They run after the hook's own line is added, so
        /// whatever they cause is heard behind it.
        /// </summary>
        public Action? Creating, Updating;

        protected override void OnCreate() { heard.Add($"{Says} create"); Creating?.Invoke(); }
        protected override void OnEnable() => heard.Add($"{Says} enable");
        protected override void OnStart() => heard.Add($"{Says} start");
        protected override void OnUpdate() { heard.Add($"{Says} update"); Updating?.Invoke(); }
        protected override void OnLate() => heard.Add($"{Says} late");
        protected override void OnDisable() => heard.Add($"{Says} disable");
        protected override void OnDestroy() => heard.Add($"{Says} destroy");
    }

    /// <summary>
    /// With asleep, the node is inactive before the component is added, so its hooks hold off until
    /// the test sets Active. By then Says and Creating are in place and the create line carries the
    /// name.
    /// </summary>
    static Speaker Say(string name, Node? parent = null, bool asleep = false)
    {
        var node = new Node(name, parent) { Active = !asleep };
        var speaker = node.Add<Speaker>();
        speaker.Says = name;
        return speaker;
    }

    static string Heard()
    {
        var all = string.Join(", ", heard);
        heard.Clear();
        return all;
    }

    [Fact]
    public void Hooks_follow_waking_sleeping_cloning_and_destroying_amid_a_frame()
    {
        using var phone = Headless.Start();
        heard.Clear();
        // Hooks stay silent on a template made outside, even on its active nodes; they begin with
        // its clone.
        var template = new Node("t", outside: true);
        var a = template.Add<Speaker>();
        a.Says = "a";
        var b = new Node("b", template).Add<Speaker>();
        b.Says = "b";
        var hidden = new Node("c", template) { Active = false }.Add<Speaker>();
        hidden.Says = "c";
        Assert.Equal("", Heard());

        var copy = a.Clone();
        Assert.Equal("t(Clone)", copy.Name);
        // A node is both created and enabled before its child is created. The copy of "c" is
        // inactive like its template and says nothing.
        Assert.Equal("a create, a enable, b create, b enable", Heard());

        phone.Step();
        // OnStart comes right before a component's first update, not in a round of its own, while
        // OnLate waits until all updates are done.
        Assert.Equal("a start, a update, b start, b update, a late, b late", Heard());

        // A child destroyed in its parent's update isn't updated any more; one cloned there is started, but updated only next frame.
        var child = copy.Node.Find("b")!;
        copy.Updating = () =>
        {
            // Taken off first, so that the action happens in one frame and not again in later
            // ones.
            copy.Updating = null;
            child.Destroy();
            // The clone is as inactive as its template, so it has to be woken by hand. It lands
            // under a node whose update is running.
            hidden.Clone(copy.Node).Node.Active = true;
        };
        phone.Step();
        Assert.Equal("a update, b disable, b destroy, c create, c enable, c start, a late, c late", Heard());

        copy.Node.Active = false;
        Assert.Equal("a disable, c disable", Heard());
        copy.Node.Destroy();
        // No second disable is heard, since sleeping already gave it. The other "c", cloned along
        // with the template and never woken, was never created and so has no destroy to tell.
        Assert.Equal("a destroy, c destroy", Heard());
    }

    [Fact]
    public void A_parent_can_put_children_to_sleep_while_it_wakes()
    {
        using var phone = Headless.Start();
        heard.Clear();
        var parent = Say("parent", asleep: true);
        Say("child", parent.Node);
        // Runs between the parent's create and enable, before the child's turn. The child must
        // then be skipped, not woken from a list of children made earlier.
        parent.Creating = () => parent.Node.Find("child")!.Active = false;
        parent.Node.Active = true;
        Assert.Equal("parent create, parent enable", Heard());
    }

    [Fact]
    public void Children_that_leave_while_they_wake_keep_no_sibling_asleep()
    {
        using var phone = Headless.Start();
        heard.Clear();
        var parent = Say("parent", asleep: true);
        var elsewhere = new Node("elsewhere");
        var (mover, ender) = (Say("mover", parent.Node), Say("ender", parent.Node));
        Say("last", parent.Node);
        // Both actions change the parent's children while they are being woken: one moves out, the
        // next ends itself. "last" still has to wake, and the mover is enabled because its new
        // parent is active too.
        mover.Creating = () => mover.Node.SetParent(elsewhere);
        // Destroyed within its own OnCreate, it was never enabled, so neither an enable nor a
        // disable is heard.
        ender.Creating = ender.Node.Destroy;
        parent.Node.Active = true;
        Assert.Equal(
            "parent create, parent enable, mover create, mover enable, ender create, ender destroy, last create, last enable", Heard());
    }

    [Fact]
    public void What_waits_on_in_the_midst_of_a_destruction_ends_without_a_word()
    {
        using var phone = Headless.Start();
        var failures = new List<Exception>();
        Loop.Failed += failures.Add;
        var group = new Node("group").Add<Group>();
        var ended = false;
        Fade().Forget(group.Gone);
        phone.Step();
        group.Destroy();
        // No frame passes after Destroy, so the finally block must have run within that call.
        Assert.True(ended);
        Assert.Empty(failures);

        // The tween is given no token and the wait behind it is, so the destruction meets this
        // method at the first await and must not lead to a reported failure.
        async Task Fade()
        {
            try
            {
                await group.TweenAlpha(0, 1);
                await Wait.Seconds(1, group.Gone);
            }
            finally
            {
                ended = true;
            }
        }
    }

    [Fact]
    public void A_hook_that_throws_is_logged_with_its_path_and_the_frame_goes_on()
    {
        using var phone = Headless.Start();
        var lines = new List<string>();
        // Has a name so that the finally block can take off the same handler. Log.Written is
        // static and would go on calling it in later tests.
        void Listen(string line) => lines.Add(line);
        Log.Written += Listen;
        try
        {
            var bad = Say("bad", new Node("room"));
            var good = Say("good");
            bad.Updating = () => throw new InvalidOperationException("oops");
            phone.Step();
            // "bad" was made first and throws in its update, yet "good" is updated in the same
            // frame. Contains is enough here, as the list wasn't cleared at the start.
            Assert.Contains("good update", Heard());
            Assert.Contains("room/bad", Assert.Single(lines));
        }
        finally
        {
            Log.Written -= Listen;
        }
    }

    [Fact]
    public void References_inside_a_clone_point_into_it_and_others_stay()
    {
        using var phone = Headless.Start();
        var outside = new Node("outside");
        var speaker = Say("speaker");
        var inside = new Node("inside", speaker.Node);
        speaker.Friend = inside;
        // One node within the speaker's tree and one beyond it: in the clone the first must become
        // the clone's own child, while the second stays the same node. The list itself must be a
        // new one, or a change to one speaker would reach the other.
        speaker.Friends = [inside, outside];

        var copy = speaker.Clone();
        Assert.Same(copy.Node.Find("inside"), copy.Friend);
        Assert.Equal([copy.Friend!, outside], copy.Friends);
        Assert.NotSame(speaker.Friends, copy.Friends);
    }

    [Fact]
    public void What_is_destroyed_ends_its_subscriptions_and_waits_and_takes_calls_in_silence()
    {
        using var phone = Headless.Start();
        var speaker = Say("speaker");
        var signal = new Signal<int>();
        var sum = 0;
        signal.Subscribe(x => sum += x).AddTo(speaker);
        var wait = WaitForever(speaker.Gone);
        signal.Raise(1);

        speaker.Node.Destroy();
        signal.Raise(2);
        // The first Raise added 1; the second, of 2, came after the destruction ended the
        // subscription, or the sum would be 3.
        Assert.Equal(1, sum);
        Assert.True(wait.IsCanceled);
        Assert.Null(speaker.Live());
        // Changes to a destroyed node or component must pass without an exception, and what is
        // made or cloned under such a node is dead from the start.
        speaker.Node.Active = false;
        speaker.Enabled = false;
        Assert.Null(Say("late", speaker.Node).Live());
        Assert.Null(Say("copied").Clone(speaker.Node).Live());

        // The condition never holds, so cancellation through the token is the one way for this
        // wait to end.
        static async Task WaitForever(CancellationToken gone) => await Wait.Until(() => false, gone);
    }
}
