/*
 * Tests the scripted scenes that take both avatars out of the room and into an item:
 * CareObjectAnimation for bed, bath and toilet, and TimelineObjectAnimation for items with a
 * timeline. Arrive furnishes and populates the room and records where the avatars belong. A test
 * then plays, stops or freezes a scene, waits in game time, and often ends with
 * AssertBackInTheRoom, which compares with that record. Callbacks count into finished, and the
 * helper demands exactly one, so a missing report fails as well as a double one.
 */
namespace Client.Tests.Room;

using System.Numerics;
using Client.Tests.Avatar;
using Engine;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using static Varnel.Ostrel.Avatar.AvorinDef;

public sealed class ScriptedSceneTests : RoomTests
{
    /// <summary>
    /// Two items made of text. The blanket's long group plays the picnic clip with its events for
    /// both avatars, while its short group has one avatar and no events. The swing has groups of 6
    /// and 2 seconds, a mirrored first place, and two ranges of good seconds, of which the first,
    /// from 3 to 3, has no length.
    /// </summary>
    static readonly (string Name, string Text)[] swingFiles =
    [
        ("sit", """<Clip length="1"/>"""),
        ("picnic", """
            <Clip length="6">
              <event time="0" name="AddObject" text="cup"/> <event time="2" name="PlaySE" text="sip"/>
              <event time="4" name="AddObject" text="cake"/>
            </Clip>
            """),
        ("outing", """
            <TimelineAsset>
              <track name="Long">
                <track name="Avorin1"><span name="lunch" clip="picnic"/></track> <track name="Avorin2"><span clip="picnic"/></track>
              </track>
              <track name="Short"><track name="Avorin1"><span clip="sit"/></track></track>
            </TimelineAsset>
            """),
        ("blanket", """<TimelineService name="blanket"><Timeline asset="outing"/></TimelineService>"""),
        ("play", """
            <TimelineAsset>
              <track name="Long">
                <track name="Avorin1"><span clip="sit" length="6"/></track> <track name="Avorin2"><span clip="sit" length="6"/></track>
              </track>
              <track name="Short"><track name="Avorin1"><span clip="sit" length="2"/></track></track>
            </TimelineAsset>
            """),
        ("swing", """
            <TimelineService name="swing">
              <Timeline asset="play"/> <validSecRange start="3" end="3"/> <validSecRange start="4" end="5"/>
              <Node name="Avorin1" scale="-1 1 1"/> <Node name="Avorin2"/>
            </TimelineService>
            """),
    ];

    readonly SoundLog sounds = new();
    /// <summary>
    /// Where the avatars stand in the room; each place is the parent node its avatar has to return
    /// to.
    /// </summary>
    IReadOnlyList<PotAvorin> places = [];
    Avorin[] avorins = [];
    /// <summary>
    /// The sort order of the first avatar before any scene, and the number of callbacks so far.
    /// </summary>
    int order, finished;

    [Theory]
    [InlineData(ItemType.Bed, "jingle_sleep voice_sleep")]
    [InlineData(ItemType.Bath, "se_shower voice_shower")]
    [InlineData(ItemType.Toilet, "se_toilet_door_1 se_toilet_door_2")]
    public void Care_takes_the_avatars_into_the_item_and_gives_them_back_as_they_were(ItemType type, string heard)
    {
        Arrive();
        var item = Stage.Layouter.Find(type)!;
        var worn = Worn();

        new CareObjectAnimation(avorins, Stage.Phone.Assets.Animation, sounds).Play(item, () => finished++);
        // The first sound serves as the sign that the avatars are inside and the scene has begun.
        Stage.Phone.Until(() => sounds.Calls.Count > 0);
        Assert.Equal(["Avorin1", "Avorin2"], avorins.Select(avorin => avorin.Node.Parent!.Name));
        Assert.Equal(item.SortOrder, avorins[1].Render.SortOrder);
        // Only the bath takes off items whose id starts with 1003; for bed and toilet nothing of
        // the kind may disappear.
        Assert.Equal(type == ItemType.Bath, worn.Except(Worn()).Any(id => id.StartsWith("1003")));
        Stage.Phone.Until(() => finished > 0);
        // The extra seconds would bring out a late second callback or a surplus sound, which the
        // checks below would then catch.
        Stage.Phone.Run(3);

        AssertBackInTheRoom();
        Assert.Equal(worn, Worn());
        Assert.Equal(heard.Split(' '), sounds.Calls);
    }

    [Fact]
    public void Care_in_a_broken_item_reports_it_and_frees_the_avatars()
    {
        Arrive();
        var bath = Stage.Layouter.Find(ItemType.Bath)!;
        // Without this node the second avatar has nowhere to go, so the scene fails on its way in.
        bath.Node.Find("Avorin2")!.Destroy();
        var worn = Worn();

        new CareObjectAnimation(avorins, Stage.Phone.Assets.Animation, sounds).Play(bath, () => finished++);
        Stage.Phone.Until(() => finished > 0);

        // Single demands exactly one error and hands it on for the check of its text.
        Assert.Contains("has no place Avorin2", Assert.Single(Stage.Errors));
        AssertBackInTheRoom();
        Assert.Equal(worn, Worn());
    }

    [Theory]
    [InlineData(true, 6)]
    [InlineData(false, 2)]
    public void A_timeline_plays_one_of_its_groups_and_unmirrors_its_places_meanwhile(bool longPlay, double seconds)
    {
        Arrive();
        var swing = Swing();
        var place = swing.Node.Find("Avorin1")!;
        var timeline = swing.Node.Get<Timeline>()!;
        var animation = new TimelineObjectAnimation(avorins);

        animation.Play(swing, longPlay, () => finished++);
        Stage.Phone.Until(() => timeline.Playing);
        var start = Time.Now;
        // The place has a scale of -1 in the template. It is turned to 1 while the timeline plays
        // and must be -1 again afterwards.
        Assert.Equal(1, place.Scale.X);
        Assert.Equal([Direction.RIGHT_DOWN, Direction.LEFT_DOWN], avorins.Select(avorin => avorin.GetDirection()));
        Stage.Phone.Until(() => !timeline.Playing);
        // The length tells which group ran: 6 seconds for the long one, 2 for the short one.
        Assert.Equal(seconds, Time.Now - start, tolerance: 0.1);
        Stage.Phone.Until(() => finished > 0);

        AssertBackInTheRoom();
        Assert.Equal(-1, place.Scale.X);
        Assert.Equal("", animation.CurrentItemId);
    }

    /// <summary>
    /// Stops once right after the start, before a frame has run, and once after 4 seconds.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void Two_stops_both_wait_for_the_avatars_and_only_the_first_reports(double after)
    {
        Arrive();
        var animation = new TimelineObjectAnimation(avorins);
        // The three callbacks add 10, 1 and 100, so the final sum shows who reported: 1 means the
        // first stop alone.
        animation.Play(Swing(), longPlay: true, () => finished += 10);
        Stage.Phone.Run(after);

        animation.StopAsync(force: true, () => finished++).Forget();
        Stage.Phone.Await(animation.StopAsync(force: true, () => finished += 100));

        AssertBackInTheRoom();
        // Longer than the 6 seconds of the long group, so a play that had survived the stops would
        // reach its end and report.
        Stage.Phone.Run(8);
        Assert.Equal(1, finished);
    }

    [Fact]
    public void Avatars_that_are_sent_elsewhere_in_their_jump_don_t_hold_up_a_stop()
    {
        Arrive();
        var animation = new TimelineObjectAnimation(avorins);
        animation.Play(Swing(), longPlay: true, () => finished++);
        // A changed parent shows that the first avatar has left its place in the room and is on
        // its way.
        Stage.Phone.Until(() => avorins[0].Node.Parent != places[0].Node);

        // The turn replaces the jump animation, so a stop that waited for the jump to end would
        // hang here.
        foreach (var avorin in avorins) avorin.Animation.Play(AnimationType.Turn, loop: false);
        Stage.Phone.Await(animation.StopAsync(force: true, () => finished++));

        AssertBackInTheRoom();
    }

    [Fact]
    public void A_timeline_in_a_broken_item_reports_it_and_frees_the_avatars()
    {
        Arrive();
        var swing = Swing();
        // Removed before the play begins, so the failure occurs while the avatars are being
        // seated.
        swing.Node.Find("Avorin2")!.Destroy();

        new TimelineObjectAnimation(avorins).Play(swing, longPlay: true, () => finished++);
        Stage.Phone.Until(() => finished > 0);

        Assert.Contains("has no place Avorin2", Assert.Single(Stage.Errors));
        AssertBackInTheRoom();
    }

    [Fact]
    public void A_photo_holds_the_timeline_within_its_good_seconds()
    {
        Arrive();
        var swing = Swing();
        var service = swing.Node.Get<TimelineService>()!;
        var animation = new TimelineObjectAnimation(avorins);

        animation.PlayPause(swing, service, parameter: null, [null, null]);
        Stage.Phone.Run(3);
        // Of the two ranges only the one from 4 to 5 has any length, so the paused time must lie
        // there, with 0.02 to spare at its end.
        Assert.InRange(service.Director.Time, 4, 5.02);

        animation.StopPause(swing);
        // StopPause takes no callback, so the count that the helper expects is raised by hand.
        finished++;
        AssertBackInTheRoom();
    }

    [Theory]
    [InlineData(ItemType.Bed)]
    [InlineData(ItemType.Bath)]
    [InlineData(ItemType.Toilet)]
    public void A_care_photo_freezes_the_avatars_and_the_item_at_one_moment(ItemType type)
    {
        Arrive();
        var item = Stage.Layouter.Find(type)!;
        var animator = item.Node.Get<Animator>()!;

        Stage.Phone.Await(new CareObjectAnimation(avorins, Stage.Phone.Assets.Animation, null).PlayPause(item, [null, null], 0.4f));
        Stage.Phone.Run(0.1);
        // Taken after a short run that lets the pose settle; a full second later the heads must be
        // at the same positions.
        var pose = Heads();
        Stage.Phone.Run(1);

        Assert.Equal(["Avorin1", "Avorin2"], avorins.Select(avorin => avorin.Node.Parent!.Name));
        Assert.Equal(pose, Heads());
        Assert.Equal("play", animator.Now().Name);
        // The item's animator is held at the same moment that was passed in, 0.4 of its clip.
        Assert.Equal(0.4, animator.Now().Progress, tolerance: 0.001);
        Assert.Empty(Stage.Errors);

        CareObjectAnimation.StopPause(item);
        Stage.Phone.Run(0.1);
        Assert.Equal("wait", animator.Now().Name);
        // Progress beyond 0 proves that the animator is running again and not merely switched to
        // the waiting state.
        Assert.NotEqual(0, animator.Now().Progress);

        Vector3[] Heads() => [.. avorins.Select(avorin => avorin.Node.Below<BoneSprite>()[0].Bone.WorldPosition)];
    }

    [Fact]
    public void A_timeline_lists_the_events_of_the_group_that_is_active_when_they_are_read()
    {
        var service = Stage.Create("blanket", swingFiles).Get<TimelineService>()!;
        // Fetched before a group is chosen and read after each switch: the names are worked out
        // anew on every reading.
        var props = service.GetAdditiveObjectNames();

        service.SetActiveLongGroup(true);
        // Each of the two avatars contributes its own cup and cake; the sound event is not an
        // object and is left out.
        Assert.Equal(["cup", "cake", "cup", "cake"], props);
        Assert.Equal(["cup"], service.GetAnimationEvent("Avorin1", 0).Select(one => one.Text));
        // The second argument is a fraction of the clip: 0.5 of 6 seconds is 3, which includes the
        // events at 0 and 2 but not the one at 4.
        Assert.Equal(["cup", "sip"], service.GetAnimationEvent("Avorin2", 0.5f).Select(one => one.Text));
        // The name given to the span wins over the name of its clip, picnic.
        Assert.Equal("lunch", service.GetTimelineAnimationClipName("Avorin1"));

        service.SetActiveLongGroup(false);
        Assert.Empty(props);
        // The short group has no track for the second avatar, which gives an empty name and no
        // failure.
        Assert.Equal("", service.GetTimelineAnimationClipName("Avorin2"));
    }

    void Arrive()
    {
        Stage.Furnish();
        places = Stage.Populate().GetAvorins();
        avorins = [.. places.Select(place => place.Entity)];
        // Has to be read before a scene starts, since scenes change the order.
        order = avorins[0].Render.SortOrder;
    }

    /// <summary>
    /// Lists only items whose root is active, so something taken off for a scene drops out although
    /// it stays attached.
    /// </summary>
    string[] Worn() =>
        [.. avorins.SelectMany(avorin => avorin.AttachItemList).Where(item => item.RootObject.Active).Select(item => item.itemId)];

    PotObject Swing()
    {
        // The template brings only the timeline, so the PotObject that the animations expect is
        // added and set up here.
        var swing = Stage.Create("swing", swingFiles).Add<PotObject>();
        swing.Setup(ItemType.DecoRight, "swing", new PotRenderOrder(swing.Node, 512));
        return swing;
    }

    void AssertBackInTheRoom()
    {
        // Anything but one callback fails, so a test with several callbacks has to make sure that
        // one alone has counted by now.
        Assert.Equal(1, finished);
        Assert.Equal(places.Select(place => place.Node), avorins.Select(avorin => avorin.Node.Parent));
        // Positions are relative to the parent, so zero means exactly on the place.
        Assert.All(avorins, avorin => Assert.Equal(Vector3.Zero, avorin.Node.Position));
        Assert.Equal([order, order + 1], avorins.Select(avorin => avorin.Render.SortOrder));
    }
}
