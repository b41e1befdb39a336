/*
 * Fills a debug page with rows, works them by tap and keyboard, and reads their values back by
 * key. NewPage clones the built-in template onto a canvas and initializes it, which has to happen
 * before rows are added. Tests run the phone for a moment between adding rows and tapping them.
 * Values can be read from the page without the row being on screen.
 */
namespace Client.Tests.Framework;

using Corvel.Develop;
using Engine;

/// <summary>On the page that the debug menu has.</summary>
public class DebugContentTests
{
    [Fact]
    public void Rows_stay_where_they_were_added_and_forced_ones_stay_when_the_page_is_cleared()
    {
        using var phone = Headless.Start();
        var page = NewPage(phone);
        var heard = "";
        page.AddButton("first", "first", () => heard += "old");
        // The scope ends with this statement, so just this one row is marked as forced.
        using (new ForceAddScope()) page.AddText("kept");
        page.AddToggle("hidden", "hidden", true, null);
        // The same key again replaces the first row: a tap runs the new handler alone.
        page.AddButton("first", "again", () => heard += "new");
        phone.Run(0.1);

        phone.Tap("again");
        Assert.Equal("new", heard);
        Assert.True(page.GetValue<bool>("hidden"));
        Assert.Null(phone.Find("hidden"));
        Assert.Null(page.GetValue<string>("missing"));

        // Clear takes the ordinary rows and leaves the forced one, which goes with ForceClear.
        page.Clear();
        Assert.Equal("kept", page.GetValue<string>("kept"));
        Assert.Null(page.GetContent<DebugButton>("first"));
        page.ForceClear();
        Assert.Null(page.GetContent<DebugText>("kept"));
    }

    [Fact]
    public void A_keypad_hands_over_its_number_and_begins_anew()
    {
        using var phone = Headless.Start();
        var page = NewPage(phone);
        var numbers = new List<double>();
        page.AddFloatKeypad("pad", numbers.Add);
        phone.Run(0.1);
        // The first < finds nothing to delete. Then 12.5 is typed, < takes the 5 away, and 7 makes
        // it 12.7.
        foreach (var key in "<12.5<7")
        {
            phone.Tap("Button" + key);
            phone.Run(0.4);
        }
        Assert.Equal(12.7, page.GetValue<double>("pad"));
        phone.Tap("runButton");

        Assert.Equal([12.7], numbers);
        Assert.Equal(0, page.GetValue<double>("pad"));
    }

    [Theory]
    [InlineData(2024, 29)]
    [InlineData(2031, 28)]
    public void The_last_day_of_a_month_stays_the_last_in_any_year(int year, int lastOfFebruary)
    {
        using var phone = Headless.Start();
        var page = NewPage(phone);
        var chosen = new List<DateTime>();
        page.AddInputDate("date", new(year, 1, 31, 12, 5, 0), chosen.Add);
        // Index 1 is February, so 31 January becomes the 29th in 2024 and the 28th in 2031. The
        // time of day stays, and the handler is called once.
        page.GetContent<DebugInputDate>("date")!.Node.Search("monthDropdown")!.Get<Dropdown>()!.Index = 1;

        Assert.Equal([new(year, 2, lastOfFebruary, 12, 5, 0)], chosen);
        Assert.Equal(chosen[0], page.GetValue<DateTime>("date"));
    }

    [Fact]
    public void A_typed_number_moves_the_slider_within_its_range()
    {
        using var phone = Headless.Start();
        var page = NewPage(phone);
        var heard = new List<float>();
        page.AddSlider("slider", 5, 2, 10, heard.Add);
        phone.Run(0.1);
        // 99 is cut to the upper bound 10, and abc, which is no number, ends at the lower bound 2.
        // Ctrl+A makes each text replace the last.
        foreach (var typed in new[] { "99", "abc" })
        {
            phone.Tap("inputField");
            phone.Press("Ctrl+A");
            phone.Type(typed);
            phone.Press("Enter");
            phone.Step();
        }
        Assert.Equal([10, 2], heard);
        Assert.Equal("2.0", page.GetContent<DebugSlider>("slider")!.Node.Find("inputField")!.Get<TextInput>()!.Text);
    }

    static DebugContent NewPage(Headless phone)
    {
        var template = phone.Result(Bundle.Builtin.LoadAsync<DebugContent>("Debug/UI/DebugPage"))!;
        var page = template.Clone(new Box("canvas").Add<Canvas>().Node);
        // The list names the keys that this page keeps off the screen.
        page.Initialize("page", ["hidden"]);
        return page;
    }
}
