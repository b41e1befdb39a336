/*
 * Covers small helpers of the debug tools, one test each, with no common state between them beyond
 * what the helpers keep in statics. Tests that need nodes, loading or drawing start a headless
 * phone or a set of screens; the others call the helper directly. Where a test changes a static
 * hook, such as the localizer or the log event, it takes it back before its assertions.
 */
namespace Client.Tests.Debug;

using System.Numerics;
using Client.Tests.Framework;
using Client.Tests.Shell;
using Corvel.Develop;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Develop;

public sealed class SmallToolTests
{
    [Fact]
    public void The_first_popup_panel_is_the_only_one_and_moves_out_of_sight()
    {
        using var phone = Headless.Start();
        var panel = new Node("first").Add<PopupPanel>();
        var label = new Box("text", new Box("PopupTextPanel", panel.Node)).Add<Label>();
        var second = new Node("second");
        second.Add<PopupPanel>();
        // The panels settle who is the one instance during this step. The later one loses its
        // whole node, not just the component.
        phone.Step();
        Assert.Same(panel, PopupPanel.Instance);
        Assert.True(second.Destroyed);

        panel.OnClickClosePanel();
        // Closing only shifts the panel far to the side. OpenPopup brings it back to the origin
        // and sets the text.
        Assert.Equal(4500, panel.Node.Position.X);
        panel.OpenPopup("hello");
        Assert.Equal((Vector3.Zero, "hello"), (panel.Node.Position, label.Text));
    }

    [Fact]
    public void A_launcher_opens_its_screen_on_its_layer()
    {
        using var screens = new Screens();
        var launcher = screens.Layers.GetLauncher<DebugTopLayer>(LayerType.Front, SubLayerType.DebugTop);

        Assert.Same(screens.Phone.Result(launcher.Launch()), screens.Layers.Find<DebugTopLayer>(LayerType.Front));
    }

    [Fact]
    public void Screens_find_texts_only_while_they_are_told_where()
    {
        // Parameters reach the callback under their position as text, so "a" is found at "0" and 3
        // at "1".
        AbstractSubLayer.SetLocalize(key => key + "!", (key, values) => $"{key} {values["0"]} {values["1"]}");
        var found = (AbstractSubLayer.Localize("k"), AbstractSubLayer.LocalizeWithParam("k", "a", 3));
        AbstractSubLayer.SetLocalize(plain: null, withParam: null);

        Assert.Equal(("k!", "k a 3"), found);
        Assert.Null(AbstractSubLayer.Localize("k"));
    }

    [Fact]
    public void A_logger_makes_the_folder_of_its_file()
    {
        var root = Directory.CreateTempSubdirectory("logger-").FullName;

        // With an empty path the logger has no output. With a path it creates the missing "logs"
        // folder itself.
        Assert.False(new TypeLogger("[nlog]", "").Output);
        Assert.True(new TypeLogger("[nlog]", Path.Combine(root, "logs", "net.log")).Output);
        Assert.True(Directory.Exists(Path.Combine(root, "logs")));
        Directory.Delete(root, recursive: true);
    }

    [Fact]
    public void The_monitor_reports_what_its_block_allocated()
    {
        List<string> lines = [];
        Log.Received += Hear;
        // The report is written when the using block ends, so the listener may be removed only
        // after it. KeepAlive makes use of the array, which keeps its allocation from being
        // optimised away.
        using (new AppDomainMonitorDelta()) GC.KeepAlive(new byte[5_000_000]);
        Log.Received -= Hear;

        var allocated = lines.Single(line => line.StartsWith("  Allocated")).Split(" bytes")[0];
        // Only digits are kept, so group separators in the number do not matter. There is no upper
        // bound, as other code may allocate meanwhile.
        Assert.InRange(long.Parse(string.Concat(allocated.Where(char.IsDigit))), 5_000_000, long.MaxValue);

        void Hear(string line, LogLevel level) => lines.Add(line);
    }

    [Fact]
    public void Loop_points_replace_the_earlier_table_and_the_last_of_a_name_counts()
    {
        using var phone = Headless.Start();
        var clips = new SoundWaiter();
        clips.SetLoopPoints(new() { points = [new() { FileName = "old", Start = 1, End = 2 }] });
        // The new table replaces the old one whole, so "old" falls back to (0, 0). Of the two
        // entries for "rain" the later one wins.
        clips.SetLoopPoints(phone.Load<LoopPoints>("""
            <LoopPoints><points fileName="rain" start="1" end="2"/><points fileName="rain" start="30" end="40"/></LoopPoints>
            """));

        Assert.Equal((30, 40), clips.GetLoopPoint("rain"));
        Assert.Equal((0, 0), clips.GetLoopPoint("old"));
    }

    [Fact]
    public void The_server_list_can_be_loaded_again()
    {
        using var phone = Headless.Start();
        for (var i = 0; i < 2; i++)
        {
            var server = phone.Result(AssetHelper.LoadServerListAsync())[0];
            Assert.DoesNotContain("", (string[])[server.name, server.api, server.assetBundle]);
        }
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 255)]
    public void The_outline_is_painted_only_while_its_line_is_on(bool active, byte alpha)
    {
        using var phone = Headless.Start();
        var dot = new Texture(32, 32);
        dot.Pixels.Clear();
        // Paints a red square over columns and rows 12 to 19 of an otherwise clear texture.
        for (var y = 12; y < 20; y++) dot.Pixels.Slice(y * 32 + 12, 8).Fill(new(255, 0, 0));
        dot.Upload();
        var quad = new Box("quad") { Grow = new(2) }.Add<Picture>();
        quad.Source = dot;
        quad.Material = new("Varnel/Shader/OutlineSprite");
        quad.Material.Set("_LineActive", active);
        var camera = new Node("camera") { Position = new(0, 0, -10) }.Add<Camera>();
        camera.Size = 1;
        camera.Clear = Color.None;
        camera.Target = RenderTarget.Rent(32, 32);

        camera.Render();

        // Row 16 crosses the square. Column 4 lies far outside and stays clear, column 10 is two
        // pixels from the edge and shows the outline only when it is on, and column 16 stays red.
        var row = camera.Target.Read().Pixels.Slice(16 * 32, 32).ToArray();
        Assert.Equal((0, alpha, new Rgba(255, 0, 0)), (row[4].A, row[10].A, row[16]));
        camera.Target.Return();
    }
}
