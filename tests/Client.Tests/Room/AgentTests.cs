/*
 * Gives orders to avatars and pets in a room and lets the phone's time run until they are carried
 * out. A PotAvorinAgent moves one avatar; tests of its own rules use LoneAgent, so that no
 * controller interferes. A PotController directs two avatars once StartAgent is called, and locks
 * the room while they gather for care. SimplePotController serves the editor, and its Update has
 * to be driven by the caller. Run and Until advance the time, without which nobody walks.
 */
namespace Client.Tests.Room;

using System.Numerics;
using Engine;
using R3;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using static Varnel.Ostrel.Avatar.AvorinDef;

public sealed class AgentTests : RoomTests
{
    /// <summary>An agent that nobody else gives orders to, at the cell (18, 21) and facing right.</summary>
    PotAvorinAgent LoneAgent() => new(Stage.Populate().GetAvorins()[0]);

    [Fact]
    public void A_walk_keeps_its_pace_from_the_first_step_and_ends_on_its_cell()
    {
        var agent = LoneAgent();
        var start = agent.Position;
        var order = agent.Entity.Render.SortOrder;

        agent.Orderd(new MoveOrder([new(18, 19)], FinishDirection: Direction.LEFT_DOWN));
        Stage.Phone.Run(0.5);
        // Half a second covers 0.4 units, or 0.8 a second, times the avatar's own speed. A walk
        // that started slowly would fall short of this.
        Assert.Equal(0.4 * agent.Entity.Personality!.MoveSpeed, Vector3.Distance(start, agent.Position), tolerance: 0.05);
        Stage.Phone.Until(() => agent.IsEmpty);

        Assert.Equal(new(18, 19), agent.CellPosition);
        Assert.Equal(Direction.LEFT_DOWN, agent.Direction);
        // The two cells of this walk add about 10 each to the sort order.
        Assert.InRange(agent.Entity.Render.SortOrder - order, 19, 21);
    }

    /// <summary>
    /// The direction is read right after the order, before any time has run. From (18, 21) the
    /// first point lies mainly towards smaller x, the last towards smaller y, so the two can be
    /// told apart.
    /// </summary>
    [Fact]
    public void A_walker_first_turns_to_the_first_way_point_not_to_the_last()
    {
        var agent = LoneAgent();

        agent.Orderd(new MoveOrder([new(12, 20), new(20, 12)]));

        Assert.Equal(Direction.LEFT_DOWN, agent.Direction);
    }

    /// <summary>
    /// 0.05 seconds stops the walk just after it began, 1.5 seconds further on. The two seconds
    /// after Cancel show that nothing carries the avatar on and that it has gone back to Idle.
    /// </summary>
    [Theory]
    [InlineData(0.05)]
    [InlineData(1.5)]
    public void A_cancelled_walk_stays_where_it_is_and_stops_its_steps(double after)
    {
        var agent = LoneAgent();
        agent.Orderd(new MoveOrder([new(17, 21), new(10, 21)]));
        Stage.Phone.Run(after);

        agent.Cancel();
        var place = agent.Position;
        Stage.Phone.Run(2);

        Assert.Equal(place, agent.Position);
        Assert.Equal(agent.Entity.Animation.GetAnimationPath(AnimationType.Idle), agent.Entity.Animation.CurrentAnimation);
    }

    [Fact]
    public void A_seated_avatar_stands_up_and_then_follows_only_the_latest_order()
    {
        var agent = LoneAgent();
        agent.Orderd(new SitOrder(60));
        Stage.Phone.Until(agent.Entity.getSittedFlag);
        var waved = false;

        // The seated avatar has to stand up first, so CurrentOrder remains Sit while the new
        // orders wait. There is room for one: the walk replaces the wave, whose callback then
        // isn't called.
        agent.Orderd(new AnimationOrder(AnimationType.WaveHand), () => waved = true);
        agent.Orderd(new MoveOrder([new(17, 20)]));
        Assert.Equal(OrderType.Sit, agent.CurrentOrder);
        Stage.Phone.Until(() => agent.IsEmpty);

        Assert.Equal(new(17, 20), agent.CellPosition);
        Assert.False(waved);
        Assert.False(agent.Entity.getSittedFlag());
    }

    [Fact]
    public void An_avatar_whose_standing_up_is_cut_off_still_takes_orders()
    {
        var agent = LoneAgent();
        agent.Orderd(new SitOrder(60));
        Stage.Phone.Run(2);

        agent.Cancel();
        // Cancel makes the avatar stand up, and CareJump replaces that animation before it has
        // ended. The agent has to become empty all the same, so it can't depend on the end of the
        // animation.
        agent.Entity.Animation.Play(AnimationType.CareJump, loop: false);

        Stage.Phone.Until(() => agent.IsEmpty, seconds: 5);
    }

    /// <summary>
    /// An operated avatar walks at a distance of 5.9 and runs at 6. CareToilet rules out running
    /// even at 9: the avatar whose own need it is goes in ToiletWalk at 0.8, the other one walks.
    /// For Tree the avatar runs at speed 2 although the distance is 1.
    /// </summary>
    [Theory]
    [InlineData(OrderReason.Tree, CareType.CareSleep, true, 1, AnimationType.Run, 2)]
    [InlineData(OrderReason.Operate, CareType.CareNone, true, 5.9f, AnimationType.Walk, 1)]
    [InlineData(OrderReason.Operate, CareType.CareFureai, true, 6, AnimationType.Run, 1.5f)]
    [InlineData(OrderReason.Operate, CareType.CareToilet, true, 9, AnimationType.ToiletWalk, 0.8f)]
    [InlineData(OrderReason.Operate, CareType.CareToilet, false, 9, AnimationType.Walk, 1)]
    public void The_gait_shows_hurry_and_need(OrderReason reason, CareType need, bool own, float distance, AnimationType gait, float speed)
    {
        var agent = LoneAgent();
        agent.UpdateCareStatus(need, own);

        Assert.Equal(gait, agent.GetMoveAnimation(reason, distance));
        // The personality's MoveSpeed counts just for the reasons that IsOpeable accepts; for
        // others the speed stands as it is.
        Assert.Equal(reason.IsOpeable() ? speed * agent.Entity.Personality!.MoveSpeed : speed, agent.GetMoveSpeed(reason, gait));
    }

    [Fact]
    public void A_tap_on_the_floor_calls_both_without_crossing()
    {
        var room = Stage.Populate();
        var avorins = room.GetAvorins();
        room.StartAgent();

        room.FieldTapped(new(10, 10));

        // The two stop on either side of the tapped cell (10, 10), each one cell off on both axes.
        // Were the places swapped between the avatars, their ways would cross.
        Stage.Phone.Until(
            () => avorins[0].CellPosition == new Vector2Int(9, 11) && avorins[1].CellPosition == new Vector2Int(11, 9), seconds: 10);
    }

    /// <summary>
    /// The cell (12, 14) is the left of the two places around (13, 13). The kind of care decides
    /// who gets it: the second avatar for CareToilet, the first for CareSleep.
    /// </summary>
    [Theory]
    [InlineData(CareType.CareToilet, 1)]
    [InlineData(CareType.CareSleep, 0)]
    public void Gathering_for_care_locks_the_room_and_holds_back_a_new_need(CareType care, int leftAvatar)
    {
        var room = Stage.Populate();
        List<CareType> shown = [];
        room.CareStatusObservable.Subscribe(shown.Add);
        room.StartAgent();

        var gathering = room.GatherMoveAsync(OrderReason.Care, startReaction: true, new Vector2Int(13, 13), care);
        // Both calls come during the gathering. The tap is ignored, so the avatar still arrives at
        // its place, and CareBath is held back until StartAgent opens the room again.
        room.FieldTapped(new(5, 5));
        room.UpdateCareStatus(CareType.CareBath);
        Stage.Phone.Await(gathering);
        Assert.Equal(new(12, 14), room.GetAvorins()[leftAvatar].CellPosition);
        Assert.Empty(shown);

        room.StartAgent();
        Stage.Phone.Run(0.1);
        Assert.Equal([CareType.CareBath], shown);
    }

    /// <summary>
    /// CareNone takes the place of the waiting CareBath, so StartAgent finds nothing to show.
    /// </summary>
    [Fact]
    public void A_need_that_was_met_while_the_room_was_locked_is_not_shown()
    {
        var room = Stage.Populate();
        List<CareType> shown = [];
        room.CareStatusObservable.Subscribe(shown.Add);

        room.UpdateCareStatus(CareType.CareBath);
        room.UpdateCareStatus(CareType.CareNone);
        room.StartAgent();
        Stage.Phone.Run(0.1);

        Assert.Empty(shown);
    }

    /// <summary>
    /// Ten rounds of random taps, needs and restarts, with pauses of up to three seconds between
    /// them. After each round the room is left alone until all walkers, the pet included, have
    /// moved again.
    /// </summary>
    [Fact]
    public void Whatever_taps_and_needs_come_nobody_gets_stuck_or_leaves_the_floor()
    {
        var room = Stage.Populate(withPet: true);
        var walkers = Stage.Root.Below<PotCellObject>();
        var moved = new HashSet<ICellObject>();
        room.UpdatePositionSubject.Subscribe(walker => moved.Add(walker));
        room.StartAgent(initial: true);

        for (var round = 0; round < 10; round++)
        {
            for (var i = 0; i < 20; i++)
            {
                Disturb(room);
                Stage.Phone.Run(Dice.Next(0f, 3f));
            }
            // Moves made during the disturbance don't count, since a walker may have got stuck
            // after them.
            moved.Clear();
            Stage.Phone.Until(() => moved.Count == walkers.Count, seconds: 300);
            // The sort order follows from the cell, so a value outside 30 to 511 would give away a
            // walker that has left the floor.
            Assert.All(walkers, walker => Assert.InRange(walker.SortOrder, 30, 511));
        }
        Assert.Empty(Stage.Errors);
    }

    [Theory]
    [InlineData(0.2f)]
    [InlineData(0.6f)]
    public void A_balloon_stays_over_its_avatar_unmirrored_and_takes_taps_only_while_it_shows(float zoom)
    {
        var room = Stage.Populate();
        var facingRight = room.GetAvorins()[0];
        var balloon = facingRight.Node.Below<PelorinOverhead>().Single().BalloonObjectTransform;
        var tip = balloon.WorldPosition;
        // The point lies 0.6 above the tip and is taken before the zoom, so both hit tests ask
        // about the same spot on the screen.
        var point = Stage.Camera.ToScreen(tip + new Vector3(0, 0.6f, 0));
        room.OnZoom(zoom);
        Assert.False(room.TryGetHitAvorin(Stage.Camera, point, out _));

        room.StartTutorialAgent();

        Assert.True(room.TryGetHitAvorin(Stage.Camera, point, out var hit));
        Assert.Same(facingRight, hit);
        // The tip keeps its height at either zoom, and the balloon's own x axis has to point
        // right, or it would show mirrored.
        Assert.Equal(tip.Y, balloon.WorldPosition.Y, tolerance: 0.001);
        Assert.True(balloon.ToWorld(Vector3.UnitX).X > tip.X);
    }

    [Fact]
    public void A_pet_in_the_editor_walks_on_when_its_layout_comes_again_and_goes_with_it()
    {
        using var room = new SimplePotController(Stage.Map, Stage.Phone.Assets.PotItem, soundHandler: null);
        // Without this the pet would stand still: the test has to call Update in each frame for as
        // long as the root lives.
        Observable.EveryUpdate().Subscribe(_ => room.Update()).AddTo(Stage.Root);
        var layout = RoomStage.Layout((ItemType.SelfMotion, RoomStage.Pet));
        Stage.Phone.Await(room.CreateObjectAsync(Stage.Root, layout));
        var pet = Stage.Root.Below<PotMotionObject>().Single();

        // The pet variable still refers to the object from the first layout, so the wait below
        // shows that the same pet was kept and walks on.
        Stage.Phone.Await(room.CreateObjectAsync(Stage.Root, layout));
        Stage.Phone.Until(() => pet.CellPosition != new Vector2Int(5, 5), seconds: 300);
        // A layout without items takes the pet away, both from the scene and from CurrentEquipped.
        Stage.Phone.Await(room.CreateObjectAsync(Stage.Root, RoomStage.Layout()));

        Assert.Null(pet.Live());
        Assert.Empty(room.CurrentEquipped);
    }

    /// <summary>
    /// The second load begins before the first has ended, so each could add its own pet. Which of
    /// the two stays is left open.
    /// </summary>
    [Fact]
    public void Two_layouts_that_load_at_once_leave_one_pet()
    {
        using var room = new SimplePotController(Stage.Map, Stage.Phone.Assets.PotItem, soundHandler: null);

        Stage.Phone.Await(Task.WhenAll(
            room.CreateObjectAsync(Stage.Root, RoomStage.Layout((ItemType.SelfMotion, RoomStage.Pet))),
            room.CreateObjectAsync(Stage.Root, RoomStage.Layout((ItemType.SelfMotion, "1044-1-015-P")))));

        Assert.Single(room.CurrentEquipped);
    }

    /// <summary>
    /// Does one of five things at random. The upper bound of Next is exclusive, so 4 leads to the
    /// default case, which stops and restarts the agents. Tapped cells run from 0 to 19 on both
    /// axes, and needs are drawn from the first five values of CareType.
    /// </summary>
    static void Disturb(PotController room)
    {
        switch (Dice.Next(0, 5))
        {
            case 0: room.FieldTapped(new(Dice.Next(0, 20), Dice.Next(0, 20))); break;
            case 1: room.AvorinTapped(room.GetAvorins()[Dice.Next(0, 2)]); break;
            case 2: room.UpdateCareStatus(Enum.GetValues<CareType>()[Dice.Next(0, 5)]); break;
            case 3: room.PlayAnimation(AnimationType.Refuse); break;
            default:
                room.StopAgent();
                room.StartAgent();
                break;
        }
    }
}
