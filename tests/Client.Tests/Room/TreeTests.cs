/*
 * Drives a TreeObject in a staged room and checks what a player would meet: the action a tap
 * gives, the open balloons, the hanging fruit and the running animation. A test usually activates
 * the tree, hands it a TreeInfo from Info together with an owner, calls the icon or fruit methods,
 * and lets the phone's clock run, because balloons and effects open and close over time. The tree
 * is planted when a test first reads Tree. The last test needs no tree and builds a watering
 * effect from small assets written in place.
 */
namespace Client.Tests.Room;

using Engine;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Status = Varnel.Ostrel.Room.TreeOverhead.TreeUIStatus;

public sealed class TreeTests : RoomTests
{
    /// <summary>
    /// The first read lays out the room and the later ones return the same tree. xUnit makes a new
    /// instance of the class for each test, so no tree state passes from one test to another.
    /// </summary>
    TreeObject Tree => field ??= Plant();

    /// <summary>
    /// The query runs anew whenever it is read, so it gives the balloons open at that moment of the
    /// phone's clock.
    /// </summary>
    IEnumerable<string> OpenBalloons => Tree.Node.Below<Balloon>().Where(balloon => !balloon.IsHidden).Select(balloon => balloon.Name);

    /// <summary>
    /// Looks at the first three children of fruit1 and no further, so the result lies between 0 and
    /// 3 however many children there are.
    /// </summary>
    int HangingFruit => Tree.Node.Find("fruit1")!.Children.Take(3).Count(fruit => fruit.Active);

    /// <summary>It is hidden at first.</summary>
    TreeObject Plant()
    {
        Stage.Phone.Await(Stage.Layouter.CreateAsync(RoomStage.Layout()));
        return (TreeObject)Stage.Layouter.Find(ItemType.Tree)!;
    }

    /// <param name="ripe">Null: there is no fruit.</param>
    static TreeInfo Info(int water = 0, bool waterable = true, bool? ripe = null, bool reward = false) => new()
    {
        CurrentWater = water,
        MaxWater = 5,
        Waterable = waterable,
        ExistsReward = reward,
        FruitsInfo = ripe is { } harvestable ? new() { Harvestable = harvestable } : null,
    };

    /// <summary>
    /// MaxWater is 5 in these rows, so a CurrentWater of 4 is one short and gives WaterLast, where
    /// 3 gives WaterMyself. A reward on one's own tree gives Zorido, but its bonus can't be taken
    /// while unripe fruit hangs. On a friend's tree ripe fruit comes before the reward, and on a
    /// stranger's waterable tree a tap waters even though the fruit is ripe.
    /// </summary>
    [Fact]
    public void Each_state_of_the_tree_has_its_balloon_and_its_action()
    {
        (TreeOwner Owner, TreeInfo Info, Status Status, TreeAction Action)[] cases =
        [
            (TreeOwner.Myself, Info(water: 3), Status.WaterMyself, TreeAction.Water),
            (TreeOwner.Myself, Info(water: 4), Status.WaterLast, TreeAction.Water),
            (TreeOwner.Myself, Info(water: 3, waterable: false), Status.WaterErrorMyself, TreeAction.Peeping),
            (TreeOwner.Myself, Info(water: 4, waterable: false), Status.WaterLastError, TreeAction.Peeping),
            (TreeOwner.Myself, Info(ripe: true), Status.HarvestMyself, TreeAction.Harvest),
            (TreeOwner.Myself, Info(waterable: false, reward: true), Status.Zorido, TreeAction.OwnerBonus),
            (TreeOwner.Myself, Info(ripe: false, reward: true), Status.Zorido, TreeAction.Peeping),
            (TreeOwner.Friend, Info(ripe: true, reward: true), Status.HarvestOther, TreeAction.Harvest),
            (TreeOwner.Friend, Info(ripe: false), Status.HarvestErrorFriend, TreeAction.Peeping),
            (TreeOwner.Friend, Info(waterable: false), Status.WaterErrorOther, TreeAction.Peeping),
            (TreeOwner.Other, Info(ripe: true), Status.WaterOther, TreeAction.Water),
            (TreeOwner.Other, Info(ripe: true, waterable: false), Status.HarvestErrorOther, TreeAction.Peeping),
        ];
        Tree.Node.Active = true;
        Tree.ShowIcon(true);

        // The rows share one tree, so a row also fails if something of the row before it is left
        // over.
        foreach (var (owner, info, status, action) in cases)
        {
            Tree.UpdateUIStatus(info, owner);
            // The action is read before the balloon peeps, since an open balloon can change it:
            // the stranger's row would then give OpenProfile instead of Peeping.
            Assert.Equal(action, Tree.GetTreeAction());

            Stage.Phone.Run(0.5);
            Tree.PeepIcon();
            Stage.Phone.Run(1);
            // A balloon is named like its status except for upper and lower case. Assert.Single
            // also fails if the balloon of the row before is still open.
            Assert.Equal($"{status}", Assert.Single(OpenBalloons), ignoreCase: true);
            // Together with the second above, the balloon has 4 seconds to close before the next
            // row. The test of the stranger's fruit expects a peep to be over after 3.6.
            Stage.Phone.Run(3);
        }
    }

    [Fact]
    public void A_paused_balloon_stays_away_if_the_room_was_locked_meanwhile()
    {
        Tree.Node.Active = true;
        Tree.UpdateStatus(Info(), TreeOwner.Myself);
        Tree.ShowIcon(true);

        // The pause would end by itself after one second. The lock comes within that second, and
        // the clock then runs for two, so the end of the pause falls into the locked time and must
        // not bring the balloon back.
        Tree.PauseIcon(1, showTap: false);
        Tree.ShowIcon(false);
        Stage.Phone.Run(2);
        Assert.Empty(OpenBalloons);

        // Unlocking has to bring the balloon back without a new status, which shows that the lock
        // hid it and didn't lose it.
        Tree.ShowIcon(true);
        Stage.Phone.Run(1);
        Assert.Single(OpenBalloons);
    }

    [Fact]
    public void A_second_tap_on_a_strangers_fruit_opens_the_profile_while_the_balloon_peeps()
    {
        Tree.Node.Active = true;
        Tree.UpdateStatus(Info(ripe: true, waterable: false), TreeOwner.Other);

        Tree.PeepIcon();
        // No time has passed since PeepIcon, so the action must change with the call itself and
        // not when the balloon has finished opening.
        Assert.Equal(TreeAction.OpenProfile, Tree.GetTreeAction());

        // Once the peep is over the next tap counts as a first one again.
        Stage.Phone.Run(3.6);
        Assert.Equal(TreeAction.Peeping, Tree.GetTreeAction());
    }

    [Fact]
    public void A_note_guide_goes_before_the_trees_own_action_until_it_has_closed()
    {
        Tree.Node.Active = true;
        Tree.UpdateStatus(Info(ripe: true), TreeOwner.Myself);

        Tree.ShowWaterNoteGuide();
        Assert.Equal(TreeAction.CreateWaterNote, Tree.GetTreeAction());

        // The guide takes time to close, so the tree's own action is read 1.5 seconds later.
        // Harvest then comes from the status set before the guide, without another update.
        Tree.CloseWaterNoteGuide();
        Stage.Phone.Run(1.5);
        Assert.Equal(TreeAction.Harvest, Tree.GetTreeAction());
        Assert.Empty(OpenBalloons);
    }

    [Fact]
    public void A_note_guide_comes_over_a_hidden_interface_and_is_there_when_that_returns()
    {
        Tree.Node.Active = true;
        Tree.UpdateStatus(Info(waterable: false), TreeOwner.Myself);

        // The interface is hidden before the guide is asked for, and the guide must open
        // nevertheless.
        Tree.HideIcon(true);
        Tree.ShowWaterNoteGuide();
        Stage.Phone.Run(1);
        Assert.Equal("waterNote", Assert.Single(OpenBalloons));

        // The same call as before, but now with the guide open: it has to take effect although the
        // interface was already hidden.
        Tree.HideIcon(true);
        Stage.Phone.Run(1);
        Assert.Empty(OpenBalloons);

        // The guide itself must return here, not the balloon for the tree's state, and the tap
        // must still belong to it.
        Tree.HideIcon(false);
        Stage.Phone.Run(1);
        Assert.Equal("waterNote", Assert.Single(OpenBalloons));
        Assert.Equal(TreeAction.CreateWaterNote, Tree.GetTreeAction());
    }

    [Fact]
    public void A_note_guide_that_went_when_the_room_was_locked_leaves_the_tap_to_the_tree()
    {
        Tree.Node.Active = true;
        Tree.UpdateStatus(Info(), TreeOwner.Myself);
        Tree.ShowHarvestNoteGuide();

        // No time runs between locking, unlocking and reading the action, so the lock has to drop
        // the guide at once. The tap falls back to Water, as Info() describes a waterable tree
        // with 0 of 5.
        Tree.ShowIcon(false);
        Tree.ShowIcon(true);
        Assert.Equal(TreeAction.Water, Tree.GetTreeAction());
    }

    [Fact]
    public void A_hidden_tree_shows_its_latest_state_when_it_appears()
    {
        // The tree is still inactive during both updates. The later one, with ripe fruit, must
        // win, yet no fruit may show before activation.
        Tree.UpdateStatus(Info(), TreeOwner.Myself);
        Tree.UpdateStatus(Info(ripe: true), TreeOwner.Myself);
        Assert.Equal(0, HangingFruit);

        // Activation alone has to apply the stored state: neither an update nor a run of the clock
        // follows before the checks.
        Tree.Node.Active = true;

        Assert.Equal(3, HangingFruit);
        Assert.Equal("tree_fruit_wait2", Tree.Node.Get<Animator>()!.Now().Name);
    }

    [Fact]
    public void A_harvested_tree_is_bare_until_it_bears_again()
    {
        Tree.Node.Active = true;
        Tree.UpdateStatus(Info(ripe: true), TreeOwner.Friend);

        // Ripe fruit hangs before this call, and no new status follows it, so the fruit goes by
        // the drop alone.
        Tree.DropAndFadeFruit();
        Stage.Phone.Run(2);
        Assert.Equal(0, HangingFruit);

        Stage.Phone.Await(Tree.BearFruitAsync());
        Stage.Phone.Run(0.1);
        Assert.Equal(3, HangingFruit);
        Assert.Equal("fruit_eff1_wait", Tree.Node.Find("fruit1/fruit1")!.Get<Animator>()!.Now().Name);
    }

    [Fact]
    public void A_frozen_harvest_can_be_posed_again()
    {
        Tree.Node.Active = true;
        var falling = Tree.Node.Find("fruit1/fruit4")!.Get<Animator>()!;

        Tree.HarvestPause(0.3f);
        // The second pose must replace the first: neither may the call be ignored because the
        // harvest is already frozen, nor may the two add up to 0.9. The second of clock time after
        // it shows that the animation really stands still.
        Tree.HarvestPause(0.6f);
        Stage.Phone.Run(1);

        Assert.Equal(0.6, falling.Now().Progress, tolerance: 0.001);
    }

    [Fact]
    public void A_second_watering_replaces_the_first_effect()
    {
        Tree.Node.Active = true;
        var template = Stage.Phone.Await(Bundle.Builtin.LoadAsync<Node>("Effect/wataringEFF"))!;
        using var effector = new PotActionEffector(PotLayouter.LayerName, template, sound: null!);

        effector.ShowWateringEffect(Tree);
        // Called twice without any clock time between, so the first effect is still fresh when the
        // second replaces it.
        effector.ShowWateringEffect(Tree);
        Stage.Phone.Run(0.1);

        // Copies carry the template's name with an ending such as "(Clone)", hence the comparison
        // of the beginning alone. Two matches would mean that the first effect stayed.
        var effect = Assert.Single(Tree.Node.Children, child => child.Name.StartsWith(template.Name));
        Assert.Equal("Watering", effect.Get<Animator>()!.Now().Name);
        Assert.All(effect.Below<Drawable>(), part => Assert.Equal(Tree.SortOrder + 2, part.Order));
    }

    [Fact]
    public void A_self_playing_watering_changes_to_its_second_part_when_the_first_has_run()
    {
        // The clip "fall" lasts one second and belongs to "rain"; "cloud" has no animator. At 0.8
        // seconds the normal parts must still be there, and at 0.8 + 0.4 = 1.2 the clip is over
        // and "rainbow" must have replaced them both.
        var effect = Stage.Create(
            "effect",
            ("fall", """<Clip length="1"/>"""),
            ("states", """<Controller start="fall"><state name="fall" clip="fall"/></Controller>"""),
            ("cloud", """<Node name="cloud"/>"""),
            ("rain", """<Node name="rain"><Animator controller="states"/></Node>"""),
            ("rainbow", """<Node name="rainbow"/>"""),
            ("effect", """<WateringEffectComponent normalList="cloud, rain" afterList="rainbow"/>"""));

        Stage.Phone.Run(0.8);
        Assert.Equal(["cloud(Clone)", "rain(Clone)"], effect.Children.Select(part => part.Name));
        Stage.Phone.Run(0.4);
        Assert.Equal(["rainbow(Clone)"], effect.Children.Select(part => part.Name));
    }
}
