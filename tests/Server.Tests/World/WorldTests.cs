/*
 * Checks the promises of World.Act and of the agenda. Act runs a piece of work for a player and
 * keeps all of its changes or none; Call.Later plans an AgendaEntry, which runs at its own time,
 * at the latest when the next Act comes. Most tests plan a Writing, which notes its text and time
 * in the player's Diary, then move or restart the world and read the diary through Lines. The
 * expected strings such as "first 4" hold the text and the hours or days since the start.
 */
namespace Varnel.Ostrel.Server.Tests.World;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

public sealed class WorldTests
{
    [Fact]
    public async Task A_refused_call_leaves_no_trace()
    {
        await using var test = await TestWorld.StartAsync();
        var world = test.Server.World;
        world.Act(7, call => call.Edit<Diary>(7).Lines = ["first"]);

        // The work tries a change, a new document and a deletion before it refuses. The type
        // argument is needed because a lambda that just throws gives the compiler no result type.
        Assert.Throws<Refusal>(() => world.Act<int>(7, call =>
        {
            call.Edit<Diary>(7).Lines.Add("second");
            call.Edit<Diary>(7, "other").Lines.Add("new");
            call.Delete<Diary>(7);
            throw new Refusal("no");
        }));

        Assert.Equal(["first"], world.Act(7, call => call.All<Diary>(7).Single().Lines.ToList()));
    }

    /// <summary>
    /// "first" runs after 1 hour and, by Again, after 1 + 3 = 4; "second" runs after 2. They are
    /// planned out of order, and the times in the diary are those when they were due, not the
    /// moment of the move. "bad" throws after it has written its line, so the line is undone and
    /// the others go on.
    /// </summary>
    [Fact]
    public async Task What_is_due_runs_in_order_at_its_own_time_even_after_a_restart()
    {
        await using var test = await TestWorld.StartAsync();
        var start = test.Time.Now.ToUnixTimeMilliseconds();
        test.Server.World.Act(7, call =>
        {
            call.Later(call.Now + 2 * Time.Hour, new Writing { Text = "second" });
            call.Later(call.Now + 1 * Time.Hour, new Writing { Text = "first", Again = 3 * Time.Hour });
            call.Later(call.Now + 1 * Time.Hour + 1, new Writing { Text = "bad", FailsUntil = long.MaxValue });
        });

        await test.RestartAsync();
        test.Server.World.Move(TimeSpan.FromHours(4));

        Assert.Equal(["first 1", "second 2", "first 4"], Lines(test, start, Time.Hour));
    }

    /// <summary>
    /// A habit skips what lies more than three days back: on day 30 it makes up for 27, 28 and 29
    /// and then runs for today. The deadline is no habit and runs however late it is.
    /// </summary>
    [Fact]
    public async Task After_a_long_absence_habits_make_up_for_three_days_only()
    {
        await using var test = await TestWorld.StartAsync();
        var start = test.Time.Now.ToUnixTimeMilliseconds();
        test.Server.World.Act(7, call =>
        {
            call.Later(call.Now + Time.Day, new Writing { Text = "habit", Again = Time.Day, Habit = true });
            call.Later(call.Now + Time.Day, new Writing { Text = "deadline" });
        });

        test.Server.World.Move(TimeSpan.FromDays(30));

        Assert.Equal(["deadline 1", "habit 27", "habit 28", "habit 29", "habit 30"], Lines(test, start, Time.Day));
    }

    /// <summary>
    /// On day 1 the failure also undoes the entry's own call of Later, so the world itself has to
    /// plan the next day. On day 2 the time has reached FailsUntil, and from there it runs.
    /// </summary>
    [Fact]
    public async Task A_habit_that_fails_once_goes_on_the_next_day()
    {
        await using var test = await TestWorld.StartAsync();
        var start = test.Time.Now.ToUnixTimeMilliseconds();
        test.Server.World.Act(7, call => call.Later(
            call.Now + Time.Day, new Writing { Text = "habit", Again = Time.Day, Habit = true, FailsUntil = call.Now + 2 * Time.Day }));

        test.Server.World.Move(TimeSpan.FromDays(3));

        Assert.Equal(["habit 2", "habit 3"], Lines(test, start, Time.Day));
    }

    /// <summary>
    /// The habit has run on the wrong day and planned itself for the day after, which may lie more
    /// than a year ahead. Once the clock is back, it must not wait for that day, but takes up its
    /// rhythm again three days before today. Both with a restart and without one the result is the
    /// same.
    /// </summary>
    [Theory]
    [InlineData(400, true)]
    [InlineData(2, false)]
    public async Task Habits_that_a_clock_ahead_of_its_time_has_planned_go_on_once_it_is_set_back(int days, bool restarts)
    {
        await using var test = await TestWorld.StartAsync();
        var start = test.Time.Now.ToUnixTimeMilliseconds();
        test.Time.Now += TimeSpan.FromDays(days);
        test.Server.World.Act(7, call => call.Later(call.Now, new Writing { Text = "habit", Again = Time.Day, Habit = true }));
        // An empty call gives the due habit its chance to run while the clock is still ahead.
        test.Server.World.Act(7, _ => { });

        test.Time.Now -= TimeSpan.FromDays(days);
        if (restarts) await test.RestartAsync();

        Assert.Equal([$"habit {days}", "habit -3", "habit -2", "habit -1", "habit 0"], Lines(test, start, Time.Day));
    }

    /// <summary>
    /// The next run now lies a day and a second ahead. That must not be taken for a clock that was
    /// far off, or today's habit would run twice.
    /// </summary>
    [Fact]
    public async Task A_clock_that_is_corrected_by_a_second_repeats_no_day()
    {
        await using var test = await TestWorld.StartAsync();
        var start = test.Time.Now.ToUnixTimeMilliseconds();
        test.Server.World.Act(7, call => call.Later(call.Now, new Writing { Text = "habit", Again = Time.Day, Habit = true }));
        test.Server.World.Act(7, _ => { });

        test.Time.Now -= TimeSpan.FromSeconds(1);

        Assert.Equal(["habit 0"], Lines(test, start, Time.Day));
    }

    [Fact]
    public async Task What_is_due_runs_without_a_call()
    {
        // The log line is the signal that the entry ran, since asking through Act would itself set
        // it off. The test uses the system's clock and waits here without end if nothing runs.
        var ran = new TaskCompletionSource();
        await using var test = await TestWorld.StartAsync(options => options with
        {
            Time = TimeProvider.System,
            Log = line =>
            {
                if (line.Contains("Writing failed")) ran.TrySetResult();
            },
        });

        test.Server.World.Act(7, call => call.Later(call.Now + 1, new Writing { Text = "bad", FailsUntil = long.MaxValue }));

        await ran.Task;
    }

    /// <summary>
    /// What Get returns is for reading. A change to it is noticed at the end of the call, which
    /// then fails, and the document goes back to its stored state.
    /// </summary>
    [Fact]
    public async Task A_document_changed_without_edit_fails_the_call()
    {
        await using var test = await TestWorld.StartAsync();

        Assert.Throws<InvalidOperationException>(() => test.Server.World.Act(7, call =>
        {
            call.Get<Diary>(7).Lines.Add("smuggled");
            return true;
        }));
        Assert.Empty(test.Server.World.Act(7, call => call.Get<Diary>(7).Lines.ToList()));
    }

    [Fact]
    public void A_document_that_an_older_version_has_written_counts_as_unchanged()
    {
        var slot = new Slot(typeof(Diary), nameof(Diary), owner: 7, id: "", _ => { });
        // The text lacks the members that Diary has today. Comparing it with a freshly written
        // Diary could look like a change, yet CheckUnchanged must not throw.
        slot.Load("{}");
        slot.CheckUnchanged();
    }

    [Fact]
    public async Task What_is_done_as_somebody_else_is_kept_or_dropped_with_the_call()
    {
        await using var test = await TestWorld.StartAsync();
        var other = await test.JoinAsync();
        var world = test.Server.World;

        Assert.Throws<Refusal>(() => world.Act<int>(7, call =>
        {
            // As lets the call act for another player but stays part of it, so the refusal has to
            // drop both the signal and the planned entry.
            call.As(other.Id).Raise(other.Id, Signal.Quest);
            call.As(other.Id).Later(call.Now, new Writing { Text = "dropped" });
            throw new Refusal("no");
        }));
        Assert.Null(await QuestSignalAsync());
        // This call would run the entry if it had been kept, so an empty diary shows that it is
        // gone.
        Assert.Empty(world.Act(other.Id, call => call.Get<Diary>(call.Me).Lines));

        world.Act(7, call => call.As(other.Id).Raise(other.Id, Signal.Quest));
        Assert.Equal("true", await QuestSignalAsync());

        // A raised signal travels in the headers of the player's next answer, and null means that
        // there is none.
        async Task<string?> QuestSignalAsync() =>
            (await new User.UserClient(other.Connection).GetUserInfoAsync(new Empty()).ResponseHeadersAsync).GetValue(Signal.Quest);
    }

    /// <summary>
    /// The 12 hours must carry the world into another day. The count of the day then starts from 0
    /// and reaches 3, while the count for life is 2 + 3 = 5.
    /// </summary>
    [Fact]
    public async Task Tasks_are_counted_for_the_day_and_for_life()
    {
        await using var test = await TestWorld.StartAsync();
        var world = test.Server.World;
        world.Act(7, call => Count(call, 2));
        world.Move(TimeSpan.FromHours(12));

        Assert.Equal(0, world.Act(7, call => call.Get<TaskCounts>(7).On(call.Today, QuestTask.Care)));
        Assert.Equal(3, world.Act(7, call => Count(call, 3).On(call.Today, QuestTask.Care)));
        Assert.Equal(5, world.Act(7, call => call.Get<TaskCounts>(7).Ever(QuestTask.Care)));
    }

    /// <summary>
    /// Documents and entries are stored under their class name, so a second class of the same name
    /// could read or overwrite the other's data.
    /// </summary>
    [Fact]
    public async Task Namesakes_of_a_document_or_an_agenda_entry_are_refused()
    {
        await using var test = await TestWorld.StartAsync();

        Assert.Throws<InvalidOperationException>(() => test.Server.World.Act(7, call => call.Get<Namesakes.Wallet>(7)));
        Assert.Throws<InvalidOperationException>(() => StoredTypes<AgendaEntry>.NameOf(typeof(Namesakes.TripEnds)));
    }

    [Fact]
    public async Task What_was_renamed_is_found_and_what_nobody_knows_any_more_harms_nothing()
    {
        await using var test = await TestWorld.StartAsync();
        await test.StopServerAsync();
        var file = Path.Combine(test.Options.Data, "world.db");
        // Texts as they might lie in a store: "Shed" and "Saw" are now called Cabin and Chainsaw,
        // Axe, Car and Ship have no counterpart, and nothing knows "Forgotten", neither as a
        // document nor as an entry. The å and the 1.50 would show if the text were written anew
        // instead of being kept.
        Change[] old =
        [
            new("Shed", 7, "", null, """{"Tools":{"Axe":1,"Saw":3},"Best":"Saw","Worst":"Axe","Kept":["Pot","Car","Ship","Badge"]}"""),
            new("Forgotten", 7, "", null, "{}"),
            new("Appointment", 7, "a", null, """{"Due":1,"Entry":{"Forgotten":{"Text":"å","Times":[1.50]}}}"""),
        ];
        using (var store = new Store(file, _ => { })) store.Write([.. old]);

        await test.StartServerAsync();
        Assert.Equal((3, Tool.Chainsaw), test.Server.World.Act(7, call =>
        {
            var cabin = call.Edit<Cabin>(7);
            // Marks the appointment as edited, so that its unknown entry has to survive being
            // saved.
            call.Edit(call.All<Appointment>(7).Single());
            // The increment gives the old 3 and stores 4, which the text read further down must
            // show.
            return (cabin.Machines[Tool.Chainsaw]++, cabin.Best);
        }));
        Assert.Equal(2, test.Log.Count(line => line.Contains("Forgotten failed: ")));
        Assert.Contains(test.Log, line =>
            line.Contains("Shed of player 7 failed: Nobody knows Tool.Axe, Tool.Axe, ItemCategory.Ship, ItemCategory.Car any more."));

        await test.StopServerAsync();
        using (var store = new Store(file, _ => { }))
        {
            // Known values are kept under their stored names, unknown ones are dropped from
            // dictionary and list, and Worst falls back to None.
            Assert.Equal("""{"Tools":{"Saw":4},"Best":"Saw","Worst":"None","Kept":["Pot","Badge"]}""", store.Read("Shed", 7).Single().Json);
            Assert.All(old[1..], change => Assert.Equal(change.New, store.Read(change.Type, 7).Single().Json));
        }
        // The unknown leftovers are still in the file and must not keep the server from starting
        // again.
        await test.StartServerAsync();
    }

    /// <summary>
    /// There are 25 rows. From 15, a page of 10 is full but ends exactly at the last row, so the
    /// answer is -1 and not 25. An offset beyond the end gives an empty last page.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 10, 10)]
    [InlineData(20, 10, 5, -1)]
    [InlineData(15, 10, 10, -1)]
    [InlineData(400, 10, 0, -1)]
    public async Task A_page_tells_where_the_next_begins_and_the_last_says_so(int offset, int limit, int rows, int next)
    {
        await using var world = await TestWorld.StartAsync();

        var page = world.Server.World.Act(
            0, call => call.Page(Enumerable.Range(0, 25).ToList(), new ListParam { Offset = offset, Limit = limit }));

        Assert.Equal((rows, next), (page.Rows.Count, page.NextOffset));
    }

    /// <summary>
    /// Reading goes through Act, so whatever is due by now runs first. The division cuts off the
    /// rest: an hour and a millisecond count as 1.
    /// </summary>
    static List<string> Lines(TestWorld test, long start, long unit) =>
        test.Server.World.Act(
            7, call => call.Get<Diary>(7).Lines.Zip(call.Get<Diary>(7).Times, (line, time) => $"{line} {(time - start) / unit}").ToList());

    static TaskCounts Count(Call call, int amount)
    {
        call.Count(QuestTask.Care, amount);
        return call.Get<TaskCounts>(call.Me);
    }

    static class Namesakes
    {
        public sealed class Wallet : Document;

        public sealed class TripEnds : AgendaEntry
        {
            protected internal override void Run(Call call) => call.Count(QuestTask.Care);
        }
    }

    [Stored("Shed")]
    sealed class Cabin : Document
    {
        [Stored("Tools")] public Dictionary<Tool, int> Machines { get; set; } = [];
        public Tool Best { get; set; }
        /// <summary>
        /// This default is what remains when the stored value is unknown.
        /// </summary>
        public Tool? Worst { get; set; } = Tool.None;
        public List<Proto.ItemCategory> Kept { get; set; } = [];
    }

    enum Tool { None, [Stored("Saw")] Chainsaw }

    sealed class Diary : Document
    {
        /// <summary>
        /// Writing.Run adds to both lists together; Lines pairs them by position and would drop
        /// lines that have no time.
        /// </summary>
        public List<string> Lines { get; set; } = [];
        public List<long> Times { get; set; } = [];
    }

    sealed class Writing : AgendaEntry
    {
        public string Text { get; set; } = "";
        public long Again { get; set; }
        public bool Habit { get; set; }
        public long FailsUntil { get; set; }

        protected internal override bool IsHabit => Habit;

        /// <summary>
        /// The order matters to the tests: the line is noted and the repetition planned before the
        /// throw, so a failed run shows whether both are undone.
        /// </summary>
        protected internal override void Run(Call call)
        {
            var diary = call.Edit<Diary>(call.Me);
            diary.Lines.Add(Text);
            diary.Times.Add(call.Now);
            // Plans the same object again, so text, interval and the rest carry over to the next
            // run.
            if (Again > 0) call.Later(call.Now + Again, this);
            if (call.Now < FailsUntil) throw new InvalidOperationException("The pen broke.");
        }
    }
}
