/*
 * Checks how a spring bone swings after its carrier moves, turns, grows or sleeps. Hang builds a
 * carrier with a SpringManager and one bone, a test changes the carrier and lets frames pass on
 * the headless phone, and Tip reads where the bone's end has got to. The bone reacts while frames
 * pass, so a step before the change lets it settle and a step after it shows the effect. xUnit
 * makes a new instance for each case, so no case sees the nodes of another.
 */
namespace Client.Tests.Avatar;

using System.Numerics;
using Client.Tests.Framework;
using Engine;
using R3;
using Varnel.Ostrel.Avatar;

/// <summary>A bone of length 1 that points to the right at rest.</summary>
public sealed class SpringTests : IDisposable
{
    readonly Headless phone = Headless.Start();

    public void Dispose() => phone.Dispose();

    /// <summary>
    /// Both arguments are raw XML attributes that are pasted into the tags. The manager finds its
    /// bone by the name "bone", so that name has to stay the same in both places.
    /// </summary>
    Node Hang(string bone = "", string carrier = "") => phone.Load<Node>($"""
        <Node name="carrier" {carrier}>
          <SpringManager springBones="bone"/>
          <SpringBone name="bone" {bone}><Node name="tip" position="1 0"/></SpringBone>
        </Node>
        """).Clone();

    /// <summary>
    /// Subtracting the carrier's position removes its movement but keeps its turn and scale: at
    /// rest this is (1, 0, 0), and (-1, 0, 0) for a mirrored carrier.
    /// </summary>
    static Vector3 Tip(Node carrier) => carrier.Find("bone/tip")!.WorldPosition - carrier.WorldPosition;

    [Theory]
    [InlineData("", 1)]
    [InlineData("""scale="-1 1 1" """, -1)]
    [InlineData("""angles="0 180 0" """, -1)]
    public void A_tip_lags_behind_its_carrier_and_comes_back_whichever_way_it_faces(string facing, int side)
    {
        var carrier = Hang(carrier: facing);
        phone.Step();

        // A tip that stayed behind completely would be at -0.5 and one that followed stiffly at 0,
        // so the range below asks for a clear lag.
        carrier.Position = new(0, 0.5f, 0);
        phone.Step();
        Assert.InRange(Tip(carrier).Y, -0.5f, -0.3f);

        phone.Run(2);
        Assert.Equal(side, Tip(carrier).X, 0.01f);
        Assert.Equal(0, phone.Garbage());
    }

    [Theory]
    [InlineData(-1, 0, false)]
    [InlineData(1, 180, false)]
    [InlineData(1, 180, true)]
    public void A_tip_comes_along_when_its_carrier_twirls_or_turns_round(int width, int turn, bool resumes)
    {
        var carrier = Hang();
        phone.Run(0.2);

        (carrier.Scale, carrier.Angles) = (new(width, 1, 1), new(0, turn, 0));
        // A reset straight after the turn must lead to the same place as no reset.
        if (resumes) carrier.Get<SpringManager>()!.ResetBoneParams();
        phone.Step();

        Assert.Equal(-1, Tip(carrier).X, 0.01f);
    }

    [Fact]
    public void What_hangs_from_an_outstretched_hand_hangs_on_when_its_carrier_turns_round()
    {
        // Without stiffness the force pulls the tip straight below the bone, to -1. A half turn
        // about the upright axis must leave that height alone.
        var carrier = Hang("""position="1 0" stiffnessForce="0" springForce="0 -0.1 0" """);
        phone.Run(2);

        carrier.Angles = new(0, 180, 0);
        phone.Step();

        Assert.Equal(-1, Tip(carrier).Y, 0.01f);
    }

    [Fact]
    public void A_tip_keeps_its_angle_while_its_carrier_grows_fast()
    {
        var carrier = Hang("""angles="45" """, """scale="0.1" """);
        phone.Step();

        // Six steps take the scale from 0.1 to about 1.14. At 45 degrees X and Y stay equal at any
        // size, so a difference means that the angle has slipped.
        for (; carrier.Scale.X < 1; carrier.Scale *= 1.5f) phone.Step();

        Assert.Equal(Tip(carrier).Y, Tip(carrier).X, 0.01f);
    }

    [Theory]
    [InlineData("")]
    [InlineData("""scale="-1 1 1" """)]
    [InlineData("""angles="0 180 0" """)]
    public void A_floating_bone_rises_whichever_way_it_faces(string facing)
    {
        var carrier = Hang("""floatingForce="0.5" """, facing);

        phone.Run(2);

        // The force of 0.5 is expected to settle the bone at 45 degrees, which puts the tip at
        // about 0.71.
        Assert.Equal(MathF.Sin(MathF.PI / 4), Tip(carrier).Y, 0.01f);
    }

    [Fact]
    public void A_bone_that_arrives_late_in_a_frame_begins_at_rest()
    {
        Node? carrier = null;
        var template = Hang(carrier: """angles="90" """);
        // The clone is made once, in the middle of the first frame. Its bone is turned by 90
        // degrees, so at rest the tip points up.
        using var frames = Observable.EveryUpdate().Subscribe(_ => carrier ??= template.Clone());

        phone.Step();

        Assert.Equal(1, Tip(carrier!).Y, 0.01f);
    }

    [Theory]
    [InlineData(0.5f, true)]
    [InlineData(5, false)]
    public void A_bone_that_is_moved_asleep_or_in_one_leap_begins_at_rest(float way, bool asleep)
    {
        var carrier = Hang();
        phone.Step();
        // Asleep, even a move of 0.5 must cause no lag, though it does when awake. The leap of 5
        // is made awake.
        carrier.Active = !asleep;
        carrier.Position = new(0, way, 0);
        carrier.Active = true;

        phone.Step();

        Assert.Equal(0, Tip(carrier).Y, 0.01f);
    }

    [Fact]
    public void A_bone_that_grows_out_of_nothing_hangs_as_before()
    {
        var carrier = Hang("""springForce="0 -0.02 0" """);
        // At scale zero the bone has no length and so no direction that could be measured; it must
        // still find its way back.
        carrier.Scale = Vector3.Zero;
        phone.Run(0.1);

        carrier.Scale = new(0.2f);
        phone.Step();
        Assert.Equal(0, Tip(carrier).Y, 0.1f);

        carrier.Scale = Vector3.One;
        phone.Run(2);
        Assert.Equal(-0.2f, Tip(carrier).Y, 0.03f);
    }

    [Fact]
    public void A_collider_holds_a_heavy_tip_up()
    {
        // Both carriers stand at the origin above the same ball, so isColliderTarget alone makes
        // the difference.
        phone.Load<Node>("""<SpringCollider name="ball" position="1 -0.9" radius="0.5"/>""").Clone();
        Node held = Hang("""springForce="0 -0.2 0" isColliderTarget="true" """), free = Hang("""springForce="0 -0.2 0" """);

        phone.Run(2);

        Assert.InRange(Tip(held).Y, -0.15f, -0.05f);
        Assert.InRange(Tip(free).Y, -1, -0.8f);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(0.005f, false)]
    public void Wind_moves_a_bone_unless_the_simulation_is_off(float ratio, bool moves)
    {
        phone.Load<Node>("""<WindVolume name="wind" weight="0.2" angles="-90 0 0" amplitude="0"/>""").Clone();
        var carrier = Hang();
        carrier.Get<SpringManager>()!.dynamicRatio = ratio;

        phone.Run(1);

        Assert.Equal(moves, Tip(carrier).Y > 0.2f);
    }
}
