/*
 * Builds small canvases on a headless phone and checks two judgements on them: which one-line
 * steps a Driver lets pass, and which buttons Sight counts as dead. Boxes overlap or leave the
 * screen on purpose, and later siblings lie over earlier ones, so the order of the Put calls is
 * part of each scene.
 */
using Engine;
using R3;

namespace Engine.Tests.Driving;

public class DriverTests
{
    static Box Put(Node parent, string name, float x, float y)
    {
        // With anchors and pivot at zero, Shift is the distance between the box's corner and its
        // parent's, so equal shifts under one parent overlap exactly.
        var box =
            new Box(name, parent) { AnchorMin = default, AnchorMax = default, Pivot = default, Shift = new(x, y), Grow = new(100, 100) };
        box.Add<Image>();
        return box;
    }

    [Theory]
    [InlineData("see free", null)]
    [InlineData("tap free", null)]
    [InlineData("see outside", "isn't shown")]
    [InlineData("see masked", "isn't shown")]
    [InlineData("see covered", "is covered by canvas/popup/sheet/cover")]
    [InlineData("see toast", null)]
    [InlineData("wait outside 1", "didn't come")]
    [InlineData("tap masked", "isn't shown")]
    [InlineData("tap covered", "is taken by canvas/popup/sheet/cover")]
    [InlineData("miss free", "is shown")]
    [InlineData("gone free 1", "didn't go")]
    [InlineData("gone frree", "was never seen")]
    [InlineData("see free#2", "isn't shown")]
    [InlineData("tapp free", "There is no word")]
    public void A_step_passes_only_where_a_player_could_do_it(string step, string? failure)
    {
        using var phone = Headless.Start();
        var canvas = new Box("canvas").Add<global::Engine.Canvas>().Node;
        Put(canvas, "free", 100, 100).Add<Button>();
        Put(canvas, "outside", 100, Screen.Height + 100);
        var window = Put(canvas, "window", 300, 100);
        window.Add<Mask>();
        Put(window, "masked", 0, 200).Add<Button>();
        Put(canvas, "covered", 500, 100).Add<Button>();
        Put(Put(Put(canvas, "popup", 500, 100), "sheet", 0, 0), "cover", 0, 0).Add<Button>();
        // The notices come last and lie over the cover, but their group takes no hits, so a tap on
        // "covered" must still name the cover as its taker.
        Put(Put(canvas, "notices", 500, 100), "toast", 0, 0).Parent!.Add<Group>().TakesHits = false;
        phone.Step();

        var output = new StringWriter();
        Assert.Equal(failure == null, new Driver(phone, output).Run([step]));
        // A passing step has no failure text, so its own words must turn up in the output.
        Assert.Contains(failure ?? step, output.ToString());
    }

    [Fact]
    public void Only_a_button_that_can_be_seen_and_tapped_while_nobody_listens_is_dead()
    {
        using var phone = Headless.Start();
        var canvas = new Box("canvas").Add<global::Engine.Canvas>().Node;
        Put(canvas, "dead", 100, 100).Add<Button>();
        Put(canvas, "heard", 300, 100).Add<Button>().Clicked.Subscribe(_ => { });
        Put(canvas, "greyed", 500, 100).Add<Button>().Interactable = false;
        Put(canvas, "covered", 100, 300).Add<Button>();
        Put(canvas, "cover", 100, 300);
        var blocker = Put(canvas, "blocker", 300, 300);
        // The default colour has no alpha, so this button lies there unseen.
        blocker.Get<Image>()!.Color = default;
        blocker.Add<Button>();
        phone.Step();

        Assert.Equal("dead", Assert.Single(Sight.DeadButtons()).Name);
    }
}
