/*
 * Checks that a scrolling list gets by with items for the rows in or near its view, and that
 * touch, wheel and changes of data leave those rows where they belong. The list tests build theirs
 * with Show, fill it, move it by finger, by wheel or by setting the scroll position, and let
 * frames pass before they read the rows, because the list puts its rows right while frames run.
 * The last test opens a dropdown's list of options instead.
 */
namespace Client.Tests.Framework;

using System.Numerics;
using Engine;
using R3;
using Varnel.Ostrel;

public class ListTests
{
    /// <summary>
    /// The view is 1000 points high, from 200 to 1200 on the screen, and a row of 90 with a gap of
    /// 10 takes 100 of them. A layout passed in must also be named content, since the scroll rect
    /// refers to it by that name.
    /// </summary>
    static NumberList Show(Headless phone, string layout = "<LayoutGroupList name='content' at='top-fill' spacing='10'/>") =>
        phone.Show<NumberList>($"""
            <NumberList name='list' at='fill 0 134 0 200'>
              <Q7ScrollRect content='content'/> <Mask/> <Image/>
              {layout}
              <NumberRow name='row' at='top-left 0 0 700 90'><Image/><Label name='label' at='fill'/></NumberRow>
            </NumberList>
            """);

    [Fact]
    public void Ten_thousand_rows_need_no_more_than_those_seen_and_scroll_without_garbage()
    {
        using var phone = Headless.Start();
        var list = Show(phone);
        list.Fill(10_000);
        phone.Step();
        // 1000 points show ten rows of 100, and one comes early.
        Assert.Equal(Enumerable.Range(0, 11), list.Rows.Select(row => row.Index));

        for (var i = 0; i < 3; i++) phone.Flick(new(375, 300), new(375, 1000));
        phone.Run(0.5);
        var items = list.View.Content.Children.Count;
        var first = list.Rows.First().Index;
        Assert.Equal(0, phone.Garbage(frames: 30));
        Assert.Equal(items, list.View.Content.Children.Count);
        // The list must have coasted on by six rows or more in the measured frames, else the lack
        // of garbage would say nothing about rows that change.
        Assert.True(list.Rows.First().Index > first + 5);

        list.View.Normalized = new(0, 0);
        phone.Step();
        Assert.Equal(9999, list.Rows.Last().Index);
        Assert.Equal(items, list.View.Content.Children.Count);
        // Whole numbers below 16777216 are exact in a float, so -999900 needs no tolerance.
        Assert.Equal(-9999 * 100, list.Rows.Last().Box.Shift.Y);
    }

    [Fact]
    public void Rows_of_their_own_heights_follow_one_another_and_never_jump_under_the_finger()
    {
        using var phone = Headless.Start();
        var list = Show(phone, "<LayoutGroupList name='content' at='top-fill' spacing='10' autoResize='true'/>");
        // Heights run from 60 to 209: row 5 gets 60 + 185 % 150 = 95.
        list.Heights = static index => 60 + index * 37 % 150;
        list.Fill(10_000);
        phone.Run(0.1);
        phone.Flick(new(375, 300), new(375, 1000));
        phone.Run(1);
        CheckPlaces();

        // Nobody knows yet how high the rows before the last ones are.
        list.View.Normalized = new(0, 0);
        phone.Run(0.1);
        phone.Send(WindowEventKind.Press, new(375, 1100));
        phone.Step();
        for (var y = 1100; y >= 300; y -= 30)
        {
            // Rows come from top to bottom, so the first one whose lower edge is not above the
            // finger is the one held.
            var held = list.Rows.First(row => row.Box.Corner(0).Y <= y);
            var before = held.Box.Corner(0).Y;
            phone.Send(WindowEventKind.Move, new(375, y - 30));
            phone.Step();
            Assert.Equal(before - 30, held.Box.Corner(0).Y, 0.2f);
            CheckPlaces();
        }
        phone.Send(WindowEventKind.Release, new(375, 270));
        phone.Run(0.5);
        CheckPlaces();

        void CheckPlaces()
        {
            var rows = list.Rows.ToArray();
            // A gap of 10 may lie at either edge of the view, so the rows need reach only 1190 and
            // 210, not 1200 and 200.
            Assert.True(rows[0].Box.Corner(1).Y >= 1190 && rows[^1].Box.Corner(0).Y <= 210);
            foreach (var (row, next) in rows.Zip(rows.Skip(1)))
            {
                Assert.Equal(row.Index + 1, next.Index);
                // Places count downwards from zero: with row 0 at 0 and 60 high, row 1 stands at
                // -70.
                Assert.Equal(row.Box.Shift.Y - list.Heights!(row.Index) - 10, next.Box.Shift.Y, 0.2f);
            }
        }
    }

    [Fact]
    public void A_jump_fills_the_view_though_a_long_row_lies_near_behind_short_ones()
    {
        using var phone = Headless.Start();
        var list = Show(phone, "<LayoutGroupList name='content' at='top-fill' spacing='10' autoResize='true'/>");
        list.Heights = static index => index == 20 ? 600 : 60;
        list.Fill(40);
        phone.Step();
        // By its true heights row 20 begins 20 * 70 = 1400 points down. The view goes there first
        // and then back by 1400, where some fifteen short rows are needed at once instead of a few
        // and the long one.
        list.View.Content.Shift = new(0, -list.Layout.GetContentPos(20).Y);
        phone.Step();
        list.View.Content.Shift -= new Vector2(0, 1400);
        phone.Step();

        Assert.True(list.Rows.First().Box.Corner(1).Y >= 1190);
    }

    [Fact]
    public void A_view_far_behind_the_last_row_left_is_back_at_once()
    {
        using var phone = Headless.Start();
        var list = Show(phone);
        list.Fill(1000);
        phone.Step();
        list.View.Normalized = new(0, 0);
        phone.Step();
        // Thirty rows are 2990 points high, while the view still stands near the end of 99990. One
        // step must bring it back until row 29 ends at the view's lower edge, 200.
        list.Layout.ForceUpdate(30);
        phone.Step();

        Assert.Equal(Enumerable.Range(20, 10), list.Rows.Select(row => row.Index).TakeLast(10));
        Assert.Equal(200, list.Rows.Last().Box.Corner(0).Y, 1f);
    }

    [Fact]
    public void Pulls_ask_for_more_or_for_all_anew_once_each()
    {
        using var phone = Headless.Start();
        var list = Show(phone);
        list.Fill(50);
        phone.Step();
        var scroll = list.Node.Get<Q7ScrollRect>()!;
        var heard = new List<string>();
        scroll.MoreLoad.Subscribe(_ =>
        {
            heard.Add("more");
            // More rows move the end away, so it takes another pull at the new end to be heard
            // again.
            list.Layout.ForceUpdate(100);
        });
        scroll.Reload.Subscribe(_ => heard.Add("reload"));

        // A pull of 200 points at the top is too short for a reload; the 890 of the next drag are
        // enough.
        phone.Drag(new(375, 900), new(375, 700));
        phone.Run(1);
        Assert.Empty(heard);
        phone.Drag(new(375, 1100), new(375, 210));
        Assert.Equal(["reload"], heard);

        phone.Run(1);
        list.View.Normalized = new(0, 0);
        phone.Wheel(-1);
        phone.Run(1);
        Assert.Equal(["reload", "more"], heard);
        Assert.Equal(100 * 100 - 10, list.View.Content.Rect.Height);
        list.View.Normalized = new(0, 0);
        phone.Drag(new(375, 300), new(375, 900));
        Assert.Equal(["reload", "more", "more"], heard);
    }

    /// <summary>
    /// Three notches that begin at the top reload, two do not, and twenty still reload just once.
    /// Twenty that begin 300 points down get to the top on their way but reload nothing.
    /// </summary>
    [Theory]
    [InlineData(0, 3, 1)]
    [InlineData(0, 20, 1)]
    [InlineData(0, 2, 0)]
    [InlineData(300, 20, 0)]
    public void The_wheel_reloads_by_three_notches_that_begin_at_the_top(float start, int notches, int reloads)
    {
        using var phone = Headless.Start();
        var list = Show(phone);
        list.Fill(50);
        phone.Step();
        list.View.Content.Shift = new(0, start);
        var heard = 0;
        list.Node.Get<Q7ScrollRect>()!.Reload.Subscribe(_ => heard++);
        phone.Step();

        for (var i = 0; i < notches; i++)
        {
            phone.Wheel(1);
            phone.Run(0.25);
        }
        phone.Run(1.5);

        Assert.Equal(reloads, heard);
        Assert.Equal(0, list.View.Content.Shift.Y, 0.5f);
    }

    [Fact]
    public void A_wheel_that_never_rests_asks_for_more_but_no_flick_that_coasts_to_the_end()
    {
        using var phone = Headless.Start();
        var list = Show(phone);
        var count = 20;
        list.Fill(count);
        phone.Step();
        list.Node.Get<Q7ScrollRect>()!.MoreLoad.Subscribe(_ => list.Layout.ForceUpdate(count += 200));

        phone.Flick(new(375, 300), new(375, 1000));
        phone.Run(3);
        Assert.Equal(20, count);

        for (var i = 0; i < 100; i++)
        {
            phone.Wheel(-5);
            phone.Run(0.05);
        }
        // 620 is 20 + 3 * 200, so more was asked for three times although the wheel turned every
        // 0.05 seconds.
        Assert.Equal(620, count);
    }

    [Fact]
    public void Rows_that_come_while_the_end_is_pulled_move_nothing()
    {
        using var phone = Headless.Start();
        var list = Show(phone);
        list.Fill(50);
        phone.Step();
        list.View.Normalized = new(0, 0);
        phone.Send(WindowEventKind.Press, new(375, 300));
        phone.Step();
        phone.Send(WindowEventKind.Move, new(375, 600));
        phone.Step();
        // The content is held past its end here, and once the new rows come the same place lies in
        // the midst of the list. The shift must not change by that, and must then follow the next
        // 10 points of the finger in full.
        var pulled = list.View.Content.Shift.Y;
        list.Layout.ForceUpdate(100);
        phone.Send(WindowEventKind.Move, new(375, 610));
        phone.Step();
        Assert.Equal(pulled + 10, list.View.Content.Shift.Y, 1);
    }

    [Fact]
    public void Other_data_show_at_once_in_the_same_items()
    {
        using var phone = Headless.Start();
        var faults = new List<string>();
        Log.Written += faults.Add;
        var list = Show(phone);
        // A row that is refused and a row that throws are both left out, the rows after them still
        // show, and the fault is logged once.
        list.Shows = static index => index switch { 1 => false, 2 => throw new InvalidOperationException("row 2"), _ => true };
        list.Fill(1000);
        phone.Step();
        Assert.Equal([0, 3, 4], list.Rows.Take(3).Select(row => row.Index));
        Assert.Contains("row 2", Assert.Single(faults));
        Log.Written -= faults.Add;

        list.Shows = static _ => true;
        list.View.Normalized = new(0, 0.5f);
        phone.Step();
        list.Layout.ForceUpdate(5);
        phone.Step();
        Assert.Equal([0, 1, 2, 3, 4], list.Rows.Select(row => row.Index));
        Assert.False(list.View.Enabled);

        list.Fill(1000);
        list.View.Normalized = new(0, 0.5f);
        phone.Step();
        list.Fill(800);
        phone.Step();
        // Ten rows fill the view; one more may be cut at its edge and one may come early.
        Assert.InRange(list.Rows.Count(), 10, 12);
        list.Layout.ForceUpdate(0);
        phone.Step();
        Assert.Empty(list.Rows);
    }

    [Fact]
    public void A_grid_stands_in_the_middle_with_as_many_columns_as_fit()
    {
        using var phone = Headless.Start();
        var list = Show(phone, "<LayoutGroupGrid name='content' at='top-fill' spacing='20' spacing2='30'/>");
        // The template row gives the cells their size, so it is set before the list is filled.
        list.Node.Find("row")!.Get<NumberRow>()!.Box.Grow = new(160, 100);
        list.Fill(10);
        phone.Step();
        // Four of 160 with three gaps leave 50 beside them.
        Assert.Equal([new(24, 0), new(204, 0), new(384, 0), new(564, 0), new(24, -130)], list.Rows.Take(5).Select(row => row.Box.Shift));
        // Ten cells in fours make three lines, 100 high and 130 apart.
        Assert.Equal(2 * 130 + 100, list.View.Content.Rect.Height);
    }

    [Fact]
    public void A_long_list_of_options_opens_at_the_chosen_one()
    {
        using var phone = Headless.Start();
        var dropdown = phone.Show<Dropdown>("""
            <Dropdown name='year' at='center 0 0 300 80' list='list' item='Item'>
              <Image/>
              <ScrollView name='list' at='bottom-fill 0 400' pivot='0.5 1' active='false' content='content'>
                <DropdownScrollTemplate/> <Mask/>
                <Column name='content' at='top-fill 0 0'> <Fit high='true'/>
                  <Button name='Item' at='top-fill 0 80' active='false'><Image/><Label name='label' at='fill'/></Button>
                </Column>
              </ScrollView>
            </Dropdown>
            """);
        dropdown.Options = [.. Enumerable.Range(1990, 30).Select(year => $"{year}年")];
        // Index 12 is the year 2002, and options are 80 high, so the list opens at 960. It could
        // move as far as 30 * 80 - 400 = 2000, so its end does not get in the way.
        dropdown.Index = 12;
        phone.Tap("year");
        var list = dropdown.List!.Get<ScrollView>()!;
        Assert.Equal(12 * 80, list.Content.Shift.Y, 1);

        phone.Tap("2003年");
        phone.Tap("year");
        Assert.Equal((13, 13 * 80), (dropdown.Index, (int)MathF.Round(list.Content.Shift.Y)));
    }
}
