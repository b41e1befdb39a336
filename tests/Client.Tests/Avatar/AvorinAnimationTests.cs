/*
 * Drives an avatar's animation through a test stage and checks what can be seen from outside: bone
 * positions, the current clip, shown objects, pushed items and logged sounds. The stage holds
 * small clips whose curves and events are written in the tests, and its clock moves only in Run.
 * Most checks therefore rest on where a given time falls within a clip or a fade. Loads can be
 * made slow by a switch on the stage, which lets a test place a new play or the end of a clip
 * before a load is done.
 */
namespace Client.Tests.Avatar;

using Engine;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using static Varnel.Ostrel.Proto.AnimationType;

public sealed class AvorinAnimationTests
{
    const string Steps = "se_step_walk_3steps";

    static readonly AnimationType[] Types = [Idle, Walk, Thanks, SitDown, Rejoice];

    /// <summary>Rejoicing has a path, but no clip.</summary>
    static Stage Start(string thanks = "", params string[] objects)
    {
        var stage = new Stage();
        // Idle holds this bone's x at 0 and Walk at 1, so in a fade between the two x is the
        // weight of Walk.
        stage.AddClip("Idle", "<curve of='b_ALT.position.x' keys='0 0'/>");
        stage.AddClip("Walk", "<curve of='b_ALT.position.x' keys='0 1'/>");
        stage.AddClip("SitDown", "<event time='0.5' name='SitDown'/>");
        stage.AddClip("Thanks", thanks);
        stage.Animation.UpdatePersonality(Stage.Personality(Types, objects: objects));
        return stage;
    }

    [Fact]
    public void A_clip_fades_in_evenly_over_the_last()
    {
        using var stage = Start();
        stage.Animation.Play(Idle, loop: true);
        stage.Run(0.5);
        stage.Animation.Play(Walk, blendTime: 0.4f, loop: true);

        stage.Run(0.1 + Headless.Frame);
        // A tenth of a second into a fade of 0.4 s gives a weight of 0.1 / 0.4 = 0.25. The extra
        // frame in the run allows for the start of the play.
        Assert.Equal(0.25f, stage["b_ALT"].Position.X, 0.01f);
        stage.Run(1);
        Assert.Equal(1, stage["b_ALT"].Position.X);
    }

    [Fact]
    public void A_fade_that_is_cut_short_makes_no_limb_jump()
    {
        using var stage = Start();
        stage.Animation.Play(Walk, loop: true);
        stage.Run(0.5);
        stage.Animation.Play(Idle, blendTime: 0.4f, loop: true);
        stage.Run(0.1);
        var before = stage["b_ALT"].Position.X;
        // The fade from Walk to Idle is only a quarter done, so the pose is a mixture. The next
        // fade has to begin from that mixture; starting from pure Idle would make x jump from
        // about 0.75 to 0.
        stage.Animation.Play(Thanks, blendTime: 0.4f, loop: true);
        stage.Run(Headless.Frame);

        Assert.Equal(before, stage["b_ALT"].Position.X, 0.1f);
    }

    /// <summary>
    /// The rows differ in what follows the pass: Idle by default, the same clip when the default is
    /// turned off, and SitDown in any case, because a seated avatar must not stand up by itself.
    /// </summary>
    [Theory]
    [InlineData(Thanks, true, "Idle")]
    [InlineData(Thanks, false, "Thanks")]
    [InlineData(SitDown, true, "SitDown")]
    public void A_single_pass_calls_back_once_and_then_the_avatar_idles_unless_it_sits(AnimationType type, bool playDefault, string then)
    {
        using var stage = Start();
        var finished = 0;
        stage.Animation.PlayDefault = playDefault;
        stage.Animation.Play(type, loop: false, () => finished++);
        stage.Run(0.9);
        Assert.Equal(0, finished);

        stage.Run(2);
        Assert.Equal(1, finished);
        Assert.Equal(then, stage.Animation.CurrentAnimation);
    }

    /// <summary>
    /// Run is not among the personality's types and Rejoice has a path without a clip. Both must
    /// still call back, or a caller waiting for the end would wait for ever.
    /// </summary>
    [Theory]
    [InlineData(Run)]
    [InlineData(Rejoice)]
    public void What_has_no_clip_finishes_at_once(AnimationType type)
    {
        using var stage = Start();
        var finished = false;
        stage.Animation.Play(type, loop: false, () => finished = true);

        Assert.True(finished);
    }

    [Fact]
    public void A_newer_play_cancels_one_that_still_loads()
    {
        using var stage = Start();
        // Only Thanks is requested while loads are slow, so Walk overtakes it. When Thanks does
        // arrive it must neither replace Walk nor call back.
        stage.LoadsSlowly = true;
        stage.Animation.Play(Thanks, loop: false, () => Assert.Fail("The replaced play called back"));
        stage.LoadsSlowly = false;
        stage.Animation.Play(Walk, loop: true);
        stage.Run(2);

        Assert.Equal("Walk", stage.Animation.CurrentAnimation);
    }

    [Fact]
    public void An_animation_that_still_loads_when_the_last_one_ends_is_waited_for()
    {
        using var stage = Start();
        stage.Animation.Play(Thanks, loop: false);
        stage.Run(0.95);
        stage.LoadsSlowly = true;

        // Thanks has 0.05 s left and Walk is still loading. The task must not take the end of
        // Thanks for the end of Walk: it is open after 1 s and done by 1.2 s, when Walk has had a
        // pass of its own.
        var walk = ActionComponent.PlayAnimationTogether([stage.Avatar], Walk);
        stage.Run(1);
        Assert.False(walk.IsCompleted);
        stage.Run(0.2);
        Assert.True(walk.IsCompleted);
    }

    [Fact]
    public void A_walk_begun_from_a_callback_keeps_its_sound_until_the_avatar_is_gone()
    {
        using var stage = Start();
        stage.Animation.Play(Thanks, loop: false, () => stage.Animation.Play(Walk, loop: true));
        stage.Run(2.5);
        stage.Avatar.Node.Destroy();

        // Starts and stops alternate, and the list closes with a stop after Destroy. Ending Thanks
        // after its callback must not silence the walk that the callback has just begun.
        Assert.Equal([Steps, "-" + Steps, Steps, "-" + Steps], stage.Sounds.Calls);
    }

    [Fact]
    public void A_skirt_hangs_before_the_legs_and_changes_its_picture_with_the_posture()
    {
        using var stage = Start();
        stage.Wear("skirt", "k_BTM, k_SK", "m_B_stand m_B_sit");
        stage.Animation.Play(SitDown, loop: false);
        stage.Run(2);
        // The depth of the leg bone is set by wearing the skirt, while the picture follows the
        // sitting event, which this clip raises at 0.5 s.
        Assert.Equal(AvorinDef.BoneZ_LLsk, stage["b_LL"].Position.Z);
        Assert.True(stage.Shows("m_B_sit") && !stage.Shows("m_B_stand"));

        stage.Animation.Play(Walk, loop: true);
        // No frame is run after Play, so the standing picture has to be back as soon as the walk
        // begins.
        Assert.True(stage.Shows("m_B_stand") && !stage.Shows("m_B_sit"));
    }

    [Fact]
    public void A_worn_item_changes_a_running_walk_and_its_speed()
    {
        using var stage = Start();
        stage.AddClip("skate");
        stage.Animation.Play(Walk, loop: true);
        stage.Wear("skates",
            more: "<FashionActFlag actWalkSpeed='2' actRunSpeed='3'><actInfoList act='Walk' anim='skate'/></FashionActFlag>");
        // The walk was running before the item was put on, so wearing it must look up the clip
        // again and swap it without another Play.
        Assert.Equal("skate", stage.Animation.CurrentAnimation);
        Assert.Equal(2, stage.Avatar.ActWalkSpeed);
        // The item lists an act for Walk only, and the run speed is expected to stay 1 in spite of
        // the 3 in its flag.
        Assert.Equal(1, stage.Avatar.ActRunSpeed);

        stage.Avatar.DetachItem("skates");
        Assert.Equal("Walk", stage.Animation.GetAnimationPath(Walk));
    }

    /// <summary>
    /// The text is split at @ into a number, a bone and a path, whose last part names the node.
    /// Nothing comes for the number 0, an unknown bone or a missing path. Of the two that come, 3
    /// goes with the clip and 120 outlasts it.
    /// </summary>
    [Theory]
    [InlineData("3@b_ARB@avorin/props/fan", true, false)]
    [InlineData("120@b_ARB@avorin/props/fan", true, true)]
    [InlineData("0@b_ARB@avorin/props/fan", false, false)]
    [InlineData("3@b_Tail@avorin/props/fan", false, false)]
    [InlineData("3@b_ARB", false, false)]
    public void An_object_stays_until_the_next_clip_unless_it_is_resident(string text, bool comes, bool stays)
    {
        using var stage = Start($"<event time='0.2' name='AddObject' text='{text}'/>");
        stage.Animation.Play(Thanks, loop: false);
        stage.Run(0.5);
        // A missing fan makes the left side null, which is not equal to the layer's name, so the
        // one comparison covers both presence and layer.
        Assert.Equal(comes, stage["b_ARB"].Find("fan")?.Get<Drawable>()!.SortLayer == "Pot");

        stage.Run(1);
        Assert.Equal(stays, stage.Shows("fan"));
    }

    [Fact]
    public void What_is_worn_in_a_hand_makes_way_for_what_a_clip_puts_there()
    {
        using var stage = Start("<event time='0.2' name='AddObject' text='3@b_ARB@props/fan'/>");
        var wand = stage.Wear("AccessoryRight#wand", bone: "b_ARB");
        var balloon = stage.Wear("AccessoryLeft#balloon", bone: "b_ALB");
        var glove = stage.Wear("glove", bone: "b_ARB");
        stage.Animation.Play(Thanks, loop: false);
        stage.Run(0.5);
        // Only the wand gives way: the balloon hangs on the other hand, and the glove shares the
        // bone but is not named as a hand accessory.
        Assert.Equal([true, false, false], [wand.Pushed, balloon.Pushed, glove.Pushed]);

        stage.Run(1);
        Assert.False(wand.Pushed);
    }

    [Fact]
    public void An_object_that_arrives_after_its_clip_has_ended_is_dropped()
    {
        using var stage = Start("<event time='0' name='AddObject' text='3@b_ARB@props/fan'/>");
        stage.Animation.Play(Thanks, loop: false);
        // Slowness is switched on after Play so that the clip itself loads at once and only the
        // object of its event at time 0 is late. Walk then starts before the fan arrives.
        stage.LoadsSlowly = true;
        stage.Run();
        stage.LoadsSlowly = false;
        stage.Animation.Play(Walk, loop: true);
        stage.Run(0.5);

        Assert.False(stage.Shows("fan"));
    }

    [Fact]
    public void A_perfume_s_objects_come_and_go_with_it_and_with_clips_that_put_them_away()
    {
        // The second object text has no fields to split and must not keep the halo from being
        // made. The number 5 in the event matches the number at the head of the halo's text.
        using var stage = Start("<event time='0' name='DelObject' number='5'/>", "5@b_H@props/halo", "broken");
        var hat = stage.Wear("hat");
        stage.Animation.Play(Thanks, loop: false);
        // Thanks puts the halo away without a frame being run, and the halo returns once Idle has
        // taken over.
        Assert.False(stage.Shows("halo"));
        stage.Run(1.5);
        Assert.True(stage.Shows("halo"));

        // The new id is appended to the path, so this clip must exist before the update, which
        // moves the idling avatar over to it at once.
        stage.AddClip("Idle2");
        stage.Animation.UpdatePersonality(Stage.Personality(Types, id: "2", ignored: ["hat"]));
        Assert.False(stage.Shows("halo"));
        Assert.True(hat.Pushed);
        Assert.Equal("Idle2", stage.Animation.CurrentAnimation);
    }

    [Fact]
    public void A_still_pose_has_the_events_up_to_its_moment_but_no_sound()
    {
        using var stage = Start();
        // At 0.5 the curve from 0 to 2 stands at 1. The flip at 0.2 has happened, the sitting at
        // 0.6 has not, and the sound at 0.1 is passed over silently.
        stage.Animation.PlayPause(stage.AddClip("pose", """
            <event time='0.1' name='PlaySE' text='tap'/> <event time='0.2' name='FlipDirectionLR'/> <event time='0.6' name='SitDown'/>
            <curve of='b_ALT.position.x' keys='0 0, 1 2'/>
            """), 0.5f);
        stage.Run(2);

        Assert.Equal(1, stage["b_ALT"].Position.X, 1e-4f);
        Assert.Equal(AvorinDef.Direction.RIGHT_DOWN, stage.Avatar.GetDirection());
        Assert.False(stage.Avatar.getSittedFlag());
        Assert.Empty(stage.Sounds.Calls);
    }

    [Fact]
    public void A_list_of_clips_plays_in_turn_below_its_sub_clip()
    {
        using var stage = Start();
        var finished = false;
        var over = stage.AddClip("over", "<curve of='b_ALT.position.x' keys='0 7'/>");
        Clip[] clips = [stage.AddClip("one"), stage.AddClip("two", "<curve of='b_ALT.position.x' keys='0 3'/>")];
        stage.Animation.Play(clips, over, blendTime: 0, () => finished = true);
        // After 1.5 s the second clip is playing, and its 3 is hidden by the sub clip's 7. Both
        // clips are over after 2 s, when the callback comes and Idle brings x back to 0.
        stage.Run(1.5);
        Assert.Equal("two", stage.Animation.CurrentAnimation);
        Assert.Equal(7, stage["b_ALT"].Position.X);

        stage.Run(1);
        Assert.True(finished);
        Assert.Equal(0, stage["b_ALT"].Position.X);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_timeline_s_events_count_only_in_timeline_mode(bool on)
    {
        using var stage = Start();
        stage.Animation.SetTimelineMode(on);
        // The event is raised directly on the animator's node, without a clip, so only the mode
        // decides whether the voice is heard.
        EventCalls.Raise(new() { Name = "PlayVoice", Text = "hello" }, stage.Animation.Animator.Node);

        Assert.Equal(on, stage.Sounds.Calls.Contains("hello"));
    }
}
