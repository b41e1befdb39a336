/*
 * Operates the debug status screen by touch and checks the text commands it gives out. Open puts
 * the screen on the debug layer and passes Setup a callback that joins each command's words and
 * adds them to one list. The tests then tap, type or step through animations and compare that
 * list.
 */
namespace Client.Tests.Debug;

using Client.Tests.Framework;
using Client.Tests.Shell;
using Engine;
using Varnel.Ostrel.Develop;
using Varnel.Ostrel.Proto;

public sealed class RoomStatusTests
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so the list starts empty.
    /// </summary>
    readonly List<string> commands = [];

    [Theory]
    [InlineData("hideRoot", "LeftToggle", "", "hide left True")]
    [InlineData("focusRoot", "BothToggle", "", "focus both")]
    [InlineData("careRoot", "Toggle", "", "care_state True")]
    [InlineData("colorRoot", "CodeInput", "00FF00", "color #00FF00")]
    [InlineData("colorRoot", "RInput", "255", "color #FF8000")]
    [InlineData("colorRoot", "RInput", "256", "")]
    public void A_control_becomes_its_command(string group, string control, string typed, string command)
    {
        using var screens = new Screens();
        var status = Open(screens).Node;
        // Green and blue are preset from code, which must send no command. With red 255 they give
        // FF, 80 and 00; red 256 is out of range and sends nothing.
        status.Search("GInput")!.Get<TextInput>()!.Text = "128";
        status.Search("BInput")!.Get<TextInput>()!.Text = "0";

        // The control is looked up within its group, since a name such as "Toggle" says little on
        // its own.
        var center = status.Search(group)!.Search(control)!.Get<Widget>()!.Box.WorldCenter;
        screens.Phone.Tap(new System.Numerics.Vector2(center.X, center.Y));
        if (typed != "")
        {
            screens.Phone.Type(typed);
            screens.Phone.Press("Enter");
        }
        screens.Phone.Run(0.1);

        Assert.Equal(command, string.Join('|', commands));
    }

    [Fact]
    public void All_slots_switch_with_one_command()
    {
        using var screens = new Screens();
        var status = Open(screens);

        // "All" switches the slots off with a single command, not one for each. The tap on Bed
        // then turns one of the 17 back on.
        screens.Phone.Tap("All");
        screens.Phone.Run(0.5);
        screens.Phone.Tap("Bed");

        Assert.Equal(["pothide all False", "pothide Bed True"], commands);
        Assert.Equal(17, status.GetPotHideStatus().Count());
        Assert.Equal(ItemType.Bed, status.GetPotHideStatus().Single(slot => slot.On).Type);
    }

    /// <summary>
    /// In category 1, steps 1 and 16 end on the same pair, so the list starts over after its end.
    /// </summary>
    [Theory]
    [InlineData(1, 1, "pair_anim Duo1A Duo1B False")]
    [InlineData(1, 16, "pair_anim Duo1A Duo1B False")]
    [InlineData(2, 2, "pose_anim pel pel False")]
    [InlineData(3, 2, "pose_anim DEBUG_1_eye1 DEBUG_1_eye1 False")]
    public void Next_steps_through_a_category_and_back_stops_before_it_closes(int category, int steps, string command)
    {
        using var screens = new Screens();
        var status = Open(screens);
        status.Node.Search("categorySelect")!.Get<Dropdown>()!.Index = category;

        for (var i = 0; i < steps; i++) status.PlayNext();
        Assert.Equal(command, commands[^1]);

        // The first back stops the animation with "reset" and leaves the screen open. Only the
        // second closes it.
        screens.Layers.OnBack();
        Assert.Equal("reset", commands[^1]);
        Assert.False(status.IsClosing);

        screens.Layers.OnBack();
        Assert.True(status.IsClosing);
    }

    DebugNestavalStatus Open(Screens screens)
    {
        screens.Layers.AddDebugLayer();
        // Result runs the phone until the screen has opened; Setup needs the finished screen.
        var status = screens.Phone.Result(screens.Layers.OpenAsync<DebugNestavalStatus>());
        screens.Phone.Run(0.2);
        status.Setup(["pel_a", "PEL_b", "other_c", "pel"], hideUi: false, 5, 15, currentCamera: 10,
            words => commands.Add(string.Join(' ', words)));
        return status;
    }
}
